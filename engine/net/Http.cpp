#include "engine/net/Http.h"

#include <curl/curl.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <string_view>

#include "engine/device/Device.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

struct HttpTransfer {
  HttpRequest request;
  Action<const HttpReply&> onEnd;
  Http::Progress onProgress;
  HttpReply reply;
  bool isRunning = true, isCancelled = false, hasReported = false;
  int64_t total = 0, reported = -1;
  int redirects = 0;
  double notBefore = 0;           // on the game's clock
  std::optional<CURLcode> ended;  // what came of it

  CURL* curl = nullptr;
  curl_slist* headers = nullptr;
  std::FILE* file = nullptr;
  char errorText[CURL_ERROR_SIZE] = {};

  std::string beside;  // where a file lies until it is whole
  ~HttpTransfer() { Release(); }
  void HangUp();
  void Release();
};

namespace {

CURLM* multi = nullptr;
std::vector<std::shared_ptr<HttpTransfer>> running;

size_t TakeBody(char* data, size_t one, size_t count, void* user) {
  auto& transfer = *static_cast<HttpTransfer*>(user);
  size_t size = one * count;
  transfer.reply.size += static_cast<int64_t>(size);
  if (transfer.reply.size > transfer.request.maxBytes) {
    transfer.reply.error = "more bytes than allowed";
    return 0;
  }
  if (!transfer.file) {
    transfer.reply.body.append(data, size);
  } else if (std::fwrite(data, 1, size, transfer.file) != size) {
    transfer.reply.error = "the file cannot be written";
    return 0;
  }
  return size;
}

size_t TakeHeader(char* data, size_t one, size_t count, void* user) {
  auto& reply = static_cast<HttpTransfer*>(user)->reply;
  std::string_view line(data, one * count);
  // Each answer on the way, such as one that leads elsewhere, begins its own list.
  if (line.starts_with("HTTP/")) reply.headers.clear();
  if (size_t colon = line.find(':'); colon != line.npos) {
    size_t from = line.find_first_not_of(" \t", colon + 1), to = line.find_last_not_of(" \t\r\n");
    reply.headers.emplace_back(line.substr(0, colon),
                               from == line.npos || from > to ? "" : line.substr(from, to - from + 1));
  }
  return one * count;
}

int TakeProgress(void* user, curl_off_t total, curl_off_t, curl_off_t, curl_off_t) {
  static_cast<HttpTransfer*>(user)->total = total;
  return 0;
}

void SetUp(HttpTransfer& transfer) {
  const HttpRequest& request = transfer.request;
  CURL* curl = transfer.curl = curl_easy_init();
  curl_easy_setopt(curl, CURLOPT_PRIVATE, &transfer);
  curl_easy_setopt(curl, CURLOPT_URL, request.url.c_str());
  curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(curl, CURLOPT_NOPROXY, "localhost,127.0.0.1,::1");
  curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, transfer.errorText);
  curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(request.connectionTimeout * 1000));
  curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeout * 1000));
  // A file that comes by drops would never be whole; an answer may take its time.
  bool isFile = !request.saveTo.empty();
  curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, isFile ? 1000L : 1L);
  curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, isFile ? 20L : 60L);
  curl_easy_setopt(curl, CURLOPT_ACCEPT_ENCODING, "");  // packed on the way, if the server can
  curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, TakeBody);
  curl_easy_setopt(curl, CURLOPT_WRITEDATA, &transfer);
  curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, TakeHeader);
  curl_easy_setopt(curl, CURLOPT_HEADERDATA, &transfer);
  curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, TakeProgress);
  curl_easy_setopt(curl, CURLOPT_XFERINFODATA, &transfer);
  curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
  if (request.method != "GET") {
    curl_easy_setopt(curl, CURLOPT_POSTFIELDS, request.body.data());
    curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
    curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, request.method.c_str());
  }
  // "Expect" would cost a round trip before larger bodies.
  for (const char* line : {"Cache-Control: no-cache", "Expect:"})
    transfer.headers = curl_slist_append(transfer.headers, line);
  for (const auto& [name, value] : request.headers)
    if ((name + value).find_first_of("\r\n") == std::string::npos)
      transfer.headers = curl_slist_append(transfer.headers, (name + ": " + value).c_str());
  curl_easy_setopt(curl, CURLOPT_HTTPHEADER, transfer.headers);
}

