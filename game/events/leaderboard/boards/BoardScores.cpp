/*
 * Sends scores to the server, one request per event at a time, and keeps in SettingsStore what has
 * not been confirmed. Add queues points both in memory and in the saved Open record. SendNext
 * takes the front entry, Send merges it with points saved after earlier failures, and Answered
 * checks that a reply still belongs to this line and player. A failure saves the whole sum again
 * through Keep, a success deletes it. LineOf restores the state of a former run on first use. The
 * static whenSent and hasFailed span all instances, so that SendAll can report once for all of
 * them.
 */
#include "game/events/leaderboard/boards/BoardScores.h"

#include <algorithm>
#include <charconv>
#include <numeric>
#include <utility>

#include "engine/data/Cipher.h"
#include "engine/data/Log.h"
#include "engine/data/SettingsStore.h"
#include "engine/device/Device.h"
#include "game/core/Md5Utils.h"
#include "game/core/TimeUtils.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/EncryptUtils.h"
#include "game/events/leaderboard/boards/BoardRequests.h"
#include "game/server/requests/APIHandler.h"

// sizeof counts the terminating zero of the literal too, hence 9 for 8 characters.
static_assert(sizeof(SCORE_SALT) == 9, "the salt has 8 characters");

// --- what proves a score

std::string BoardScores::MakeHash(const std::string& salt, int eventId, int player, int score, int win,
                                  const std::string& time) {
  // For event 7, player 42, score 8, win 2 and time "1700.5" the hashed text is the salt followed
  // by "7_42_8_2_1700.5". The time has to be the very text that is sent, so it is formatted once
  // and kept in Open.
  std::string text = salt + std::to_string(eventId);
  for (int number : {player, score, win}) text += "_" + std::to_string(number);
  return Md5Utils::CreateMD5Hash(text + "_" + time);
}

std::string BoardScores::WriteTime(double seconds, SystemLanguage language) {
  using enum SystemLanguage;
  static constexpr SystemLanguage kWithComma[] = {
      Afrikaans, Basque,     Belarusian, Bulgarian, Catalan,    Czech,     Danish,    Dutch,         Estonian,
      Faroese,   Finnish,    French,     German,    Greek,      Hungarian, Icelandic, Indonesian,    Italian,
      Latvian,   Lithuanian, Norwegian,  Polish,    Portuguese, Romanian,  Russian,   SerboCroatian, Slovak,
      Slovenian, Spanish,    Swedish,    Turkish,   Ukrainian,  Vietnamese};
  char text[32];
  // Fifteen significant digits leave five decimals beside the ten digits of today's seconds, just
  // enough for the milliseconds and the two random digits of NewTime.
  std::snprintf(text, sizeof text, "%.15g", seconds);
  std::string written = text;
  if (std::ranges::count(kWithComma, language)) std::ranges::replace(written, '.', ',');
  return written;
}

// Two sendings never have the same, not even from two devices: below a millisecond it is chance.
static std::string NewTime() {
  auto chance = static_cast<unsigned char>(Cipher::RandomBytes(1)[0]) % 100;
  auto millis = static_cast<double>(TimeUtils::GetStableServerTime().ToUnixMillis());
  return BoardScores::WriteTime(millis / 1000 + chance / 100000.0, Device::Info().language);
}

// --- what is saved

std::string BoardScores::KeyOf(int eventId, const char* suffix) const {
  // The key itself is encrypted, so the same input has to give the same text each time, or saved
  // values would not be found again.
  return EncryptUtils::Encrypt(savedKey_ + suffix + std::to_string(eventId));
}

int BoardScores::ReadNumber(const std::string& key) {
  std::string saved = SettingsStore::GetString(key);
  if (saved.empty()) return 0;
  try {
    std::string text = EncryptUtils::DeEncrypt(saved);
    int number = 0;
    // Text without a leading number, or with one too large for an int, leaves number at 0.
    std::from_chars(text.data(), text.data() + text.size(), number);
    return std::max(0, number);
  } catch (const std::exception& error) {
    Log::Error(std::string("points that waited cannot be read : ") + error.what());
    return 0;
  }
}

// Replaces what was saved instead of adding to it, so callers pass the full sum.
void BoardScores::Keep(int eventId, int score, int win) const {
  SettingsStore::SetString(KeyOf(eventId), EncryptUtils::Encrypt(std::to_string(score)));
  SettingsStore::SetString(KeyOf(eventId, "_win"), EncryptUtils::Encrypt(std::to_string(win)));
}

void BoardScores::Save(int eventId, const Line& line) const {
  std::string key = KeyOf(eventId, "_open");
  // With no time stamp and nothing queued there is nothing to resume, so the record goes away, its
  // player included.
  if (line.open.time.empty() && line.open.next.empty()) return SettingsStore::Delete(key);
  SettingsStore::SetString(key, EncryptUtils::Encrypt(ToJson(line.open).Write()));
}

