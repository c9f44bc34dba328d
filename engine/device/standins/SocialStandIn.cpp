#include "engine/device/standins/SocialStandIn.h"

#include "engine/canvas/InputField.h"
#include "engine/data/Cipher.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceLog.h"
#include "engine/device/standins/DeviceMemory.h"

void SocialStandIn::Start(Action<> onEnd) {
  After(0.1, [this, onEnd] {
    isStarted_ = true;
    onEnd();
  });
}
void SocialStandIn::ActivateApp() { DeviceLog::Add("social", "activate"); }
// The one used last on this device.
static std::string AccountName() {
  const Json* name = DeviceMemory::Of("social").Find("name");
  return name && name->IsText() && !name->Text().empty() ? name->Text() : Device::Info().name;
}
bool SocialStandIn::IsLoggedIn() const { return DeviceMemory::Of("social").Find("isLoggedIn") != nullptr; }

void SocialStandIn::LogIn(const std::vector<std::string>&, Action<LoginResult> onEnd) {
  LoginResult result = outcome == Outcome::Ok       ? LoginResult::Granted
                       : outcome == Outcome::Cancel ? LoginResult::Cancelled
                                                    : LoginResult::Failed;
  if (!Device::isOnline || card_.IsOpen())
    result = LoginResult::Failed;
  else if (outcome == Outcome::Ask)
    card_ = Card("Social", {});
  if (!card_.IsOpen() || outcome != Outcome::Ask || !Device::isOnline)
    return After(0.3, [this, result, onEnd] { Answer(result, onEnd); });
  Node* field = card_.root()->Find("inputName");
  if (field) field->GetComponent<InputField>()->SetText(AccountName());
  card_.OnTap("btnLogin", [this, onEnd, field = Ref<Node>(field)] {
    if (field) DeviceMemory::Of("social")["name"] = field->GetComponent<InputField>()->GetText();
    Answer(LoginResult::Granted, onEnd);
  });
  card_.OnTap("btnCancel", [this, onEnd] { Answer(LoginResult::Cancelled, onEnd); });
}

void SocialStandIn::Answer(LoginResult result, const Action<LoginResult>& onEnd) {
  card_.Close();
  if (result == LoginResult::Granted) DeviceMemory::Of("social")["isLoggedIn"] = Json(true);
  DeviceMemory::Changed();
  DeviceLog::Add("social", result == LoginResult::Granted ? "login" : "refused");
  onEnd(result);
}

void SocialStandIn::LogOut() {
  DeviceMemory::Of("social").Erase("isLoggedIn");
  DeviceMemory::Changed();
  DeviceLog::Add("social", "logout");
}

void SocialStandIn::Query(const std::string&, Action<std::map<std::string, std::string>, std::string> onEnd) {
  After(0.2, [this, onEnd] {
    if (!Device::isOnline) return onEnd({}, "no internet connection");
    if (!IsLoggedIn()) return onEnd({}, "not logged in");
    // Whoever logs in with the same name, on whatever device, has the same account.
    std::string id = "1", name = AccountName();
    for (char c : Cipher::Md5Hex(name).substr(0, 14)) id += static_cast<char>('0' + c % 10);
    onEnd({{"id", id}, {"name", name}, {"email", "player" + id.substr(0, 6) + "@example.com"}}, "");
  });
}

void ReviewStandIn::RequestTicket(Action<std::string> onEnd) {
  After(0.2, [this, onEnd] {
    hasTicket_ = outcome != Outcome::Fail && Device::isOnline;
    onEnd(hasTicket_ ? "" : "the review service is not available");
  });
}

void ReviewStandIn::Launch(Action<std::string> onEnd) {
  if (!std::exchange(hasTicket_, false) || outcome == Outcome::Fail)
    return After(0, [onEnd] { onEnd("no ticket for a review"); });
  if (outcome == Outcome::Ask) card_ = Card("Review", {{"txtTitle", "Rate " + Device::Info().productName}});
  if (!card_.IsOpen()) return After(0.3, [this, onEnd] { Answer(5, onEnd); });
  for (int stars = 1; stars <= 5; ++stars)
    card_.OnTap("btnStar" + std::to_string(stars), [this, stars, onEnd] { Answer(stars, onEnd); });
  card_.OnTap("btnLater", [this, onEnd] { Answer(0, onEnd); });
}

// The game never learns whether, or how, it was rated.
void ReviewStandIn::Answer(int stars, const Action<std::string>& onEnd) {
  card_.Close();
  DeviceLog::Add("review", stars ? "rated" : "later", Json(Json::Map{{"stars", stars}}));
  onEnd("");
}
