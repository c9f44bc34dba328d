/*
 * Holds the counters of the top bar as public references, so that TopBarManager can switch their
 * roots on and off to suit a screen, and gives TopBarTarget the places and pulses that flying
 * rewards need. The manager sets the region first and calls UpdateUi after it. The pulses run on
 * one tween for each icon, while running counts are kept by label in a map, so work on one counter
 * leaves the others alone.
 */
#pragma once

#include <map>

#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"
#include "game/core/events/BalanceEvents.h"
#include "game/core/events/OceanEvents.h"
#include "game/core/events/ServerEvents.h"
#include "game/ui/top_bar/HeartCounter.h"

struct GameRewardItem;

// The strip of balances at the top of the screen. Keeps its numbers current by itself, and is where rewards
// fly to.
class TopBarController : public Component, public HeartCounter {
 public:
  // Does nothing until another part of the game puts its own function here. Being a plain function
  // pointer, it takes only functions and lambdas without captures.
  static inline void (*openShop)() = [] {};

  Ref<Node> heartRoot, coinRoot, gemRoot, allBoostRoot, cardRoot, cardDecoRoot, rubyRoot, stoneRoot,
      fishCardRoot, seashellRoot, silverLoyaltyRoot, goldLoyaltyRoot, freeGemRoot, buy2Get1Root;
  Ref<Image> imgCoin, gemIcon, allBoostIcon, imgCardDeco, rubyIcon, imgStone, imgFishCard, imgSeashell,
      imgGoldLoyalty;
  Ref<Text> txtCoin, txtGem, txtCardDeco, txtCard, txtRuby, txtStone, txtFishCard, txtSeashell,
      txtNumSilverLoyalty, txtNumGoldLoyalty;
  Ref<Button> btnAddGem, btnAddGemBuy2Get1, btnAddCoin, btnAddHeart, btnCardDeco;
  OptionalRef<Button> btnSetting;
  Ref<Node> touchBlock;
  Ref<Canvas> canvasComponent;
  // -1 is the resting value, which ResetRegionId restores. Some presets of TopBarManager pass -2,
  // so a test for a negative number is not the same as a test for -1.
  int regionId = -1;

  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;

  // TopBarManager calls this after it has set or reset the region, and leaves the call out when a
  // configuration has updateText off.
  void UpdateUi();
  int GetRegionId() const;
  void SetRegionId(int newRegionId) { regionId = newRegionId; }
  void ResetRegionId() { regionId = -1; }
  // The manager passes a popup sorting layer while a screen uses the bar, and 1 when it goes back
  // to the defaults.
  void SetOrderInLayer(int orderInLayer);

  // Where the icons are in the world.
  Vec3 GetPosCoin() const { return imgCoin->node().WorldPosition(); }
  // Read at the moment of the call and returned by value. The bar can move between two screens, so
  // ask again for each flight and don't keep the result.
  Vec3 GetGemPos() const { return gemIcon->node().WorldPosition(); }
  Vec3 GetAllBoostPos() const { return allBoostIcon->node().WorldPosition(); }
  Vec3 GetCardDecoPos() const { return imgCardDeco->node().WorldPosition(); }
  Vec3 GetRubyPos() const { return rubyIcon->node().WorldPosition(); }
  Vec3 GetFishCardPos() const { return imgFishCard->node().WorldPosition(); }
  Vec3 GetSeashellPos() const { return imgSeashell->node().WorldPosition(); }
  Vec3 GetGoldLoyaltyPos() const { return imgGoldLoyalty->node().WorldPosition(); }

