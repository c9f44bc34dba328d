// Requests by way of the browser, which follows redirects and checks certificates itself.
#include "engine/net/Http.h"

#include <algorithm>
#include <cctype>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/device/Device.h"
#include "engine/object/Guarded.h"

extern "C" {
void BrowserFetch(int id, const char* url, const char* method, const char* headers, const char* body,
                  int size, double timeout);
void BrowserFetchStop(int id);
}

struct HttpTransfer {
  HttpRequest request;
  Action<const HttpReply&> onEnd;
  Http::Progress onProgress;
  HttpReply reply;
  bool isRunning = true, isCancelled = false, hasReported = false;
  int64_t total = 0, reported = -1;
  int id = 0;
};

namespace {

std::vector<std::shared_ptr<HttpTransfer>> running;

HttpTransfer* Find(int id) {
  auto found = std::ranges::find(running, id, [](const auto& transfer) { return transfer->id; });
  return found == running.end() || !(*found)->isRunning ? nullptr : found->get();
}

void End(HttpTransfer& transfer, HttpEnd end, const std::string& error) {
  HttpReply& reply = transfer.reply;
  BrowserFetchStop(transfer.id);
  reply.end = end;
  if (reply.error.empty()) reply.error = error;
  transfer.isRunning = false;
  const std::string& path = transfer.request.saveTo;
  if (path.empty()) return;
  if (reply.IsOk() && reply.size == 0) reply.error = "the answer is empty";
  if (reply.IsOk() && !Files::Write(path, std::exchange(reply.body, "")))
    reply.error = "the file cannot be written";
}

std::string Begin(HttpTransfer& transfer) {
  static int lastId = 0;
  HttpRequest& request = transfer.request;
  transfer.id = ++lastId;
  if (!Device::isOnline) return "the device is offline";
  request.url = Http::Whole(request.url);
  if (request.url.empty()) return "there is no game server";
  Json::Map headers;
  for (const auto& [name, value] : request.headers) headers.emplace_back(name, Json(value));
  // All that is downloaded stays in the page's memory, where plain pixels would take ten times the room.
  if (!request.saveTo.empty()) headers.emplace_back("Accept", Json("*/*; pictures=packed"));
  BrowserFetch(transfer.id, request.url.c_str(), request.method.c_str(),
               Json(std::move(headers)).Write().c_str(), request.body.data(),
               static_cast<int>(request.body.size()),
               request.timeout > 0      ? request.timeout
               : request.saveTo.empty() ? 60
                                        : 0);
  return "";
}

void Report(HttpTransfer& transfer) {
  if (transfer.isCancelled) return;
  if (transfer.reply.size != transfer.reported && transfer.reply.size > 0) {
    transfer.reported = transfer.reply.size;
    Guarded("download progress", [&] { transfer.onProgress(transfer.reply.size, transfer.total); });
  }
  if (!transfer.isRunning && !transfer.isCancelled && !std::exchange(transfer.hasReported, true))
    Guarded("answer of a request", [&] { transfer.onEnd(transfer.reply); });
}

}  // namespace

extern "C" {
__attribute__((used)) void BrowserFetchHead(int id, int status, double total, const char* lines, int size) {
  HttpTransfer* transfer = Find(id);
  if (!transfer) return;
  transfer->reply.status = status;
  transfer->total = static_cast<int64_t>(total);
  std::string_view left(lines, static_cast<size_t>(size));
  auto next = [&] {
    size_t end = std::min(left.find('\n'), left.size());
    std::string line(left.substr(0, end));
    left.remove_prefix(std::min(end + 1, left.size()));
    return line;
  };
  while (!left.empty()) {
    std::string name = next();
    transfer->reply.headers.emplace_back(name, next());
  }
}
__attribute__((used)) void BrowserFetchBody(int id, const char* bytes, int size) {
  HttpTransfer* transfer = Find(id);
  if (!transfer) return;
  transfer->reply.size += size;
  if (transfer->reply.size > transfer->request.maxBytes)
    return End(*transfer, HttpEnd::Failed, "more bytes than allowed");
  transfer->reply.body.append(bytes, static_cast<size_t>(size));
}
__attribute__((used)) void BrowserFetchEnd(int id, int how, const char* why, int size) {
  if (HttpTransfer* transfer = Find(id))
    End(*transfer,
        how == 0   ? HttpEnd::Finished
        : how == 1 ? HttpEnd::Failed
                   : HttpEnd::TimedOut,
        std::string(why, static_cast<size_t>(size)));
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
  running.push_back(transfer);
  if (std::string wrong = Begin(*transfer); !wrong.empty()) End(*transfer, HttpEnd::Failed, wrong);
  HttpHandle handle;
  handle.transfer_ = std::move(transfer);
  return handle;
}
std::string Http::Escape(std::string_view text) {
  static constexpr char kDigits[] = "0123456789ABCDEF";
  std::string out;
  for (unsigned char c : text)
    if (std::isalnum(c) || c == '-' || c == '.' || c == '_' || c == '~')
      out += static_cast<char>(c);
    else
      out += {'%', kDigits[c >> 4], kDigits[c & 15]};
  return out;
}
void Http::Step(double) {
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
}
