#include "engine/net/WebSocketLink.h"

#include <boost/asio/connect.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket.hpp>
#include <chrono>
#include <deque>
#include <optional>

namespace asio = boost::asio;
namespace beast = boost::beast;
using boost::system::error_code;
using Tcp = asio::ip::tcp;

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

std::chrono::microseconds Micros(double seconds) {
  return std::chrono::microseconds(static_cast<int64_t>(seconds * 1e6));
}

// What is called when an operation has ended. The library hands over functions that cannot be copied, each of
// a type of its own; behind this one type its templates are compiled once.
class Done {
 public:
  template <class F>
  explicit Done(F function) : call_(new Holder<F>(std::move(function))) {}
  void operator()(error_code error, size_t bytes = 0) { call_->Call(error, bytes); }

 private:
  struct Held {
    virtual ~Held() = default;
    virtual void Call(error_code error, size_t bytes) = 0;
  };
  template <class F>
  struct Holder final : Held {
    explicit Holder(F function) : function(std::move(function)) {}
    void Call(error_code error, size_t bytes) override {
      if constexpr (std::is_invocable_v<F&, error_code, size_t>)
        function(error, bytes);
      else
        function(error);
    }
    F function;
  };
  std::unique_ptr<Held> call_;
};

// The bytes below the WebSocket: TCP, or TLS above it.
class Line {
 public:
  using executor_type = asio::io_context::executor_type;
  executor_type get_executor() { return Loop().get_executor(); }

  Tcp::socket tcp{Loop()};
  std::optional<asio::ssl::stream<Tcp::socket&>> tls;

  template <class Buffers, class Handler>
  auto async_read_some(const Buffers& buffers, Handler&& handler) {
    return asio::async_initiate<Handler, void(error_code, size_t)>(
        [this](auto done, asio::mutable_buffer into) { Read(into, Done(std::move(done))); }, handler,
        First<asio::mutable_buffer>(buffers));
  }
  template <class Buffers, class Handler>
  auto async_write_some(const Buffers& buffers, Handler&& handler) {
    return asio::async_initiate<Handler, void(error_code, size_t)>(
        [this](auto done, asio::const_buffer from) { Write(from, Done(std::move(done))); }, handler,
        First<asio::const_buffer>(buffers));
  }
  void Read(asio::mutable_buffer into, Done done) {
    tls ? tls->async_read_some(into, std::move(done)) : tcp.async_read_some(into, std::move(done));
  }
  void Write(asio::const_buffer from, Done done) {
    tls ? tls->async_write_some(from, std::move(done)) : tcp.async_write_some(from, std::move(done));
  }

 private:
  // An operation may do less than it was asked for, and is then asked again for the rest.
  template <class Buffer, class Buffers>
  static Buffer First(const Buffers& buffers) {
    for (auto at = asio::buffer_sequence_begin(buffers); at != asio::buffer_sequence_end(buffers); ++at)
      if (Buffer buffer(*at); buffer.size() > 0) return buffer;
    return {};
  }
};

// How the library ends a line.
template <class Handler>
void async_teardown(beast::role_type role, Line& line, Handler&& handler) {
  Done done(std::forward<Handler>(handler));
  if (line.tls)
    line.tls->async_shutdown(std::move(done));
  else
    beast::websocket::async_teardown(role, line.tcp, std::move(done));
}
void beast_close_socket(Line& line) {
  error_code ignored;
  line.tcp.close(ignored);
}

class Link final : public WebSocketLink, public std::enable_shared_from_this<Link> {
 public:
  void Begin(const Address& address, const Settings& settings) override {
    address_ = address;
    settings_ = settings;
    SetAlarm();
    // Addresses in digits need no question, which the library would ask from a thread of its own.
    error_code notDigits;
    auto digits = asio::ip::make_address(address.host, notDigits);
    if (!notDigits) {
      Tcp::endpoint endpoint(digits, static_cast<unsigned short>(std::atoi(address.port.c_str())));
      return Reach(Tcp::resolver::results_type::create(endpoint, address.host, address.port));
    }
    resolver_.async_resolve(
        address.host, address.port,
        [self = shared_from_this()](error_code error, const Tcp::resolver::results_type& found) {
          if (!self->Failed(error)) self->Reach(found);
        });
  }

  void Send(std::string bytes, bool isBinary) override {
    if (state_ != State::Open) return;
    toSend_.emplace_back(std::move(bytes), isBinary);
    if (toSend_.size() == 1) WriteNext();
  }

