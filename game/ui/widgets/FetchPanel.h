#pragma once

#include <string>

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "game/core/events/ServerEvents.h"

enum class NetStatus;

// Stands where a list should be that couldn't be fetched, and says why. The list is asked for again by its
// button, and by itself once the connection is back.
//
//   <FetchPanel name="fetchPanel" base="FetchPanel" what="Email/missing"/>
//   fetchPanel->Show({this, &UIMail::Fetch});  // in the request's onFailed
//   fetchPanel->Hide();                        // in what its answer calls
class FetchPanel : public Component {
 public:
  Ref<Text> txtWhy;
  Ref<Button> btnAgain;

  void OnCreate() override;
  void Show(Action<> fetch);
  void Hide() { node().SetActive(false); }

  FIELDS(FetchPanel, txtWhy, btnAgain)

 private:
  void Fetch();
  void OnNetStatus(NetStatus status);
  void OnLogin(ServerLoginEvent event);

  Action<> fetch_;
};
