#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "game/data/GameRewardItem.h"
#include "game/ui/rewards/Rewards.h"

enum class PurchaseFailure;

// A thing to buy for money, and all that it gives. It is saved until the store has answered, which may be in
// another run of the game.
struct PurchaseData {
  std::string productId;  // in the store; table_iap lists them
  float price = 0;        // in US dollars, for the analytics
  std::string code;       // what kind of offer; see PURCHASED
  std::string name;       // which one, for the analytics
  std::vector<GameRewardItem> rewards;
  Json analytic;          // goes with the rewards: Json::Map{{"change_type", "BUY_PACK"}}
  int id = 0;             // which of several, for the offer's own notes
  int sale = -1;          // the "three for two" sale that ran at the tap, if any
  std::string game = {};  // the saved game that it is for: when that was begun
  int account = 0;  // and its player, as games of several may have the same beginning; 0: no account yet
  FIELDS(PurchaseData, productId, price, code, name, rewards, analytic, id, sale, game, account)
};

// What the screen does that asked, as long as it is there. Nothing that was paid for hangs on it.
struct PurchaseThen {
  Action<> onSucess = {};  // the rewards are the player's by then; their box opens after it
  Action<PurchaseFailure> onFail = {};
  RewardLook look = {.restId = -1};
  bool needInternet = true;  // without it the player is told, and the store is not asked
};

// Sells something for money. Whatever happens between the tap and the reward, what was paid for arrives once:
// after a kill or a late answer it does so in the next run, and the map shows it.
//
//   Purchase({.productId = pack.product_id, .price = pack.price, .code = "SPECIAL_OFFER",
//             .name = "SPECIAL_OFFER", .rewards = pack.reward},
//            {.look = {.onClaim = {this, &UISpecialOffer::OnClickBtnClose}}});
//
// The gold loyalty cards of the product come by themselves: in the box, or alone if there are no rewards.
// Answers whether the store was asked.
bool Purchase(PurchaseData product, PurchaseThen then = {});

// What an offer notes in the saved game when something of its code was bought, in the same frame as the
// rewards are granted. Stands once in the offer's source file:
//
//   PURCHASED("SPECIAL_OFFER", [](const PurchaseData&) { SpecialOfferManager::OnBuy(); });
#define PURCHASED(code, ...) PURCHASED_IN(code, __LINE__, __VA_ARGS__)
#define PURCHASED_IN(code, line, ...) PURCHASED_AT(code, line, __VA_ARGS__)
#define PURCHASED_AT(code, line, ...) \
  [[maybe_unused]] static const bool isNotedInLine##line = NotePurchase(code, __VA_ARGS__)
bool NotePurchase(const char* code, void (*note)(const PurchaseData&));

// A pass is of use only while its event runs. One that comes too late is for the next run.
struct LatePass {
  const char* untold;        // saved until it was said, as the game may end before
  const char *title, *text;  // terms; the text says that it waits
  bool (*isWaiting)();       // no run that is on has taken it
  bool (*isKnown)();         // the server has said whether one is on
};

// What follows when something bought has become the player's.
class PurchaseArrival {
 public:
  // Lets the offer note it in the saved game; see PURCHASED.
  static void Note(const PurchaseData& product);
  // For the map, once it is there.
  static void Keep(const std::vector<GameRewardItem>& rewards);
  // At once if somebody waits for it; else the map shows it when its turn comes, and no level is disturbed.
  static void Show(const std::vector<GameRewardItem>& rewards, RewardLook look, bool isAwaited);
  // Nothing is seen of a pass that waits, so the player is told of it. Called when one has come, and at each
  // start.
  static void TellIfLate(const LatePass& pass);
};