BoardScores::Open BoardScores::ReadOpen(int eventId) const {
  std::string saved = SettingsStore::GetString(KeyOf(eventId, "_open"));
  if (saved.empty()) return {};
  try {
    return FromJson<Open>(Json::Parse(EncryptUtils::DeEncrypt(saved)));
  } catch (const std::exception& error) {
    Log::Error(std::string("a score under way cannot be read : ") + error.what());
    return {};
  }
}

// Those for which points may wait. The server may have none of the player's, and name them no more.
std::vector<int> BoardScores::ReadEvents() const {
  try {
    return FromJson<std::vector<int>>(SettingsStore::GetString(savedKey_ + "_events", "[]"));
  } catch (const std::exception& error) {
    Log::Error(std::string("the events with points that wait cannot be read : ") + error.what());
    return {};
  }
}

void BoardScores::SaveEvents(const std::set<int>& events) const {
  SettingsStore::SetString(savedKey_ + "_events", ToJson(std::vector(events.begin(), events.end())).Write());
}

std::set<int> BoardScores::EventsThatWait() {
  std::set<int> events;
  for (int id : ReadEvents())
    if (HasWaiting(id)) events.insert(id);
  return events;
}

bool BoardScores::HasWaiting(int eventId) {
  const Line& line = LineOf(eventId);
  return line.sending || !line.waiting.empty() || ReadNumber(KeyOf(eventId)) > 0;
}

BoardScores::Line& BoardScores::LineOf(int eventId) {
  auto [found, isNew] = lines_.try_emplace(eventId);
  Line& line = found->second;
  if (isNew) line.open = ReadOpen(eventId);
  int player = DataLoginUtils::SyncUserId();
  // Player 0 means that nobody owns the record yet, and the current player takes it over below.
  // For another player's record, Forget removes the line and its saved copy, so the second call
  // starts with player 0 and cannot recurse again.
  if (line.open.player && line.open.player != player) {
    Forget(eventId);
    return LineOf(eventId);
  }
  line.open.player = player;
  if (isNew) TakeUp(eventId, line);
  return line;
}

// What the last run was sending when it ended, and what was to come after that.
void BoardScores::TakeUp(int eventId, Line& line) const {
  Open& open = line.open;
  if (open.score == 0 && open.next.empty()) return;
  // A score under way already includes the saved number, so one or the other is taken, never both.
  // With score 5, win 2 and next {3, 4} this keeps 12 points and 4 wins. The time stamp stays, so
  // that the next sending repeats it.
  int score = open.score ? open.score : ReadNumber(KeyOf(eventId));
  int win = open.score ? open.win : ReadNumber(KeyOf(eventId, "_win"));
  Keep(eventId, std::accumulate(open.next.begin(), open.next.end(), score),
       win + static_cast<int>(open.next.size()));
  for (int each : open.next) open.best = std::max(open.best, each);
  open.score = open.win = 0;
  open.next.clear();
  Save(eventId, line);
}

void BoardScores::Forget(int eventId) {
  lines_.erase(eventId);
  SettingsStore::Delete(KeyOf(eventId));
  SettingsStore::Delete(KeyOf(eventId, "_open"));
}

// --- sending

void BoardScores::Add(int eventId, int score, Action<int> onAdded, Action<> onFailed) {
  // The event is listed before its points are saved: if the game ends in between, the list names
  // an event without points, which does no harm, whereas unlisted points would not be looked for.
  // Events with nothing left drop out here.
  std::set<int> events = EventsThatWait();
  events.insert(eventId);
  SaveEvents(events);
  Line& line = LineOf(eventId);
  line.waiting.push_back({score, 1, std::move(onAdded), std::move(onFailed), {}});
  // Mirrors the waiting queue entry by entry; SendNext removes the front of both together.
  line.open.next.push_back(score);
  Save(eventId, line);
  SendNext(eventId);
}

void BoardScores::SendWhatWaits(int eventId, Action<> onGone) {
  // In these two cases onGone is not called.
  if (!HasWaiting(eventId) || LineOf(eventId).sending) return;
  auto giveUp = [=, this] {
    SettingsStore::Delete(KeyOf(eventId));
    onGone();
  };
  // An entry of 0 points and 0 wins makes Send send just what was saved. A refusal deletes those
  // points, while after a refused Add the older saved points stay.
  Send(eventId, {0, 0, [onGone](int) { onGone(); }, {}, giveUp});
}

bool BoardScores::IsAnyWaiting() {
  return std::ranges::any_of(all, [](BoardScores* scores) { return !scores->EventsThatWait().empty(); });
}

void BoardScores::SendAll(Action<bool> then) {
  whenSent = std::move(then);
  hasFailed = false;
  for (BoardScores* scores : all)
    for (int eventId : scores->EventsThatWait()) scores->SendWhatWaits(eventId, {});
  // Needed when nothing had to be sent, as no answer would then come to trigger it.
  TellWhenSent();
}

