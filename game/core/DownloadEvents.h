#pragma once

#include <string>

struct FileDownloadingEvent {
  std::string fileKey;
  float progress = 0;  // of the current file, 0..1
};
struct FileDownloadFinishEvent {
  std::string fileKey;
};
struct FileDownloadErrorEvent {
  std::string fileKey;
};
struct BundleDownloadingEvent {
  int rest_id = 0;
  float progress = 0;
};
struct BundleDownloadCompleted {
  int rest_id = 0;
};
struct BundleDownloadError {
  int rest_id = 0;
};
