// Requests by way of the library that computers have.
#include "engine/net/HttpTransfer.h"

#include <curl/curl.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <set>
#include <string_view>

#include "engine/time/Time.h"

namespace {

CURLM* multi = nullptr;
std::set<std::string> parts;  // where downloads lie until they are whole

class CurlTransfer : public HttpTransfer {
 public:
  ~CurlTransfer() override { Release(); }
  std::string Begin() override;
  bool Follow(int status);
  bool StandsStill(curl_off_t moved);  // told how many bytes have moved so far

  int redirects = 0;
  double notBefore = Time::RealNow() + Http::answersAfter;  // on the game's clock
  std::optional<CURLcode> ended;                            // what came of it
  CURL* curl = nullptr;
  std::FILE* file = nullptr;
  char errorText[CURL_ERROR_SIZE] = {};

 private:
  void Finish() override;
  void SetUp();
  void HangUp();
  void Release();

  curl_slist* headers_ = nullptr;
  curl_off_t moved_ = 0, movedAt_ = 0;  // the latter in microseconds, by the library's clock
  std::string part_;
};

size_t TakeBody(char* data, size_t one, size_t count, void* user) {
  auto& transfer = *static_cast<CurlTransfer*>(user);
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
  auto& reply = static_cast<CurlTransfer*>(user)->reply;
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

// Comes at each step, whether or not anything has moved.
int TakeProgress(void* user, curl_off_t total, curl_off_t received, curl_off_t, curl_off_t sent) {
  auto& transfer = *static_cast<CurlTransfer*>(user);
  transfer.total = total;
  if (!transfer.StandsStill(received + sent)) return 0;
  transfer.reply.error = "nothing moves any more";
  return 1;
}

// The library's own limit for slow transfers counts what came seconds ago, and so ends them later.
bool CurlTransfer::StandsStill(curl_off_t moved) {
  curl_off_t now = 0, connected = 0;
  curl_easy_getinfo(curl, CURLINFO_TOTAL_TIME_T, &now);
  curl_easy_getinfo(curl, CURLINFO_PRETRANSFER_TIME_T, &connected);
  moved += static_cast<curl_off_t>(reply.headers.size());
  if (std::exchange(moved_, moved) != moved) movedAt_ = now;
  double still = static_cast<double>(now - std::max(movedAt_, connected)) / 1e6;
  // What is sent may only have reached the system, and be on its way for as long as a line with 1 kB/s takes.
  double onItsWay = static_cast<double>(request.body.size()) / 1000;
  return connected > 0 && still > request.patience + onItsWay;
}

void CurlTransfer::SetUp() {
  curl = curl_easy_init();
  curl_easy_setopt(curl, CURLOPT_PRIVATE, this);
  curl_easy_setopt(curl, CURLOPT_URL, request.url.c_str());
  curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(curl, CURLOPT_NOPROXY, "localhost,127.0.0.1,::1");
  curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, errorText);
  curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(request.connectionTimeout * 1000));
  curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeout * 1000));
  moved_ = movedAt_ = 0;
  // A connection that has rested for long may be gone without a word, and each such would be waited for.
  curl_easy_setopt(curl, CURLOPT_MAXAGE_CONN, 10L);
  if (!request.saveTo.empty()) {  // a file that comes by drops would never be whole
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 1000L);
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, 20L);
  }
  curl_easy_setopt(curl, CURLOPT_ACCEPT_ENCODING, "");  // packed on the way, if the server can
  curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, TakeBody);
  curl_easy_setopt(curl, CURLOPT_WRITEDATA, this);
  curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, TakeHeader);
  curl_easy_setopt(curl, CURLOPT_HEADERDATA, this);
  curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, TakeProgress);
  curl_easy_setopt(curl, CURLOPT_XFERINFODATA, this);
  curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
  if (request.method != "GET") {
    curl_easy_setopt(curl, CURLOPT_POSTFIELDS, request.body.data());
    curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
    curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, request.method.c_str());
  }
  // "Expect" would cost a round trip before larger bodies.
  for (const char* line : {"Cache-Control: no-cache", "Expect:"})
    headers_ = curl_slist_append(headers_, line);
  for (const auto& [name, value] : request.headers)
    if ((name + value).find_first_of("\r\n") == std::string::npos)
      headers_ = curl_slist_append(headers_, (name + ": " + value).c_str());
  curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers_);
}

std::string CurlTransfer::Begin() {
  if (!request.saveTo.empty()) {
    std::error_code error;
    std::filesystem::create_directories(std::filesystem::path(request.saveTo).parent_path(), error);
    part_ = request.saveTo + ".part";
    while (!parts.insert(part_).second) part_ += "2";
    file = std::fopen(part_.c_str(), "wb");
    if (!file) return "the file cannot be written";
  }
  if (!multi) {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi = curl_multi_init();
  }
  SetUp();
  return curl_multi_add_handle(multi, curl) == CURLM_OK ? "" : "the request cannot be made";
}