void BoardScores::TellWhenSent() {
  if (!whenSent) return;
  for (BoardScores* scores : all)
    for (int eventId : scores->EventsThatWait())
      if (scores->LineOf(eventId).sending) return;
  bool isWaiting = IsAnyWaiting();
  // What came after a request that was under way is sent by now, but not what had waited before it.
  Action<bool> then = std::exchange(whenSent, {});
  // Another round runs only if no request failed. A failure puts its points back, so repeating
  // without this check could go on for as long as the connection is down.
  isWaiting && !hasFailed ? SendAll(std::move(then)) : then(!isWaiting);
}

// Whoever waited to sign out hears of no answer any more, and must not be signed out by a later one.
void BoardScores::Restart() {
  lines_.clear();
  std::exchange(whenSent, {})(false);
}

void BoardScores::GiveToNextPlayer() {
  for (BoardScores* scores : all) {
    for (int eventId : scores->EventsThatWait()) {
      Line& line = scores->LineOf(eventId);
      // Without an owner, the record is taken over by whoever is logged in at the next LineOf. It
      // has to be saved before Restart drops the lines from memory.
      line.open.player = 0;
      scores->Save(eventId, line);
    }
    scores->Restart();
  }
}

void BoardScores::KeepWhile(const std::function<void()>& changeGame) {
  std::map<std::string, std::string> kept;
  auto keep = [&](const std::string& key) { kept[key] = SettingsStore::GetString(key); };
  for (const BoardScores* scores : all) {
    keep(scores->savedKey_ + "_events");
    // Uses the saved list and not EventsThatWait, because that goes through LineOf, which claims
    // or forgets records by the player of the moment.
    for (int eventId : scores->ReadEvents())
      for (const char* suffix : {"", "_win", "_open"}) keep(scores->KeyOf(eventId, suffix));
  }
  changeGame();
  for (auto& [key, text] : kept)
    if (!text.empty()) SettingsStore::SetString(key, std::move(text));
}

void BoardScores::SendNext(int eventId) {
  Line& line = LineOf(eventId);
  if (line.sending) return;
  if (line.waiting.empty()) return TellWhenSent();
  Waiting points = std::move(line.waiting.front());
  line.waiting.pop_front();
  line.open.next.erase(line.open.next.begin());
  Send(eventId, std::move(points));
}

void BoardScores::Send(int eventId, Waiting points) {
  Line& line = LineOf(eventId);
  int waited = ReadNumber(KeyOf(eventId));
  int score = points.score + waited, win = points.win + ReadNumber(KeyOf(eventId, "_win"));
  SettingsStore::Delete(KeyOf(eventId, "_win"));
  Open& open = line.open;
  // Saved points may have reached the server already, so they go out again under their old stamp.
  // If 5 was lost and 3 follows, the request carries 8 with 2 wins, the first stamp and a best of
  // 5. With nothing saved, a new stamp starts.
  if (open.time.empty() || !waited) {
    open.time = NewTime();
    open.best = 0;
  }
  open.best = std::max(open.best, points.score);
  open.score = score;
  open.win = win;
  Save(eventId, line);

  // The counter is not reset by Restart, so a late answer cannot match a newer sending.
  int sending = line.sending = ++sendings_;
  std::string hash = MakeHash(SCORE_SALT, eventId, open.player, score, win, open.time);
  auto onFailed = [=, this] {
    if (!Answered(eventId, sending)) return;
    hasFailed = true;
    Keep(eventId, score, win);
    points.onFailed();
    SendNext(eventId);
  };
  auto onReply = [=, this](const APIResultBase& reply) {
    // Has to come before Answered, which clears the sending number: onFailed calls Answered itself
    // and would then find no match.
    if (!reply.isAnswer) return onFailed();
    Line* line = Answered(eventId, sending);
    if (!line) return;
    bool isCounted = reply.IsSucessRequest();
    if (isCounted) SettingsStore::Delete(KeyOf(eventId));
    // After a refusal the stamp stays if older points were included, since these may have been
    // counted under it.
    if (isCounted || !waited) line->open.time.clear();
    Save(eventId, *line);
    if (isCounted)
      points.onAdded(score);
    else
      points.onRefused();
    // If the callback has called Add, a request may be under way again, and this call returns at
    // once.
    SendNext(eventId);
  };
  Boards::APIAddScore request(path_, score, eventId, win, open.time, hash);
  if (tellsBest_ && win > 1) request.dictParams["score_best"] = Json(open.best);
  APIHandler::Instance().Send(request, onReply,
                              {.onFailed = [onFailed](int64_t, const std::string&) { onFailed(); }});
}

// None when the player has logged out meanwhile: what was sent is no business of whoever plays now.
BoardScores::Line* BoardScores::Answered(int eventId, int sending) {
  // Looks the line up without LineOf, which would create one for a line that Restart has dropped.
  auto found = lines_.find(eventId);
  if (found == lines_.end() || found->second.sending != sending) return nullptr;
  Line& line = found->second;
  if (line.open.player != DataLoginUtils::SyncUserId()) {
    Forget(eventId);
    return nullptr;
  }
  // The stamp and best stay for a possible repeat; only the caller knows whether the points were
  // counted.
  line.sending = line.open.score = line.open.win = 0;
  Save(eventId, line);
  return &line;
}
