/*
 * Logs a player in and stands in for the review form. LogIn opens a card or goes straight to
 * AskNetwork; a reply leads to Grant, to a complaint on the card or to a failure, and an accepted
 * attempt ends in Answer, which calls back once. DeviceMemory keeps the name and the login flag,
 * but id_ lasts only for the run, so Query needs a login in the same run even if IsLoggedIn is
 * true. A review needs RequestTicket before each Launch.
 */
#include "engine/device/standins/SocialStandIn.h"

#include "engine/canvas/InputField.h"
#include "engine/data/Cipher.h"
#include "engine/data/Fields.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceLog.h"
#include "engine/device/standins/DeviceMemory.h"

namespace {

constexpr int kShortestPassword = 6;
// In the device's memory. The second is from before there were passwords: such a login has run out.
constexpr const char *kLoggedIn = "hasGivenPassword", *kLoggedInByName = "isLoggedIn";

struct NetworkAccount {
  std::string id, name;
  FIELDS(NetworkAccount, id, name)
};
struct NetworkAnswer {
  std::string status;  // why not
  NetworkAccount data;
  FIELDS(NetworkAnswer, status, data)
};

}  // namespace

void SocialStandIn::Start(Action<> onEnd) {
  After(0.1, [this, onEnd] {
    isStarted_ = true;
    onEnd();
  });
}
void SocialStandIn::ActivateApp() { DeviceLog::Add("social", "activate"); }
// The one used last on this device, if any.
static std::string NameBefore() {
  const Json* name = DeviceMemory::Of("social").Find("name");
  return name && name->IsText() ? name->Text() : "";
}
static std::string AccountName() {
  std::string name = NameBefore();
  return name.empty() ? Device::Info().name : name;
}
// Being there is what counts, not the value, so logging out must erase the key.
bool SocialStandIn::IsLoggedIn() const { return DeviceMemory::Of("social").Find(kLoggedIn) != nullptr; }

void SocialStandIn::LogIn(const std::vector<std::string>&, Action<LoginResult> onEnd) {
  // A second attempt fails by itself and leaves onEnd_ to the first one.
  if (card_.IsOpen() || asking_.IsRunning()) return After(0.3, [onEnd] { onEnd(LoginResult::Failed); });
  onEnd_ = onEnd;
  // No card is open on this path, so a refusal by the server ends the login at once instead of
  // asking again.
  if (Device::isOnline && outcome == Outcome::Ok) return AskNetwork(AccountName(), "open sesame", true);
  if (Device::isOnline && outcome == Outcome::Ask) OpenCard();
  // Still closed when offline, when steered to another outcome or when the screen could not be
  // created; all of these are answered below.
  if (card_.IsOpen()) return;
  bool isCancelled = Device::isOnline && outcome == Outcome::Cancel;
  After(0.3, [=, this] { Answer(isCancelled ? LoginResult::Cancelled : LoginResult::Failed); });
}

// --- the card

static InputField& Field(const Card& card, const char* name) {
  // Needs an open card whose screen has an InputField under this name.
  return *card.root()->Find(name)->GetComponent<InputField>();
}

void SocialStandIn::OpenCard() {
  card_ = Card("Social", {});
  if (!card_.IsOpen()) return;
  InputField &name = Field(card_, "inputName"), &password = Field(card_, "inputPassword");
  // Filled in before the listener is added, so this cannot set off AskToRepeat. Later, another
  // name drops the password typed first, which belonged to the old name.
  name.SetText(NameBefore());
  name.onChange.Add([this](const std::string&) { AskToRepeat(false); });
  name.onSubmit.Add([&password](const std::string&) { password.Activate(); });
  password.onSubmit.Add([this](const std::string&) { OnSubmit(); });
  card_.OnTap("btnLogin", [this] { OnSubmit(); });
  // Both buttons do the same; firstTyped_ decides whether it is a login or a new account.
  card_.OnTap("btnCreate", [this] { OnSubmit(); });
  card_.OnTap("btnCancel", [this] { Answer(LoginResult::Cancelled); });
  AskToRepeat(false);
}

void SocialStandIn::OnSubmit() {
  if (asking_.IsRunning()) return;
  std::string name = Field(card_, "inputName").GetText(), password = Field(card_, "inputPassword").GetText();
  // A first password is held only after the server did not know the name. So "secret1" goes out
  // with is_new false, is typed again after the answer "unknown", and then goes out with is_new
  // true.
  bool isNew = !firstTyped_.empty();
  // True for an empty name as well as for one made of spaces.
  if (name.find_first_not_of(' ') == name.npos) return Complain("Login/no_name");
  if (isNew && password != firstTyped_) {
    // Must come before Complain, since it hides the mistake that Complain shows.
    AskToRepeat(false);
    Field(card_, "inputPassword").SetText("");
    return Complain("Login/not_the_same");
  }
  if (InputField::LengthOf(password) < kShortestPassword) return Complain("Login/too_short");
  AskNetwork(name, password, isNew);
}

// Nobody sees what was typed, and a forgotten password cannot be had again: a new one is typed twice.
void SocialStandIn::AskToRepeat(bool isAsked) {
  InputField& password = Field(card_, "inputPassword");
  // Read before the field is emptied below. Without a repeat this forgets the first password,
  // which brings OnSubmit back to a plain login.
  firstTyped_ = isAsked ? password.GetText() : "";
  if (isAsked) {
    password.SetText("");
    password.Activate();
  }
  bool isFromBefore = DeviceMemory::Of("social").Find(kLoggedInByName) != nullptr;
  card_.SetTerm("txtHint", isAsked ? "Login/repeat" : isFromBefore ? "Login/needs_password" : "Login/hint");
  card_.Show("txtHint", true);
  card_.Show("txtMistake", false);
  card_.Show("btnLogin", !isAsked);
  card_.Show("btnCreate", isAsked);
}

