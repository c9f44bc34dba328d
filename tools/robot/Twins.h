#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

// Kills a game again and again, and looks whether anything that the player has is lost or comes twice.
//
// While the robot plays on, its saved game is copied in the middle of writes, together with the game server:
// just what a kill would leave. From each copy a twin starts in a process of its own, is killed once or
// more at other writes while it is still getting up, and at last comes to rest. Each value that the watched
// tap changed must then be as it was before, or as it was in the end; and a gain and its mark must be
// both old or both new. kills.py judges that.
//
// Copying gives up the lock on the saved game: nothing else may open it while the robot plays.
//
//   Twins twins(folder, server);  // before the game opens
//   twins.Watch("a tap");
//   ...the tap...; Driver::Wait(8);
//   twins.Compare();
class Twins {
 public:
  // What the twins say goes to FOLDER/kills.
  Twins(const std::string& folder, std::string server);
  ~Twins();
  Twins(const Twins&) = delete;
  Twins& operator=(const Twins&) = delete;

  // From now on. What was copied since the last call, and not compared, is dropped.
  void Watch(const std::string& what);
  void Compare();
  int Copies() const { return static_cast<int>(handedOver_); }  // that were compared

  using Values = std::map<std::string, std::string>;  // what is saved, by key and field

 private:
  struct Copy {
    std::string folder, server;
    int process;  // the server's
    int64_t time;
  };
  static void OnWrite(void* twins, int file);
  void Take();
  void Drop();

  struct Shared* shared_;
  std::string folder_, server_, what_;
  Values before_;
  std::vector<Copy> copies_;
  int jobs_ = -1, keeper_ = 0, number_ = 0;
  uint32_t handedOver_ = 0;
  bool isWatching_ = false;
};
