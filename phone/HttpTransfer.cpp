// Requests by way of the browser, which follows redirects and checks certificates itself.
#include "engine/net/HttpTransfer.h"

#include <algorithm>
#include <map>

#include "engine/data/Files.h"
#include "engine/data/Json.h"

extern "C" {
void BrowserFetch(int id, const char* url, const char* method, const char* headers, const char* body,
                  int size, double patience, double timeout);
void BrowserFetchStop(int id);
}

namespace {

class PageTransfer;
std::map<int, PageTransfer*> running;

class PageTransfer : public HttpTransfer {
 public:
  ~PageTransfer() override { HangUp(); }
  std::string Begin() override {
    static int lastId = 0;
    running[id_ = ++lastId] = this;
    Json::Map headers;
    for (const auto& [name, value] : request.headers) headers.emplace_back(name, Json(value));
    // All that is downloaded stays in the page's memory, where plain pixels would take ten times the room.
    if (!request.saveTo.empty()) headers.emplace_back("Accept", Json("*/*; pictures=packed"));
    BrowserFetch(id_, request.url.c_str(), request.method.c_str(), Json(std::move(headers)).Write().c_str(),
                 request.body.data(), static_cast<int>(request.body.size()), request.patience,
                 request.timeout);
    return "";
  }

 private:
  void HangUp() {
    if (running.erase(id_)) BrowserFetchStop(id_);
  }
  void Finish() override {
    HangUp();
    if (request.saveTo.empty()) return;
    if (reply.IsOk() && reply.size == 0) reply.error = "the answer is empty";
    if (reply.IsOk() && !Files::Write(request.saveTo, std::exchange(reply.body, "")))
      reply.error = "the file cannot be written";
  }
  int id_ = 0;
};

PageTransfer* Find(int id) {
  auto found = running.find(id);
  return found == running.end() ? nullptr : found->second;
}

}  // namespace

extern "C" {
__attribute__((used)) void BrowserFetchHead(int id, int status, double total, const char* lines, int size) {
  PageTransfer* transfer = Find(id);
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
  PageTransfer* transfer = Find(id);
  if (!transfer) return;
  transfer->reply.size += size;
  if (transfer->reply.size > transfer->request.maxBytes)
    return transfer->End(HttpEnd::Failed, "more bytes than allowed");
  transfer->reply.body.append(bytes, static_cast<size_t>(size));
}
__attribute__((used)) void BrowserFetchEnd(int id, int how, const char* why, int size) {
  if (PageTransfer* transfer = Find(id))
    transfer->End(how == 0   ? HttpEnd::Finished
                  : how == 1 ? HttpEnd::Failed
                             : HttpEnd::TimedOut,
                  std::string(why, static_cast<size_t>(size)));
}
}

std::shared_ptr<HttpTransfer> HttpTransfer::Make() { return std::make_shared<PageTransfer>(); }
// The browser tells by itself, between two frames.
void HttpTransfer::Work(const List&, double) {}
void HttpTransfer::CloseAll() {}
