/*
 * Deals a board of face-down pairs for each level and judges the cards two at a time. A tap
 * reaches ItemCard::OnClickButton, which adds its id to listCardClick and calls CheckCardClick;
 * with two ids there, a delayed handler takes the pair away or turns it back. Until that handler
 * empties the list, further taps and hints are refused, so the list doubles as the lock on the
 * board. The clock, score and panels come from the base class.
 */
#include "game/minigames/card_pairs/GamePlayController.h"

#include <algorithm>

#include "engine/data/Random.h"
#include "engine/object/World.h"
#include "game/core/text/I18nExtension.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(CardGame::GamePlayController);

namespace CardGame {

bool ModelLevel::IsSound() const {
  return IsAmount(num_card, 2, kMostCells) && IsAmount(num_row, 1, kMostCells) && IsAmount(img_size) &&
         IsAmount(time) && IsAmount(score_add, 0);
}

const MiniGameNames& GamePlayController::Names() const {
  static const MiniGameNames names{
      .type = MinigameType::MemoryCard,
      .bestScoreKey = "best_score_card",
      .tutorialKey = "tut_card",
      .secondChance = {"MemoryCardNSC", "WATCH_NSC_MEMORY_CARD_CLICK", "BUY_NSC_MEMORY_CARD"},
      .moreTime = {"MemoryCardNMT", "WATCH_NMT_MEMORY_CARD_CLICK", "BUY_NMT_MEMORY_CARD"},
      .claimEvent = "ClaimMemoryCard",
      .claimDetail = "claim mini game card",
      .cheersWhoGivesUp = false};
  return names;
}

bool GamePlayController::LoadData() {
  if (!GameData::Load("CardGame")) return false;
  // Rules() hands out a reference, so the set that GeneralData builds on the fly needs a home in
  // this object.
  rules_ = GameData::genralData->Rules();
  return true;
}

// --- a level

void GamePlayController::PrepareLevel() {
  ResetCardClick();
  const ModelLevel* level = GameData::GetDataLevel(currentLevelPlay);
  if (!level) return ShowFinishPopup();
  level_ = *level;
  matches_ = 0;
  I18nExtension::SetTextI18n(txtLevel.Get(), "MiniGame/grid_level",
                             {{"LEVEL", std::to_string(currentLevelPlay)}});
  StartTimer(1, static_cast<float>(level_.time));
  SetUpCard();
}

void GamePlayController::SetUpCard() {
  FitScreen();
  for (const auto& card : listItemCard) World::Destroy(&card->node());
  listItemCard.clear();
  listCardId.clear();
  // Each id goes in twice: num_card 12 gives 1, 1, 2, 2 and so on up to 6, 6.
  for (int id = 1; id <= level_.num_card / 2; ++id) listCardId.insert(listCardId.end(), 2, id);
  float delay = 0;
  while (!listCardId.empty()) {
    // Drawing a random entry and erasing it afterwards deals each entry once. The cards pop in
    // 0.012 seconds apart.
    auto drawn = listCardId.begin() + Random::Range(0, static_cast<int>(listCardId.size()));
    ItemCard* card = World::Instantiate(itemCard.Get(), &myGrid->node());
    card->node().name = "card" + std::to_string(listItemCard.size());
    card->node().SetActive(true);
    card->SetCard(*drawn, delay += 0.012f);
    listItemCard.push_back(card);
    listCardId.erase(drawn);
  }
}

bool GamePlayController::IsAnyFaceDown() const {
  return std::ranges::any_of(listItemCard, [](const auto& card) { return !card->isShow; });
}

// --- a try

void GamePlayController::CheckCardClick() {
  if (!CheckMaxCardClick()) return;
  if (!CheckCardClickCorrect()) return void(LaterAnyway(1, {this, &GamePlayController::HandleClickFalse}));
  AudioManager::Instance().PlayRising(AudioConstant::MiniGameFound, ++matches_);
  // Taken cards keep isShow, so no card face down means the board is done. The clock stops at
  // once, before the 0.6 seconds of delay, so it cannot run out on a finished level.
  if (!IsAnyFaceDown()) {
    timer->Stop();
    CountLevel(level_.score_add);
  }
  LaterAnyway(0.6f, {this, &GamePlayController::HandleClickCorrect});
}

void GamePlayController::HandleClickCorrect() {
  // Read first, because the reset below empties the list and frees the board for the next try.
  int matched = listCardClick.front();
  ResetCardClick();
  if (!IsAnyFaceDown()) return StartLevel();
  for (const auto& card : listItemCard)
    if (card->cardId == matched) card->HideCard();
}

void GamePlayController::HandleClickFalse() {
  // An id also fits a twin that is still face down, but HideCardId ignores that one.
  for (const auto& card : listItemCard)
    if (std::ranges::count(listCardClick, card->cardId) > 0) card->HideCardId();
  ResetCardClick();
}

// --- more time, and boosters

int GamePlayController::MoreSeconds() const {
  // Whole-number division: 25 percent of 15 seconds is 375 / 100 = 3. A very short level still
  // gets 1.
  return std::max(1, GameData::genralData->time_add_nmt * level_.time / 100);
}

void GamePlayController::OnMoreTime() {
  int added = MoreSeconds();
  // The first argument is the share of the level's full time: 3 of 15 seconds is 0.2.
  StartTimer(static_cast<float>(added) / static_cast<float>(level_.time), static_cast<float>(added));
}

std::vector<ItemCard*> GamePlayController::CardsForHint() const {
  std::vector<ItemCard*> found;
  // Cards that are turning back cannot be turned yet.
  for (const auto& card : listItemCard)
    if (!card->isShow && !card->isActive) found.push_back(card.Get());
  if (found.empty()) return found;
  // With one card open the hint wants only its twin; otherwise it picks a random id and needs both
  // cards.
  bool completesPair = !listCardClick.empty();
  int wanted = completesPair
                   ? listCardClick.front()
                   : found[static_cast<size_t>(Random::Range(0, static_cast<int>(found.size())))]->cardId;
  std::erase_if(found, [=](const ItemCard* card) { return card->cardId != wanted; });
  // A card still turning back is missing from found, so an incomplete set yields no hint at all.
  return found.size() == (completesPair ? 1 : 2) ? found : std::vector<ItemCard*>();
}

bool GamePlayController::UseBooster(BoostType type, Button&) {
  if (type != BoostType::MiniGameHint || CheckMaxCardClick()) return false;
  std::vector<ItemCard*> cards = CardsForHint();
  for (ItemCard* card : cards) card->OnClickButton();
  return !cards.empty();
}

}  // namespace CardGame
