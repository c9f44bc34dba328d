/*
 * Shows one character's outfits as a line of rows and the chosen one on a stage, and lets the
 * player buy and wear it. The whole view goes by `viewed_`, a copy of the chosen outfit: Open and
 * Select set it, and Refresh redraws rows, texts, buttons and tint from it. The buying methods
 * each build a FashionPurchase from `viewed_`, and a purchase that succeeds ends in ChangeClothes,
 * which puts the outfit on at once. Wear then tells the owner of the view through `onChanged`.
 */
#include "game/progression/outfits/FashionView.h"

#include <algorithm>

#include "game/core/device/AudioConstant.h"
#include "game/data/DataManager.h"
#include "game/progression/outfits/FashionPurchase.h"
#include "game/progression/outfits/UIFashionCardConvertController.h"
#include "game/ui/UIUtils.h"
#include "game/ui/lessons/TutorialGetPosition.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/AudioManager.h"

namespace Fashion {

COMPONENT(FashionView);

using GamePlay::CharType;

void FashionView::OnCreate() {
  btnBuyGem->AddListener({this, &FashionView::BuyWithGems});
  btnBuyCard->AddListener({this, &FashionView::BuyWithCards});
  btnUse->AddListener({this, &FashionView::Wear});
}

const std::vector<FashionData>& FashionView::Outfits() const {
  const TableFashion& table = TableFashion::Get();
  return character == CharType::MainChar ? table.list_waiter : table.list_receptionist;
}

bool FashionView::HasNews() const {
  return std::ranges::any_of(Outfits(), &FashionData::CheckCanBuyWithCards);
}

int FashionView::WornId() const {
  const FashionUsingModel& worn = DataManager::Get().fashion.GetDataFashionModel().us;
  return character == CharType::MainChar ? worn.wid : worn.rid;
}

// --- the line of outfits

void FashionView::Open() {
  const auto& outfits = Outfits();
  // With worn outfit 3 and nothing viewed yet, `viewed_.id` is 0 and 3 is looked for; once outfit
  // 5 has been viewed, the next Open goes back to 5.
  int wanted = viewed_.id ? viewed_.id : WornId();
  auto found = std::ranges::find(outfits, wanted, &FashionData::id);
  // An id that is not in the list falls back on the first outfit. Only an empty list still fails
  // the second check, and then the view stays as it is, since there is nothing to select.
  if (found == outfits.end()) found = outfits.begin();
  if (found == outfits.end()) return;
  // The row count is handed over at the first opening only; later ones keep the list and just move
  // within it.
  if (!scrollView->IsInit())
    scrollView->Init(static_cast<int>(outfits.size()), this, &FashionView::OnGetItemByIndex);
  Select(*found);
  scrollView->MoveToIndex(static_cast<int>(found - outfits.begin()));
}

Node* FashionView::OnGetItemByIndex(int index) {
  auto* item = scrollView->NewRow<FashionItem>("fashion_item");
  item->Init(Outfits()[static_cast<size_t>(index)], this);
  bool isOfLesson = character == CharType::MainChar && index == kOfLesson;
  TutorialGetPosition::Mark(item->node(), isOfLesson ? "fashion_item" : "");  // rows are used again
  return &item->node();
}

void FashionView::Select(const FashionData& outfit) {
  // Compared before `viewed_` is overwritten. Selecting the same outfit again leaves the puppet
  // alone and only refreshes.
  bool isOther = viewed_.id != outfit.id;
  viewed_ = outfit;
  if (isOther) preview->SetPuppet(outfit.prefab_name);
  Refresh();
}

void FashionView::Refresh() {
  scrollView->RefreshAllShown();
  ShowTexts();
  ShowButtons();
  preview->SetColor(viewed_.CheckIsUnlockThisFashion() ? Color() : kLockedTint);
}

void ShowBonus(Text& line, const std::string& text) {
  line.node().parent()->SetActive(!text.empty());
  line.SetText(text);
}

void FashionView::ShowTexts() {
  txtOutfit->SetTerm(viewed_.NameTerm());
  ShowBonus(*txtMoveSpeed, viewed_.MoveSpeedText());
  ShowBonus(*txtLevelCoin, viewed_.LevelCoinText());
  ShowBonus(*txtWorkTime, viewed_.WorkTimeText());
  // An empty text hides the row, so patience appears for the receptionist only.
  ShowBonus(*txtPatience, character == CharType::Reception ? viewed_.CusCheckinPatienceText() : "");
  txtUnlock->SetText(viewed_.GetUnlockText());
  txtGemPrice->SetText(std::to_string(viewed_.price_gem));
  txtCardPrice->SetText(std::to_string(viewed_.number_card));
}

// A locked outfit shows its unlock text, an unlocked one that is not had both buy buttons, and one
// that is had but not worn the use button. A gem price of 0 counts as had, so such an outfit can
// be worn without a purchase.
void FashionView::ShowButtons() {
  bool isUnlocked = viewed_.CheckIsUnlockThisFashion(), isWorn = viewed_.id == WornId();
  bool isHad = FashionPurchase(viewed_).IsOwned() || viewed_.price_gem == 0;
  txtUnlock->node().SetActive(!isUnlocked);
  btnUse->node().SetActive(isUnlocked && isHad && !isWorn);
  worn->SetActive(isWorn);
  for (const auto& button : {btnBuyGem, btnBuyCard}) button->node().SetActive(isUnlocked && !isHad);
}

// --- buying and wearing

void FashionView::BuyWithGems() {
  FashionPurchase purchase(viewed_);
  purchase.Track("BuyGemClick");
  if (purchase.BuyWithGems()) return ChangeClothes();
  // A failed purchase of an outfit not owned yet is taken as a lack of gems. If it turns out to be
  // owned already, a refresh takes the outdated buy buttons away.
  if (!purchase.IsOwned()) return UIUtils::OfferGems(viewed_.price_gem);
  Refresh();
}

void FashionView::BuyWithCards() {
  FashionPurchase purchase(viewed_);
  purchase.Track("BuyCardClick");
  if (purchase.BuyWithCards()) return ChangeClothes();
  if (!purchase.IsOwned()) return OfferConversion();
  Refresh();
}

void FashionView::OfferConversion() {
  FashionPurchase purchase(viewed_);
  int missing = purchase.MissingCards(), gems = purchase.GemsForMissing();
  // The popup calls this after the function has returned, so the purchase and its gem price are
  // captured by value.
  Action<> buy{this, [this, purchase, gems] {
                 if (purchase.BuyWithCardsAndGems()) return ChangeClothes();
                 if (!purchase.IsOwned()) UIUtils::OfferGems(gems);
               }};
  // With a price of 50 cards and 20 missing, the popup gets 20 as missing and 50 - 20 = 30 as the
  // cards at hand.
  Popups::Open<UIFashionCardConvertController>(
      [&](auto& popup) { popup.Init(missing, gems, viewed_.number_card - missing, buy); });
}

void FashionView::ChangeClothes() {
  AudioManager::Instance().PlayAudio(AudioConstant::Confetti);
  Wear();
}

void FashionView::Wear() {
  // Comes first, because Refresh and the listeners of `onChanged` read what is worn now.
  FashionPurchase(viewed_).Wear();
  Refresh();
  onChanged();
  preview->Play("happy", false);
  // "happy" plays once, and its end leads back to "idle". The action belongs to the puppet and
  // holds its own reference to it, so it does not need the view.
  preview->onEnd = {preview.Get(), [puppet = preview] { puppet->Play("idle"); }};
  sparkle->Restart();
}

}  // namespace Fashion
