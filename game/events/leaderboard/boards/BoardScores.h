#pragma once

#include <deque>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/object/Action.h"

enum class SystemLanguage;

// Sends the points that are won in an event to its board: one sending at a time, the others wait. What does
// not arrive is saved, and goes along with the next points. A sending whose answer was lost may have arrived:
// the next one has the same time stamp, by which the server knows what it has counted already.
//
//   scores.Add(event, 3, [](int sent) { ... });
class BoardScores {
 public:
  // The stem of the keys under which points wait, such as "score_event_replay". Where single runs have
  // a board of their own, the server is told the best of those that are sent together.
  BoardScores(std::string path, std::string savedKey, bool tellsBest)
      : path_(std::move(path)), savedKey_(std::move(savedKey)), tellsBest_(tellsBest) {
    all.push_back(this);
  }

  // Told on success how much was sent, with what had waited. A refusal by the server is told to nobody.
  void Add(int eventId, int score, Action<int> onAdded, Action<> onFailed = {});
  bool HasWaiting(int eventId);  // or under way
  std::set<int> EventsThatWait();
  // For an event that is over. `onGone` comes when the server has counted them, or has said that it never
  // will.
  void SendWhatWaits(int eventId, Action<> onGone);
  static bool IsAnyWaiting();
  // Those of all events, before the player signs out: then they are forgotten here. `then` hears whether the
  // server has answered for all of them.
  static void SendAll(Action<bool> then);
  // A guest logs in to an account that he has already. What waits is that player's from now on...
  static void GiveToNextPlayer();
  // ...and outlasts that his saved game takes the place of the guest's.
  static void KeepWhile(const std::function<void()>& changeGame);
  void Restart();  // as in a new run: all goes on from what is saved

  // What proves to the server that the game itself counted.
  static std::string MakeHash(const std::string& salt, int eventId, int player, int score, int win,
                              const std::string& time);
  // Seconds since 1970, as the device's language writes numbers.
  static std::string WriteTime(double seconds, SystemLanguage language);

 private:
  // What was sent and not answered, and what comes after it. The game may end before it knows more.
  struct Open {
    int player = 0;
    std::string time;
    int score = 0, win = 0;
    int best = 0;  // of the wins that have gone out under this time stamp
    std::vector<int> next;
    FIELDS(Open, player, time, score, win, best, next)
  };
  struct Waiting {
    int score = 0, win = 1;
    Action<int> onAdded;
    Action<> onFailed, onRefused;
  };
  struct Line {
    Open open;
    std::deque<Waiting> waiting;
    int sending = 0;  // its number; 0: none is under way
  };

  void Forget(int eventId);  // points of another player
  std::vector<int> ReadEvents() const;
  void SaveEvents(const std::set<int>& events) const;
  Line& LineOf(int eventId);
  Open ReadOpen(int eventId) const;
  void TakeUp(int eventId, Line& line) const;
  void SendNext(int eventId);
  void Send(int eventId, Waiting points);
  Line* Answered(int eventId, int sending);
  static void TellWhenSent();
  void Keep(int eventId, int score, int win) const;
  void Save(int eventId, const Line& line) const;
  std::string KeyOf(int eventId, const char* suffix = "") const;
  static int ReadNumber(const std::string& key);

  static inline std::vector<BoardScores*> all;  // one for each kind of event, which lasts as long as the game
  static inline Action<bool> whenSent;          // see SendAll
  static inline bool hasFailed = false;         // since then

  std::string path_, savedKey_;
  bool tellsBest_;
  std::map<int, Line> lines_;
  int sendings_ = 0;
};
