#include "engine/net/WebSocket.h"

#include <boost/asio/ssl.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <deque>
#include <optional>

#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

namespace asio = boost::asio;
namespace beast = boost::beast;
using boost::system::error_code;
using Tcp = asio::ip::tcp;
using Plain = beast::websocket::stream<beast::tcp_stream>;
using Secure = beast::websocket::stream<beast::ssl_stream<beast::tcp_stream>>;

namespace {

asio::io_context& Loop() {
  static asio::io_context loop;
  return loop;
}

asio::ssl::context& Certificates() {
  static asio::ssl::context context = [] {
    asio::ssl::context made(asio::ssl::context::tls_client);
    made.set_default_verify_paths();
    made.set_verify_mode(asio::ssl::verify_peer);
    return made;
  }();
  return context;
}

struct Address {
  bool secure = false;
  std::string host, port, target;
};

std::optional<Address> ReadAddress(std::string url) {
  url = Http::Whole(url);
  if (url.empty()) return std::nullopt;
  Address address;
  std::string scheme = url.substr(0, url.find("://"));
  if (scheme != "ws" && scheme != "wss" && scheme != "http" && scheme != "https") return std::nullopt;
  address.secure = scheme.ends_with('s') && scheme != "ws";
  std::string rest = url.substr(scheme.size() + 3);
  size_t end = std::min(rest.find_first_of("/?"), rest.size());
  address.target = rest.substr(end);
  if (!address.target.starts_with('/')) address.target = "/" + address.target;
  std::string place = rest.substr(0, end);
  size_t colon = place.rfind(':');
  bool hasPort = colon != place.npos && place.find(']', colon) == place.npos;
  address.host = place.substr(0, hasPort ? colon : place.size());
  address.port = hasPort ? place.substr(colon + 1) : address.secure ? "443" : "80";
  if (address.host.starts_with('[') && address.host.ends_with(']'))
    address.host = address.host.substr(1, address.host.size() - 2);
  if (address.host.empty() || address.port.empty()) return std::nullopt;
  return address;
}

}  // namespace

// One connection from its beginning to its end. The library's pending calls keep it alive; its socket may be
// gone before.
struct WebSocketLink : std::enable_shared_from_this<WebSocketLink> {
  WebSocket* owner = nullptr;
  WebSocket::State state = WebSocket::State::Connecting;
  Address address;
  WebSocket::Headers headers;
  Tcp::resolver resolver{Loop()};
  std::optional<Plain> plain;
  std::optional<Secure> secure;
  beast::flat_buffer received;
  std::deque<std::pair<std::string, bool>> toSend;  // and whether it is binary
  double busyUntil = 0;                             // an answer is likely to be on its way

  template <class F>
  void With(const F& use) {
    if (secure)
      use(*secure);
    else
      use(*plain);
  }

  void Begin() {
    if (address.secure)
      secure.emplace(Loop(), Certificates());
    else
      plain.emplace(Loop());
    // Addresses in digits need no question, which the library would ask from a thread of its own.
    error_code notDigits;
    auto digits = asio::ip::make_address(address.host, notDigits);
    if (!notDigits) {
      Tcp::endpoint endpoint(digits, static_cast<unsigned short>(std::atoi(address.port.c_str())));
      return Reach(Tcp::resolver::results_type::create(endpoint, address.host, address.port));
    }
    resolver.async_resolve(
        address.host, address.port,
        [self = shared_from_this()](error_code error, const Tcp::resolver::results_type& found) {
          if (!self->Failed(error)) self->Reach(found);
        });
  }

  void Reach(const Tcp::resolver::results_type& places) {
    With([&](auto& stream) {
      auto& tcp = beast::get_lowest_layer(stream);
      tcp.expires_after(std::chrono::milliseconds(static_cast<int>(WebSocket::kConnectionTimeout * 1000)));
      tcp.async_connect(places, [self = shared_from_this()](error_code error, const Tcp::endpoint&) {
        if (!self->Failed(error)) self->Greet();
      });
    });
  }

  void Greet() {
    if (!secure) return Shake(*plain);
    // The name is sent along, and must be the certificate's.
    SSL_set_tlsext_host_name(secure->next_layer().native_handle(), address.host.c_str());
    secure->next_layer().set_verify_callback(asio::ssl::host_name_verification(address.host));
    secure->next_layer().async_handshake(asio::ssl::stream_base::client,
                                         [self = shared_from_this()](error_code error) {
                                           if (!self->Failed(error)) self->Shake(*self->secure);
                                         });
  }

  template <class Stream>
  void Shake(Stream& stream) {
    beast::get_lowest_layer(stream).expires_never();
    // From here on the connection keeps its own time, and asks from time to time whether the other side still
    // lives.
    stream.set_option(beast::websocket::stream_base::timeout{
        std::chrono::milliseconds(static_cast<int>(WebSocket::kConnectionTimeout * 1000)),
        std::chrono::seconds(60), true});
    stream.set_option(
        beast::websocket::stream_base::decorator([given = headers](beast::websocket::request_type& request) {
          for (const auto& [name, value] : given)
            if ((name + value).find_first_of("\r\n") == std::string::npos) request.set(name, value);
        }));
    stream.read_message_max(WebSocket::kMaxMessage);
    bool isV6 = address.host.find(':') != std::string::npos;
    std::string host = (isV6 ? "[" + address.host + "]" : address.host) + ":" + address.port;
    stream.async_handshake(host, address.target, [self = shared_from_this()](error_code error) {
      if (self->Failed(error)) return;
      self->state = WebSocket::State::Open;
      self->Read();
      if (self->owner) Guarded("socket opened", [&] { Action(self->owner->onOpen)(); });
    });
  }

