#pragma once

#include <memory>
#include <string>

// The account, the server, downloads and the map.

struct APILoginResult;
enum class RESPONSE_ERROR_CODE;

struct BundleDownloadCompleted {
  int rest_id = 0;
};
struct BundleDownloadError {
  int rest_id = 0;
};
struct BundleDownloadingEvent {
  int rest_id = 0;
  float progress = 0;  // 0 to 100
};

struct FileDownloadErrorEvent {
  std::string fileKey;
};
struct FileDownloadFinishEvent {
  std::string fileKey;
};
struct FileDownloadingEvent {
  std::string fileKey;
  float progress = 0;  // 0 to 1
};

// The map's camera is asked for a new size: half the visible height, before any limit.
struct CameraMapChangeSizeEvent {
  float size = 0;
};
struct OnMapChangeEvent {
  int restId = 0;
  int regionId = 0;
};

struct EmailUpdateEvent {};
struct ProfileChangeEvent {};

// The choice between the device's saved game and the server's is settled.
struct ServerChooseDataEvent {
  bool chooseLocal = false;
};
// The server's saved game is about to replace the device's.
struct ServerChooseDataPopupEvent {};
struct ServerLoginEvent {
  std::shared_ptr<const APILoginResult> result;  // none after a failure
  bool loginFacebook = false;
};
struct ServerLogoutEvent {};
struct ServerResponseErrorCode {
  RESPONSE_ERROR_CODE error_code;
  std::string status;
};
