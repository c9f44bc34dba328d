#include "game/core/ClipboardExtension.h"

#include "engine/device/Device.h"

void ClipboardExtension::CopyToClipboard(const std::string& text) { Device::SetClipboard(text); }