void CurlTransfer::HangUp() {
  if (curl) {
    curl_multi_remove_handle(multi, curl);
    curl_easy_cleanup(std::exchange(curl, nullptr));
  }
  curl_slist_free_all(std::exchange(headers_, nullptr));
}

void CurlTransfer::Release() {
  HangUp();
  if (file) {
    std::fclose(std::exchange(file, nullptr));
    std::remove(part_.c_str());
  }
  parts.erase(std::exchange(part_, ""));
}

void CurlTransfer::Finish() {
  if (file) {
    if (std::fclose(std::exchange(file, nullptr)) != 0) reply.error = "the file cannot be written";
    if (reply.IsOk() && reply.size == 0) reply.error = "the answer is empty";
    std::error_code error;
    if (reply.IsOk()) {
      std::filesystem::rename(part_, request.saveTo, error);
      if (error) reply.error = "the file cannot be put in its place: " + error.message();
    }
    if (!reply.IsOk()) std::filesystem::remove(part_, error);
  }
  Release();
}

// The part of an address that says whose it is.
std::string_view HostOf(std::string_view url) {
  size_t name = url.find("://");
  return url.substr(0, name == url.npos ? 0 : url.find_first_of("/?#", name + 3));
}

// Goes where an answer leads, if it leads elsewhere. What was written for one host is not told to another:
// its headers hold the player's token.
bool CurlTransfer::Follow(int status) {
  constexpr int kMost = 5;
  char* next = nullptr;
  double passed = 0;
  curl_easy_getinfo(curl, CURLINFO_REDIRECT_URL, &next);
  curl_easy_getinfo(curl, CURLINFO_TOTAL_TIME, &passed);
  if (!next || ++redirects > kMost) return false;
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
  reply = {};
  if (file) {
    std::rewind(file);
    if (ftruncate(fileno(file), 0) != 0) return false;
  }
  HangUp();
  SetUp();
  return curl_multi_add_handle(multi, curl) == CURLM_OK;
}

HttpEnd EndOf(CURL* curl, CURLcode code) {
  if (code == CURLE_OK) return HttpEnd::Finished;
  if (code == CURLE_ABORTED_BY_CALLBACK) return HttpEnd::TimedOut;
  if (code != CURLE_OPERATION_TIMEDOUT) return HttpEnd::Failed;
  curl_off_t connected = 0;
  curl_easy_getinfo(curl, CURLINFO_PRETRANSFER_TIME_T, &connected);
  return connected > 0 ? HttpEnd::TimedOut : HttpEnd::ConnectionTimedOut;
}

void TakeEnded(const HttpTransfer::List& running) {
  int left = 0;
  while (CURLMsg* message = curl_multi_info_read(multi, &left)) {
    if (message->msg != CURLMSG_DONE) continue;
    CurlTransfer* transfer = nullptr;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
    transfer->ended = message->data.result;
  }
  for (const auto& one : running) {
    auto& transfer = static_cast<CurlTransfer&>(*one);
    if (!transfer.isRunning || !transfer.ended || Time::RealNow() < transfer.notBefore) continue;
    CURLcode code = *std::exchange(transfer.ended, std::nullopt);
    long status = 0;
    curl_easy_getinfo(transfer.curl, CURLINFO_RESPONSE_CODE, &status);
    if (code == CURLE_OK && transfer.Follow(static_cast<int>(status))) continue;
    transfer.reply.status = static_cast<int>(status);
    const char* words = transfer.errorText[0] ? transfer.errorText : curl_easy_strerror(code);
    transfer.End(EndOf(transfer.curl, code), code == CURLE_OK ? "" : words);
  }
}

}  // namespace

std::shared_ptr<HttpTransfer> HttpTransfer::Make() { return std::make_shared<CurlTransfer>(); }

void HttpTransfer::Work(const List& running, double mayWait) {
  if (!multi) return;
  int active = 0;
  curl_multi_perform(multi, &active);
  bool allWait = std::ranges::all_of(running, [](const auto& transfer) { return transfer->isRunning; });
  if (active > 0 && mayWait > 0 && allWait) {
    curl_multi_poll(multi, nullptr, 0, static_cast<int>(mayWait * 1000) + 1, nullptr);
    curl_multi_perform(multi, &active);
  }
  TakeEnded(running);
}

void HttpTransfer::CloseAll() {
  if (multi) curl_multi_cleanup(std::exchange(multi, nullptr));
}
