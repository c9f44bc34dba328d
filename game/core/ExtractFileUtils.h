#pragma once

#include "engine/object/Action.h"

struct ModelDownload;

// Unpacks downloaded archives beside themselves and deletes them.
class ExtractFileUtils {
 public:
  static void ExtractFile(const ModelDownload& file, Action<> onDone, Action<> onError);
};