// Why it cannot even begin, or an empty text.
std::string Begin(HttpTransfer& transfer) {
  if (!Device::isOnline) return "the device is offline";
  transfer.request.url = Http::Whole(transfer.request.url);
  if (transfer.request.url.empty()) return "there is no game server";
  if (!transfer.request.saveTo.empty()) {
    std::error_code error;
    std::filesystem::create_directories(std::filesystem::path(transfer.request.saveTo).parent_path(), error);
    transfer.beside = transfer.request.saveTo + ".part";
    auto isTaken = [&](const auto& other) { return other->isRunning && other->beside == transfer.beside; };
    while (std::ranges::any_of(running, isTaken)) transfer.beside += "2";
    transfer.file = std::fopen(transfer.beside.c_str(), "wb");
    if (!transfer.file) return "the file cannot be written";
  }
  if (!multi) {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi = curl_multi_init();
  }
  SetUp(transfer);
  return curl_multi_add_handle(multi, transfer.curl) == CURLM_OK ? "" : "the request cannot be made";
}

// Puts a finished download in its place, or removes it.
void KeepFile(HttpTransfer& transfer) {
  if (transfer.request.saveTo.empty() || !transfer.file) return;
  HttpReply& reply = transfer.reply;
  if (std::fclose(std::exchange(transfer.file, nullptr)) != 0) reply.error = "the file cannot be written";
  if (reply.IsOk() && reply.size == 0) reply.error = "the answer is empty";
  std::error_code error;
  if (reply.IsOk()) {
    std::filesystem::rename(transfer.beside, transfer.request.saveTo, error);
    if (error) reply.error = "the file cannot be put in its place: " + error.message();
  }
  if (!reply.IsOk()) std::filesystem::remove(transfer.beside, error);
}

void End(HttpTransfer& transfer, HttpEnd end, const std::string& error) {
  transfer.reply.end = end;
  if (transfer.reply.error.empty()) transfer.reply.error = error;
  KeepFile(transfer);
  transfer.Release();
  transfer.isRunning = false;
}

// The part of an address that says whose it is.
std::string_view HostOf(std::string_view url) {
  size_t name = url.find("://");
  return url.substr(0, name == url.npos ? 0 : url.find_first_of("/?#", name + 3));
}

// Goes where an answer leads, if it leads elsewhere. What was written for one host is not told to another:
// its headers hold the player's token.
bool Follow(HttpTransfer& transfer, int status) {
  constexpr int kMost = 5;
  HttpRequest& request = transfer.request;
  char* next = nullptr;
  double passed = 0;
  curl_easy_getinfo(transfer.curl, CURLINFO_REDIRECT_URL, &next);
  curl_easy_getinfo(transfer.curl, CURLINFO_TOTAL_TIME, &passed);
  if (!next || ++transfer.redirects > kMost) return false;
  std::string url = next;
  if (HostOf(url) != HostOf(request.url)) {
    if (request.method != "GET") return false;
    request.headers.clear();
  }
  if (status < 307 && request.method != "GET") {
    request.method = "GET";
    request.body.clear();
  }
  request.url = std::move(url);
  if (request.timeout > 0) request.timeout = std::max(request.timeout - passed, 0.001);
  transfer.reply = {};
  if (transfer.file) {
    std::rewind(transfer.file);
    if (ftruncate(fileno(transfer.file), 0) != 0) return false;
  }
  transfer.HangUp();
  SetUp(transfer);
  return curl_multi_add_handle(multi, transfer.curl) == CURLM_OK;
}

HttpEnd EndOf(HttpTransfer& transfer, CURLcode code) {
  if (code == CURLE_OK) return HttpEnd::Finished;
  if (code != CURLE_OPERATION_TIMEDOUT) return HttpEnd::Failed;
  curl_off_t connected = 0;
  curl_easy_getinfo(transfer.curl, CURLINFO_PRETRANSFER_TIME_T, &connected);
  return connected > 0 ? HttpEnd::TimedOut : HttpEnd::ConnectionTimedOut;
}

void TakeEnded() {
  int left = 0;
  while (CURLMsg* message = curl_multi_info_read(multi, &left)) {
    if (message->msg != CURLMSG_DONE) continue;
    HttpTransfer* transfer = nullptr;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
    transfer->ended = message->data.result;
  }
  for (const auto& transfer : running) {
    if (!transfer->isRunning || !transfer->ended || Time::RealNow() < transfer->notBefore) continue;
    CURLcode code = *std::exchange(transfer->ended, std::nullopt);
    long status = 0;
    curl_easy_getinfo(transfer->curl, CURLINFO_RESPONSE_CODE, &status);
    if (code == CURLE_OK && Follow(*transfer, static_cast<int>(status))) continue;
    transfer->reply.status = static_cast<int>(status);
    const char* words = transfer->errorText[0] ? transfer->errorText : curl_easy_strerror(code);
    End(*transfer, EndOf(*transfer, code), code == CURLE_OK ? "" : words);
  }
}

