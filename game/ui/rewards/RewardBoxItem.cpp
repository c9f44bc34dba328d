/*
 * Fills one reward cell and sends it to the top bar. SetData sets the kind and index that the
 * later flight relies on. Both FlyToTopbar calls clear away the number and the star flare and end
 * in Fly, whose move ends in Arrive, where the counter pulses. ResetDefaults and SetMoveFinish
 * make the cell ready to be seen again.
 */
#include "game/ui/rewards/RewardBoxItem.h"

#include "game/ui/UIUtils.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/resources/CommonResources.h"
#include "game/ui/top_bar/TopBarTarget.h"
#include "game/ui/widgets/Bounce.h"

COMPONENT(RewardBoxItem);

void RewardBoxItem::SetData(const GameRewardItem& rewardItem, float timeDelayShow, int index, bool showAnim) {
  currentIndex = index;
  rewardType = rewardItem.type;
  std::string name = rewardItem.GetIconName();
  icon->SetSprite(rewardType == RewardType::FASHION ? CommonResources::GetSpriteFashionAtlas(name)
                                                    : CommonResources::GetCommonAtlasSprite(name));
  txtNumber->SetText(UIUtils::GetRewardText(rewardItem.number, rewardType));
  // The cell may be filled again while an earlier pop is waiting, which would show or scale root
  // out of turn.
  show_.Kill();
  // Just root is hidden, not the node of this component, to which the delay belongs.
  root->SetActive(!showAnim);
  if (showAnim) show_ = Tween::Delay(this, timeDelayShow, {this, &RewardBoxItem::Pop}).UseRealTime();
}

void RewardBoxItem::Pop() {
  root->SetActive(true);
  root->SetScale(0.5f);
  show_ = Bounce(root.Get(), {{1.2f, 0.2f}, {0.9f, 0.2f}, {1, 0.2f}});
}

void RewardBoxItem::Fly(const TopBarTarget& target, float endScale, bool hideWhenMoveFinish) {
  if (flareLine) flareLine->SetActive(true);
  // Only the first of a list is heard.
  if (currentIndex == 0) AudioManager::Instance().PlayAudio(AudioConstant::Clean_Done);
  moveControl->SetUpMove(target.place, {this, [=, this] { Arrive(target.pulse, hideWhenMoveFinish); }});
  // Takes as long as the move, so the final size is reached on landing.
  Tween::Scale(root.Get(), endScale, moveControl->timeMove);
}

void RewardBoxItem::FlyToTopbar(bool hideWhenMoveFinish) {
  if (canvas) canvas->SetEnabled(true);
  txtNumber->node().SetActive(false);
  if (starFlare) starFlare->SetActive(false);
  Fly(TopBarTarget::Of(rewardType), 0.6f, hideWhenMoveFinish);
}

void RewardBoxItem::FlyToTopbarDelay(bool hideWhenMoveFinish) {
  if (canvas) canvas->SetEnabled(true);
  txtNumber->node().SetActive(false);
  if (starFlare) starFlare->SetActive(false);
  // Worked out before the delay, with the stones sent to the counter of the hearts.
  TopBarTarget target =
      TopBarTarget::Of(rewardType == RewardType::MINI_GAME_STONE ? RewardType::HEART : rewardType);
  Tween::Delay(this, 0.1f, [=, this] { Fly(target, 0.8f, hideWhenMoveFinish); }).UseRealTime();
}

void RewardBoxItem::Arrive(const Action<>& pulse, bool hide) {
  icon->node().SetActive(false);
  if (flareLine) flareLine->SetActive(false);
  if (flareTopbar) flareTopbar->SetActive(true);
  pulse();
  if (currentIndex == 0) AudioManager::Instance().PlayAudio(AudioConstant::Open_Small_Gift);
  // Hiding the node at once would take the flare on the top bar with it.
  if (hide) Tween::Delay(this, 0.5f, [this] { node().SetActive(false); }).UseRealTime();
}

void RewardBoxItem::SetActiveIconDone(bool value, bool hasEffect) {
  if (!iconDone) return;
  iconDone->node().SetActive(value);
  if (!hasEffect) return;
  // Emptied first, so that the mark fills from nothing on a repeated call too.
  iconDone->SetFill(0);
  Tween::Fill(iconDone.Get(), 1, 0.5f);
}

void RewardBoxItem::ResetDefaults() {
  // Undoes what a flight left behind: a shrunk root, a hidden icon and a hidden number.
  root->SetLocalPosition({});
  root->SetScale(1);
  icon->node().SetActive(true);
  txtNumber->node().SetActive(true);
}

void RewardBoxItem::SetMoveFinish() {
  moveControl->SetMoveFinish();
  if (flareLine) flareLine->SetActive(false);
  if (flareTopbar) flareTopbar->SetActive(false);
  ShowStarFlare();
}

void RewardBoxItem::ShowStarFlare() {
  if (starFlare) starFlare->SetActive(true);
}
