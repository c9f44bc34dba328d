// One connection by way of the browser's own sockets.
#include "engine/net/WebSocketLink.h"

#include <map>

extern "C" {
int BrowserSocket(int id, const char* url);
void BrowserSocketSend(int id, const char* bytes, int size, int isBinary);
void BrowserSocketClose(int id);
}

namespace {

std::vector<std::function<void()>> later;

class Link;
std::map<int, std::weak_ptr<Link>> links;

class Link : public WebSocketLink, public std::enable_shared_from_this<Link> {
 public:
  ~Link() override { BrowserSocketClose(id_); }
  void Begin(const Address& address, const Settings&) override {
    static int lastId = 0;
    links[id_ = ++lastId] = weak_from_this();
    std::string url = std::string(address.isSecure ? "wss://" : "ws://") + address.host + ":" + address.port +
                      address.target;
    if (!BrowserSocket(id_, url.c_str()))
      CallLater([self = shared_from_this()] { self->End("the browser allows no such connection"); });
  }
  void Send(std::string bytes, bool isBinary) override {
    if (state_ == State::Open) BrowserSocketSend(id_, bytes.data(), static_cast<int>(bytes.size()), isBinary);
  }
  void Close() override {
    if (state_ == State::Open) state_ = State::Closing;
    BrowserSocketClose(id_);
  }
  void End(const std::string& reason) override {
    if (state_ == State::Closed) return;
    state_ = State::Closed;
    links.erase(id_);
    BrowserSocketClose(id_);
    if (auto call = onEnd) call(reason);
  }
  void Take(int what, std::string bytes) {
    if (what == 3) return End(bytes);
    if (what == 0) state_ = State::Open;
    if (what == 0) {
      if (auto call = onOpen) call();
    } else if (auto call = onMessage) {
      call(bytes, what == 1);
    }
  }

 private:
  int id_ = 0;
};

}  // namespace

// Told from the frame loop, as everything else.
extern "C" __attribute__((used)) void BrowserSocketEvent(int id, int what, const char* bytes, int size) {
  later.push_back([=, text = std::string(bytes, static_cast<size_t>(size))] {
    auto found = links.find(id);
    if (found == links.end()) return;
    if (auto link = found->second.lock()) link->Take(what, text);
  });
}

std::shared_ptr<WebSocketLink> WebSocketLink::Make() { return std::make_shared<Link>(); }
void WebSocketLink::CallLater(std::function<void()> call) { later.push_back(std::move(call)); }
bool WebSocketLink::Work(double) {
  auto calls = std::exchange(later, {});
  for (const auto& call : calls) call();
  return !calls.empty();
}
void WebSocketLink::WaitAndWork(double, double seconds) { Work(seconds); }