  void Close() override {
    if (state_ == State::Connecting) return CallLater([self = shared_from_this()] { self->End("closed"); });
    if (state_ != State::Open) return;
    state_ = State::Closing;
    stream_.async_close(beast::websocket::close_code::normal,
                        [self = shared_from_this()](error_code) { self->End("closed"); });
  }

  void End(const std::string& reason) override {
    if (std::exchange(state_, State::Closed) == State::Closed) return;
    resolver_.cancel();
    alarm_.cancel();
    beast_close_socket(Below());
    if (auto call = onEnd) call(reason);  // which may replace it
  }

 private:
  Line& Below() { return stream_.next_layer(); }

  void SetAlarm() {
    alarm_.expires_after(Micros(settings_.timeout));
    alarm_.async_wait([self = shared_from_this()](error_code error) {
      if (!error) self->End(error_code(beast::error::timeout).message());
    });
  }

  void Reach(const Tcp::resolver::results_type& places) {
    SetAlarm();
    asio::async_connect(Below().tcp, places,
                        [self = shared_from_this()](error_code error, const Tcp::endpoint&) {
                          if (!self->Failed(error)) self->Greet();
                        });
  }

  void Greet() {
    if (!address_.isSecure) return Shake();
    SetAlarm();
    auto& tls = Below().tls.emplace(Below().tcp, Certificates());
    // The name is sent along, and must be the certificate's.
    SSL_set_tlsext_host_name(tls.native_handle(), address_.host.c_str());
    tls.set_verify_callback(asio::ssl::host_name_verification(address_.host));
    tls.async_handshake(asio::ssl::stream_base::client, [self = shared_from_this()](error_code error) {
      if (!self->Failed(error)) self->Shake();
    });
  }

  void Shake() {
    alarm_.cancel();
    // From here on the connection keeps its own time, and asks from time to time whether the other side still
    // lives.
    stream_.set_option(beast::websocket::stream_base::timeout{
        std::chrono::duration_cast<std::chrono::milliseconds>(Micros(settings_.timeout)),
        std::chrono::seconds(60), true});
    stream_.set_option(beast::websocket::stream_base::decorator(
        [given = settings_.headers](beast::websocket::request_type& request) {
          for (const auto& [name, value] : given)
            if ((name + value).find_first_of("\r\n") == std::string::npos) request.set(name, value);
        }));
    stream_.read_message_max(settings_.maxMessage);
    bool isV6 = address_.host.find(':') != std::string::npos;
    std::string host = (isV6 ? "[" + address_.host + "]" : address_.host) + ":" + address_.port;
    stream_.async_handshake(host, address_.target, [self = shared_from_this()](error_code error) {
      if (self->Failed(error)) return;
      self->state_ = State::Open;
      self->Read();
      if (auto call = self->onOpen) call();
    });
  }

  void Read() {
    stream_.async_read(received_, [self = shared_from_this()](error_code error, size_t) {
      if (self->Failed(error)) return;
      auto bytes = self->received_.data();
      std::string message(static_cast<const char*>(bytes.data()), bytes.size());
      self->received_.clear();
      if (auto call = self->onMessage) call(message, self->stream_.got_text());
      if (self->state_ != State::Closed) self->Read();
    });
  }

  void WriteNext() {
    stream_.binary(toSend_.front().second);
    stream_.async_write(asio::buffer(toSend_.front().first),
                        [self = shared_from_this()](error_code error, size_t) {
                          if (self->Failed(error)) return;
                          self->toSend_.pop_front();
                          if (!self->toSend_.empty()) self->WriteNext();
                        });
  }

  bool Failed(error_code error) {
    if (error) End(error.message());
    return state_ == State::Closed;
  }

  Address address_;
  Settings settings_;
  Tcp::resolver resolver_{Loop()};
  asio::steady_timer alarm_{Loop()};
  beast::websocket::stream<Line, false> stream_;
  beast::flat_buffer received_;
  std::deque<std::pair<std::string, bool>> toSend_;  // and whether it is binary
};

}  // namespace

std::shared_ptr<WebSocketLink> WebSocketLink::Make() { return std::make_shared<Link>(); }

void WebSocketLink::CallLater(std::function<void()> call) { asio::post(Loop(), std::move(call)); }

bool WebSocketLink::Work(double seconds) {
  Loop().restart();
  auto end = std::chrono::steady_clock::now() + Micros(seconds);
  bool hasWorked = false;
  while (std::chrono::steady_clock::now() < end && Loop().poll_one() > 0) hasWorked = true;
  return hasWorked;
}

void WebSocketLink::WaitAndWork(double mayWait, double seconds) {
  Loop().restart();
  Loop().run_one_for(Micros(mayWait));
  Work(seconds);
}
