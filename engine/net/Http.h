#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/object/Action.h"

enum class HttpEnd {
  Finished,  // an answer came, whatever its status code says
  Failed,    // no connection, a broken one, or more bytes than allowed
  Aborted,   // cut off while it ran: the device went offline, or the program ends
  ConnectionTimedOut,
  TimedOut,
};

struct HttpRequest {
  std::string url;  // http or https; without a scheme it is a path on the game server
  std::string method = "GET";
  std::vector<std::pair<std::string, std::string>> headers;  // for this address's host alone
  std::string body;
  std::string saveTo;  // a file for the answer's body: written beside, and put in place only if all went well
  int64_t maxBytes = 50 << 20;
  double connectionTimeout = 20;  // seconds
  double patience = 20;  // while nothing moves, either way; a file that comes by drops ends after 20, too
  double timeout = 0;    // for the whole request, however well it moves; 0: none
};

struct HttpReply {
  HttpEnd end = HttpEnd::Failed;
  int status = 0;  // 0 when no answer came
  std::string body;
  std::string error;  // in words, for the log
  int64_t size = 0;   // of the body, also when it went to a file
  std::vector<std::pair<std::string, std::string>> headers;

  // A status of 200 to 299 and, if a file was wanted, the file in its place.
  bool IsOk() const { return end == HttpEnd::Finished && status >= 200 && status < 300 && error.empty(); }
  std::string Header(std::string_view name) const;
};

// A request under way. Copies name the same one; letting go of it does not end it.
class HttpHandle {
 public:
  HttpHandle() = default;
  bool IsRunning() const;
  void Cancel();  // its callback is not called
  // The answer once it is there, else none.
  const HttpReply* Reply() const;
  float Progress() const;  // 0..1; 0 while the length is unknown

 private:
  friend class Http;
  std::shared_ptr<class HttpTransfer> transfer_;
};

// Requests that run beside the game, any number at a time. Callbacks come from the frame loop, never from
// within the call, and each request is answered exactly once unless it is cancelled or the callback's owner
// is gone: then the request ends too. Certificates are checked; nothing is cached.
class Http {
 public:
  using Progress = Action<int64_t, int64_t>;  // bytes received, and in all (0 while unknown)

  static HttpHandle Send(HttpRequest request, Action<const HttpReply&> onEnd = {}, Progress onProgress = {});
  static HttpHandle Get(const std::string& url, Action<const HttpReply&> onEnd = {}) {
    return Send({.url = url}, std::move(onEnd));
  }

  // Where addresses without a scheme lead.
  static void SetServer(std::string url);
  static const std::string& Server();
  static std::string Whole(
      std::string url);  // with its scheme and server; empty when it needs a server and none is set
  static std::string Escape(std::string_view text);  // for a part of an address; a blank becomes %20

  // The frame loop's step. Waits up to so many seconds for the network when something is under way.
  static void Step(double mayWait = 0);
  static int RunningCount();
  static void Close();

  // Seconds of the game's time before an answer is there, however near the server is: for tests, as faults
  // hide in that time.
  static inline double answersAfter = 0;
};