  // An icon swells for a moment as something arrives at it.
  void ZoomCoinTopbar() { Zoom(imgCoin, sqCoin_); }
  // Icon and tween go together: with a tween shared between two icons, the pulse of one would take
  // over the handle of the other.
  void ZoomGemTopbar() { Zoom(gemIcon, sqGem_); }
  void ZoomAllBoostTopbar() { Zoom(allBoostIcon, sqBoost_); }
  void ZoomCardDecoTopbar() { Zoom(imgCardDeco, sqCardDeco_); }
  void ZoomRubyTopbar() { Zoom(rubyIcon, sqRuby_); }
  void ZoomStoneTopbar() { Zoom(imgStone, sqStone_); }
  void ZoomFishCardTopbar() { Zoom(imgFishCard, sqFishCard_); }
  void ZoomSeashellTopbar() { Zoom(imgSeashell, sqSeashell_); }
  void ZoomGoldLoyaltyTopbar() { Zoom(imgGoldLoyalty, sqGoldLoyalty_); }

  void SetNumCardDeco(int numCard);
  void SetGemOnTopBar(int gemNum);
  // Leaves out what the player has already but is yet to see arrive here.
  void HoldBack(const GameRewardItem& reward);
  // A plain switch and not a count: after two calls here, one HideTouchBlock is enough to take the
  // block away.
  void ShowTouchBlock() { touchBlock->SetActive(true); }
  void HideTouchBlock() { touchBlock->SetActive(false); }

  void OnClickBtnAddGem();
  void OnClickBtnAddHeart();
  void OnClickBtnAddCoin();
  void OnClickBtnSetting();

  void UpdateHeartUi();
  void UpdateHeartUiLoop();

  void OnGemChange(const GemChangeEvent&);
  void OnCoinChange(const CoinChangeEvent&);
  void OnHeartChange(const HeartChangeEvent&);
  void OnUnLimitHeart(const UnLimitHeartEvent&);
  void OnMapChange(const OnMapChangeEvent&);
  void OnFashionCardChange(const FashionCardChangeEvent&);
  void OnCardDecoChange(const CardDecoChangeEvent&);
  void OnRubyChange(const RubyChangeEvent&);
  void OnStoneChange(const StoneChangeEvent&);
  void OnFishCardChange(const EventOcean::FishCardChangeEvent&);
  void OnSeashellChange(const EventOcean::SeashellChangeEvent&);
  void OnLoyaltyCardChange(const LoyaltyCardChangeEvent&);
  void OnLoyaltyCardFakeChange(const LoyaltyCardFakeChangeEvent&);

  // Also names inherited members that are not declared above, such as txtHeart and heartFull.
  // canvasComponent and regionId are not in the list.
  FIELDS(TopBarController, heartRoot, coinRoot, gemRoot, allBoostRoot, cardRoot, cardDecoRoot, rubyRoot,
         stoneRoot, fishCardRoot, seashellRoot, silverLoyaltyRoot, goldLoyaltyRoot, freeGemRoot, buy2Get1Root,
         imgCoin, gemIcon, allBoostIcon, imgCardDeco, rubyIcon, imgStone, imgFishCard, imgSeashell,
         imgGoldLoyalty, txtCoin, txtGem, txtHeart, txtHeart2, txtCardDeco, txtCard, txtRuby, txtStone,
         txtFishCard, txtSeashell, txtNumSilverLoyalty, txtNumGoldLoyalty, heartFull, heartUnlimit,
         heartCountDown, txtHeartUnlimit, txtHeartCountDown, btnAddGem, btnAddGemBuy2Get1, btnAddCoin,
         btnAddHeart, btnCardDeco, btnSetting, touchBlock)

 private:
  // Static, so the tween must be handed in by reference; the caller's member is what remembers the
  // pulse between calls.
  static void Zoom(const Ref<Image>& icon, Tween& pulse);
  void WriteNumber(const Ref<Text>& label, int number);
  void CountTo(const Ref<Text>& label, int balance);

  // Keyed by the address of the label, not by its text, and the map does not own the label.
  std::map<const Text*, Tween>
      counts_;  // the labels whose numbers run; a new number must not be counted away
  RoutineHandle heartTimer_;
  Tween sqCoin_, sqGem_, sqBoost_, sqCardDeco_, sqRuby_, sqStone_, sqFishCard_, sqSeashell_, sqGoldLoyalty_;
};
