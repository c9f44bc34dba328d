#include "game/map/NaviController.h"

#include "engine/data/Log.h"

void NaviController::ScrollAndDownload2(int) { Log::Info("CANNOT find idx"); }