  void Read() {
    With([&](auto& stream) {
      stream.async_read(received, [self = shared_from_this()](error_code error, size_t) {
        if (self->Failed(error)) return;
        self->Touch();
        std::string message = beast::buffers_to_string(self->received.data());
        self->received.clear();
        bool isText = false;
        self->With([&](auto& from) { isText = from.got_text(); });
        if (self->owner)
          Guarded("socket message",
                  [&] { Action(isText ? self->owner->onText : self->owner->onBinary)(message); });
        if (self->state != WebSocket::State::Closed) self->Read();
      });
    });
  }

  void Send(std::string bytes, bool isBinary) {
    if (state != WebSocket::State::Open) return;
    toSend.emplace_back(std::move(bytes), isBinary);
    Touch();
    if (toSend.size() == 1) WriteNext();
  }

  void WriteNext() {
    With([&](auto& stream) {
      stream.binary(toSend.front().second);
      stream.async_write(asio::buffer(toSend.front().first),
                         [self = shared_from_this()](error_code error, size_t) {
                           if (self->Failed(error)) return;
                           self->toSend.pop_front();
                           if (!self->toSend.empty()) self->WriteNext();
                         });
    });
  }

  void Close() {
    if (state == WebSocket::State::Connecting)
      return asio::post(Loop(), [self = shared_from_this()] { self->End("closed"); });
    if (state != WebSocket::State::Open) return;
    state = WebSocket::State::Closing;
    Touch();
    With([&](auto& stream) {
      stream.async_close(beast::websocket::close_code::normal,
                         [self = shared_from_this()](error_code) { self->End("closed"); });
    });
  }

  bool Failed(error_code error) {
    if (error) End(error.message());
    return state == WebSocket::State::Closed;
  }

  void End(const std::string& reason) {
    if (std::exchange(state, WebSocket::State::Closed) == WebSocket::State::Closed) return;
    resolver.cancel();
    if (plain || secure) With([](auto& stream) { beast::get_lowest_layer(stream).close(); });
    if (owner) Guarded("socket closed", [&] { Action(owner->onClose)(reason); });
  }

  void Touch() { busyUntil = Time::RealNow() + 0.25; }
};

static std::vector<std::weak_ptr<WebSocketLink>>& Links() {
  static std::vector<std::weak_ptr<WebSocketLink>> links;
  return links;
}

WebSocket::WebSocket() = default;
WebSocket::~WebSocket() { Drop(); }

void WebSocket::Drop() {
  if (!link_) return;
  link_->owner = nullptr;
  link_->End("");
  link_.reset();
}

void WebSocket::Connect(const std::string& url, const Headers& headers) {
  Drop();
  link_ = std::make_shared<WebSocketLink>();
  link_->owner = this;
  link_->headers = headers;
  Links().push_back(link_);
  auto address = ReadAddress(url);
  // Also what fails at once is told from the frame loop.
  if (!address || !Device::isOnline)
    return asio::post(Loop(), [link = link_, isAddress = address.has_value()] {
      link->End(isAddress ? "the device is offline" : "not an address of a socket");
    });
  link_->address = *address;
  link_->Begin();
}

void WebSocket::Send(std::string text) {
  if (link_) link_->Send(std::move(text), false);
}
void WebSocket::SendBinary(std::string bytes) {
  if (link_) link_->Send(std::move(bytes), true);
}
void WebSocket::Close() {
  if (link_) link_->Close();
}
WebSocket::State WebSocket::state() const { return link_ ? link_->state : State::Closed; }

// Does what there is to do. One who sends without end gets a part of each frame, and no more: the rest waits
// in the network.
static size_t Work() {
  constexpr std::chrono::milliseconds kPatience(4);
  auto end = std::chrono::steady_clock::now() + kPatience;
  size_t done = 0;
  while (std::chrono::steady_clock::now() < end && Loop().poll_one() > 0) ++done;
  return done;
}

void WebSocket::Step(double mayWait) {
  if (Links().empty()) return;
  bool isBusy = false;
  for (const auto& weak : std::vector(Links())) {
    auto link = weak.lock();
    if (!link) continue;
    if (!Device::isOnline) link->End("the device went offline");
    isBusy |= link->state == State::Connecting ||
              (link->state != State::Closed && link->busyUntil > Time::RealNow());
  }
  std::erase_if(Links(), [](const auto& link) { return link.expired(); });
  Loop().restart();
  if (Work() == 0 && isBusy && mayWait > 0) {
    Loop().run_one_for(std::chrono::microseconds(static_cast<int64_t>(mayWait * 1e6)));
    Work();
  }
}