void Report(HttpTransfer& transfer) {
  if (transfer.isCancelled) return;
  if (transfer.reply.size != transfer.reported && transfer.reply.size > 0) {
    transfer.reported = transfer.reply.size;
    Guarded("download progress",
            [&] { transfer.onProgress(transfer.reply.size, std::max(transfer.total, int64_t{0})); });
  }
  if (!transfer.isRunning && !transfer.isCancelled && !std::exchange(transfer.hasReported, true))
    Guarded("answer of a request", [&] { transfer.onEnd(transfer.reply); });
}

}  // namespace

void HttpTransfer::HangUp() {
  if (curl) {
    curl_multi_remove_handle(multi, curl);
    curl_easy_cleanup(std::exchange(curl, nullptr));
  }
  curl_slist_free_all(std::exchange(headers, nullptr));
}

void HttpTransfer::Release() {
  HangUp();
  if (file) {
    std::fclose(std::exchange(file, nullptr));
    std::remove(beside.c_str());
  }
}

bool HttpHandle::IsRunning() const { return transfer_ && transfer_->isRunning; }
void HttpHandle::Cancel() {
  if (!transfer_ || transfer_->hasReported) return;
  transfer_->isCancelled = true;
  if (transfer_->isRunning) End(*transfer_, HttpEnd::Aborted, "cancelled");
}
const HttpReply* HttpHandle::Reply() const {
  return transfer_ && !transfer_->isRunning ? &transfer_->reply : nullptr;
}
float HttpHandle::Progress() const {
  if (!transfer_ || transfer_->total <= 0) return 0;
  return static_cast<float>(static_cast<double>(transfer_->reply.size) /
                            static_cast<double>(transfer_->total));
}

HttpHandle Http::Send(HttpRequest request, Action<const HttpReply&> onEnd, Progress onProgress) {
  auto transfer = std::make_shared<HttpTransfer>();
  transfer->request = std::move(request);
  transfer->onEnd = std::move(onEnd);
  transfer->onProgress = std::move(onProgress);
  transfer->notBefore = Time::RealNow() + answersAfter;
  if (std::string wrong = Begin(*transfer); !wrong.empty()) End(*transfer, HttpEnd::Failed, wrong);
  running.push_back(transfer);
  HttpHandle handle;
  handle.transfer_ = std::move(transfer);
  return handle;
}

std::string Http::Escape(std::string_view text) {
  char* escaped = curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size()));
  std::string out = escaped && !text.empty() ? escaped : "";
  curl_free(escaped);
  return out;
}

void Http::Step(double mayWait) {
  if (running.empty()) return;
  for (auto& transfer : running) {
    if (!transfer->isRunning) continue;
    if (transfer->onEnd.IsOwnerGone()) transfer->isCancelled = true;
    if (transfer->isCancelled || !Device::isOnline)
      End(*transfer, HttpEnd::Aborted, "the device went offline");
  }
  int active = 0;
  if (multi) {
    curl_multi_perform(multi, &active);
    bool allWait =
        std::all_of(running.begin(), running.end(), [](const auto& transfer) { return transfer->isRunning; });
    if (active > 0 && mayWait > 0 && allWait) {
      curl_multi_poll(multi, nullptr, 0, static_cast<int>(mayWait * 1000) + 1, nullptr);
      curl_multi_perform(multi, &active);
    }
    TakeEnded();
  }
  // Callbacks may begin and cancel requests.
  for (const auto& transfer : std::vector(running)) Report(*transfer);
  std::erase_if(running, [](const auto& transfer) {
    return !transfer->isRunning && (transfer->hasReported || transfer->isCancelled);
  });
}

int Http::RunningCount() { return static_cast<int>(running.size()); }

void Http::Close() {
  for (auto& transfer : running)
    if (transfer->isRunning) End(*transfer, HttpEnd::Aborted, "the program ends");
  running.clear();
  if (multi) curl_multi_cleanup(std::exchange(multi, nullptr));
}
