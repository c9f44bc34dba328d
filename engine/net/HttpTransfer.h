#pragma once

#include "engine/net/Http.h"

// A request on its way. Http sees to who hears of it, and when; how it travels is another matter on a
// computer and in a phone's browser, and each has a source of this name.
class HttpTransfer {
 public:
  HttpRequest request;
  Action<const HttpReply&> onEnd;
  Http::Progress onProgress;
  HttpReply reply;
  int64_t total = 0;  // bytes that are to come; 0 while unknown
  bool isRunning = true, isCancelled = false;

  static std::shared_ptr<HttpTransfer> Make();
  virtual ~HttpTransfer() = default;
  virtual std::string Begin() = 0;  // why it cannot, or an empty text
  void End(HttpEnd end, const std::string& error);
  void Report();  // what is new to who waits for it

  using List = std::vector<std::shared_ptr<HttpTransfer>>;
  // Ends those that have arrived or failed. Waits up to so many seconds for the network if told to.
  static void Work(const List& running, double mayWait);
  static void CloseAll();

 protected:
  // Hangs up, and puts a file that was wanted in its place. The reply tells if that fails.
  virtual void Finish() = 0;

 private:
  int64_t reported_ = -1;
  bool hasReported_ = false;

  friend class HttpHandle;
  friend class Http;
};
