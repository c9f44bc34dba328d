#pragma once

#include <vector>

#include "engine/canvas/Toggle.h"
#include "engine/object/Singleton.h"
#include "game/data/OfPlayer.h"
#include "game/minigames/hub/MiniGameItem.h"
#include "game/minigames/hub/MiniShopItem.h"
#include "game/ui/messages/UIPiggyBankInfor.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

struct RubyChangeEvent;
struct StoneChangeEvent;
struct TicketMiniGameChangeEvent;

// The door to the mini-games: the list of games, the shop paid in rubies, and the tickets that are left.
class UIMiniGame : public SingletonOnce<UIMiniGame, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIMiniGame;
  static inline Action<> nextCallBack;  // called once, when the player closes it
  OF_PLAYER(nextCallBack);

  Ref<Node> gameRoot, shopRoot;
  Ref<Toggle> tabGame, tabShop;
  Ref<Button> btnAddTicket, btnAddRuby, btnAddStone, btnInfor;
  Ref<UIPiggyBankInfor> infor;
  Ref<Text> txtTicket, txtTime, txtRuby, txtStone;
  Ref<MiniGameItem> itemGame;  // copied for each game
  Ref<MiniShopItem> itemShop;
  std::vector<Ref<MiniGameItem>> listMiniGameItem;
  std::vector<Ref<MiniShopItem>> listShopItem;

  void InitEvents() override;
  void OnShow() override;
  void OnClickBtnClose() override;
  void OnClickBtnOutSide() override { OnClickBtnClose(); }

  void InitUI();  // the balances
  void OnClickBtnGame();
  void OnClickBtnShop();
  void HidePopup() { UIPopup::OnClickBtnClose(); }

  // --- for its lesson
  void OnClickBtnInfor();
  void HideInfor();
  void AddFocusTutToFirstGame();
  void OnClickBallShotGame();

  FIELDS(UIMiniGame, gameRoot, shopRoot, tabGame, tabShop, btnAddTicket, btnAddRuby, btnAddStone, btnInfor,
         infor, txtTicket, txtTime, txtRuby, txtStone, itemGame, itemShop)

 private:
  void ShowTab(bool isShop);
  void OpenGemShop();
  void ShowTickets();
  void OnTicketChange(const TicketMiniGameChangeEvent&);
  void OnRubyChange(const RubyChangeEvent&);
  void OnStoneChange(const StoneChangeEvent&);

  RoutineHandle countdown_;
};
