#include "game/ui/widgets/FetchPanel.h"

#include "game/core/EventManager.h"
#include "game/core/device/InternetManager.h"
#include "game/ui/messages/Failure.h"

COMPONENT(FetchPanel);

void FetchPanel::OnCreate() {
  btnAgain->AddListener({this, &FetchPanel::Fetch});
  InternetManager::Instance().SubscribeNetWorkEvent({this, &FetchPanel::OnNetStatus});
  EventManager::Subscribe(this, &FetchPanel::OnLogin);
}

void FetchPanel::Show(Action<> fetch) {
  fetch_ = std::move(fetch);
  txtWhy->SetTerm(Failure::lastCause == Failure::NoAnswer ? "fetch_no_answer" : "fetch_refused");
  node().SetActive(true);
  Failure::NoteHandled();
}

void FetchPanel::Fetch() {
  if (node().IsActive()) fetch_();
}

void FetchPanel::OnNetStatus(NetStatus status) {
  if (status == NetStatus::NetVerified) Fetch();
}

// Until then most of what is asked for is refused on the device.
void FetchPanel::OnLogin(ServerLoginEvent event) {
  if (event.result) Fetch();
}
