#include "engine/net/Http.h"

#include <algorithm>
#include <cctype>

#include "engine/device/Device.h"
#include "engine/net/HttpTransfer.h"
#include "engine/object/Guarded.h"

static std::string server;
static HttpTransfer::List running;

std::string HttpReply::Header(std::string_view name) const {
  auto same = [](char a, char b) {
    return std::tolower(static_cast<unsigned char>(a)) == std::tolower(static_cast<unsigned char>(b));
  };
  for (const auto& [key, value] : headers)
    if (std::equal(key.begin(), key.end(), name.begin(), name.end(), same)) return value;
  return "";
}

// --- addresses

void Http::SetServer(std::string url) {
  while (url.ends_with('/')) url.pop_back();
  server = std::move(url);
}
const std::string& Http::Server() { return server; }
std::string Http::Whole(std::string url) {
  if (url.find("://") != url.npos) return url;
  return server.empty() ? "" : server + (url.starts_with('/') ? "" : "/") + url;
}

std::string Http::Escape(std::string_view text) {
  static constexpr char kDigits[] = "0123456789ABCDEF";
  std::string out;
  for (unsigned char c : text)
    if ((c < 0x80 && std::isalnum(c)) || c == '-' || c == '.' || c == '_' || c == '~')
      out += static_cast<char>(c);
    else
      out += {'%', kDigits[c >> 4], kDigits[c & 15]};
  return out;
}

// --- requests

void HttpTransfer::End(HttpEnd end, const std::string& error) {
  isRunning = false;
  reply.end = end;
  if (reply.error.empty()) reply.error = error;
  Finish();
}

void HttpTransfer::Report() {
  if (isCancelled) return;
  if (reply.size > 0 && std::exchange(reported_, reply.size) != reply.size)
    Guarded("download progress", [&] { onProgress(reply.size, std::max(total, int64_t{0})); });
  if (!isRunning && !isCancelled && !std::exchange(hasReported_, true))
    Guarded("answer of a request", [&] { onEnd(reply); });
}

bool HttpHandle::IsRunning() const { return transfer_ && transfer_->isRunning; }
void HttpHandle::Cancel() {
  if (!transfer_ || transfer_->hasReported_) return;
  transfer_->isCancelled = true;
  if (transfer_->isRunning) transfer_->End(HttpEnd::Aborted, "cancelled");
}
const HttpReply* HttpHandle::Reply() const {
  return transfer_ && !transfer_->isRunning ? &transfer_->reply : nullptr;
}
float HttpHandle::Progress() const {
  if (!transfer_ || transfer_->total <= 0) return 0;
  return static_cast<float>(static_cast<double>(transfer_->reply.size) /
                            static_cast<double>(transfer_->total));
}

static std::string Begin(HttpTransfer& transfer) {
  if (!Device::isOnline) return "the device is offline";
  transfer.request.url = Http::Whole(transfer.request.url);
  return transfer.request.url.empty() ? "there is no game server" : transfer.Begin();
}

HttpHandle Http::Send(HttpRequest request, Action<const HttpReply&> onEnd, Progress onProgress) {
  HttpHandle handle;
  handle.transfer_ = running.emplace_back(HttpTransfer::Make());
  HttpTransfer& transfer = *handle.transfer_;
  transfer.request = std::move(request);
  transfer.onEnd = std::move(onEnd);
  transfer.onProgress = std::move(onProgress);
  if (std::string wrong = Begin(transfer); !wrong.empty()) transfer.End(HttpEnd::Failed, wrong);
  return handle;
}

void Http::Step(double mayWait) {
  if (running.empty()) return;
  for (const auto& transfer : running) {
    if (!transfer->isRunning) continue;
    if (transfer->onEnd.IsOwnerGone()) transfer->isCancelled = true;
    if (transfer->isCancelled || !Device::isOnline)
      transfer->End(HttpEnd::Aborted, "the device went offline");
  }
  HttpTransfer::Work(running, mayWait);
  // Callbacks may begin and cancel requests.
  for (const auto& transfer : HttpTransfer::List(running)) transfer->Report();
  std::erase_if(running, [](const auto& transfer) {
    return !transfer->isRunning && (transfer->hasReported_ || transfer->isCancelled);
  });
}

int Http::RunningCount() { return static_cast<int>(running.size()); }

void Http::Close() {
  for (const auto& transfer : running)
    if (transfer->isRunning) transfer->End(HttpEnd::Aborted, "the program ends");
  running.clear();
  HttpTransfer::CloseAll();
}