void SocialStandIn::Complain(const std::string& term) {
  card_.SetTerm("txtMistake", term);
  card_.Show("txtMistake", true);
  card_.Show("txtHint", false);
}

// --- the network

void SocialStandIn::AskNetwork(const std::string& name, const std::string& password, bool isNew) {
  // The password stays on the device, and what goes out in its place is slow to guess from.
  std::string key = Cipher::ToBase64(Cipher::DeriveSha1(password, "social stand-in", 20'000, 20));
  // Without a server the id is worked out from name and key, so the same pair gives the same id on
  // every device. Any name is granted, new or not.
  if (Http::Server().empty()) return Grant(Cipher::Md5Hex(name + key), name);
  Json body = Json::Map{{"name", name}, {"key", key}, {"is_new", isNew}};
  // The handle is kept so that LogIn and OnSubmit can tell that a request is running, and Answer
  // can cancel it.
  asking_ = Http::Send({.url = "social/login", .method = "POST", .body = body.Write(), .timeout = 10},
                       [this](const HttpReply& reply) { OnReply(reply); });
}

void SocialStandIn::OnReply(const HttpReply& reply) {
  NetworkAnswer answer;
  try {
    if (reply.IsOk()) answer = FromJson<NetworkAnswer>(Json::Parse(reply.body));
  } catch (const std::exception&) {
    // As good as none; and nothing for the log, since it may hold the id.
  }
  // A failed request or unreadable reply leaves both id and status empty, which ends as
  // "Login/no_answer" on an open card and as Failed without one.
  if (!answer.data.id.empty()) return Grant(answer.data.id, answer.data.name);
  if (!card_.IsOpen()) return Answer(LoginResult::Failed);
  if (answer.status == "unknown") return AskToRepeat(true);
  if (answer.status.empty()) return Complain("Login/no_answer");
  AskToRepeat(false);
  Field(card_, "inputPassword").SetText("");
  // The status becomes part of the term: "blocked" would show "Login/blocked". Each status the
  // server sends needs such a term.
  Complain("Login/" + answer.status);
}

void SocialStandIn::Grant(const std::string& id, const std::string& name) {
  id_ = id;
  Json& kept = DeviceMemory::Of("social");
  // Only a name from the card is remembered; a steered login leaves the last one alone. This has
  // to come before Answer, which closes the card.
  if (card_.IsOpen()) kept["name"] = name;
  kept[kLoggedIn] = Json(true);
  kept.Erase(kLoggedInByName);
  DeviceMemory::Changed();
  Answer(LoginResult::Granted);
}

void SocialStandIn::Answer(LoginResult result) {
  // After a tap on cancel, a late reply must not log the player in.
  asking_.Cancel();
  firstTyped_.clear();
  card_.Close();
  DeviceLog::Add("social", result == LoginResult::Granted ? "login" : "refused");
  // onEnd_ is emptied before the callback runs, so the callback may start another login.
  After(0, [result, onEnd = std::exchange(onEnd_, {})] { onEnd(result); });
}

void SocialStandIn::LogOut() {
  id_.clear();
  // The name stays, and fills in the card next time.
  for (const char* key : {kLoggedIn, kLoggedInByName}) DeviceMemory::Of("social").Erase(key);
  DeviceMemory::Changed();
  DeviceLog::Add("social", "logout");
}

void SocialStandIn::Query(const std::string&, Action<std::map<std::string, std::string>, std::string> onEnd) {
  After(0.2, [this, onEnd] {
    // Checked when the answer is due, so a logout or a lost connection during the wait still
    // counts.
    if (!Device::isOnline) return onEnd({}, "no internet connection");
    if (id_.empty()) return onEnd({}, "not logged in");
    // The same name gives the same address, told apart by the first six hex digits of its hash.
    std::string name = AccountName(), email = "player" + Cipher::Md5Hex(name).substr(0, 6) + "@example.com";
    onEnd({{"id", id_}, {"name", name}, {"email", email}}, "");
  });
}

void ReviewStandIn::RequestTicket(Action<std::string> onEnd) {
  After(0.2, [this, onEnd] {
    hasTicket_ = outcome != Outcome::Fail && Device::isOnline;
    onEnd(hasTicket_ ? "" : "the review service is not available");
  });
}

void ReviewStandIn::Launch(Action<std::string> onEnd) {
  // The ticket is spent even when the launch fails, so another try needs a new one.
  if (!std::exchange(hasTicket_, false) || outcome == Outcome::Fail)
    return After(0, [onEnd] { onEnd("no ticket for a review"); });
  if (outcome == Outcome::Ask) card_ = Card("Review", {});
  // Without a card, whether steered to Ok or for want of the screen, five stars are given after a
  // moment.
  if (!card_.IsOpen()) return After(0.3, [this, onEnd] { Answer(5, onEnd); });
  for (int stars = 1; stars <= 5; ++stars)
    card_.OnTap("btnStar" + std::to_string(stars), [this, stars, onEnd] { Answer(stars, onEnd); });
  card_.OnTap("btnLater", [this, onEnd] { Answer(0, onEnd); });
}

// The game never learns whether, or how, it was rated.
void ReviewStandIn::Answer(int stars, const Action<std::string>& onEnd) {
  // Closed before the callback, which therefore finds IsFormOpen false. Zero stars stand for
  // "later".
  card_.Close();
  DeviceLog::Add("review", stars ? "rated" : "later", Json(Json::Map{{"stars", stars}}));
  onEnd("");
}
