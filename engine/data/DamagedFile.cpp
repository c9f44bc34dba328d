#include "engine/data/DamagedFile.h"

#include "engine/data/Log.h"

void DamagedFile::Tell(const std::string& what) {
  Log::Error("damaged file: " + what);
  if (onFound) onFound();
}
