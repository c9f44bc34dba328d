#pragma once

#include "engine/object/Action.h"

struct ModelDownload;

// Unpacks downloaded archives beside themselves and deletes them. A list of what was in each stays there.
class ExtractFileUtils {
 public:
  static void ExtractFile(const ModelDownload& file, Action<> onDone, Action<> onError);
  // False when something of a downloaded file is missing or has another size since. One without a list counts
  // as whole.
  static bool IsWhole(const ModelDownload& file);
};
