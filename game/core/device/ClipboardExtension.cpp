/*
 * Passes the text on to the device's clipboard through Device::SetClipboard.
 */
#include "game/core/device/ClipboardExtension.h"

#include "engine/device/Device.h"

void ClipboardExtension::CopyToClipboard(const std::string& text) { Device::SetClipboard(text); }
