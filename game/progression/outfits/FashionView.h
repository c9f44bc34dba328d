#pragma once

#include "engine/canvas/ListView.h"
#include "engine/effects/Particles.h"
#include "engine/effects/Puppet.h"
#include "game/data/DataFashion.h"
#include "game/progression/outfits/FashionItem.h"

namespace Fashion {

inline constexpr Color kLockedTint{0, 0, 0, 1};  // only the outline is seen

// Fills an "OutfitBonus" row, or hides it if there is nothing to say.
void ShowBonus(Text& line, const std::string& text);

// One character's side of the wardrobe: the outfits in a line, and the chosen one on the stage with what it
// does and costs.
class FashionView : public Component {
 public:
  static constexpr int kOfLesson = 1;  // the first outfit that the waiter has not worn yet

  GamePlay::CharType character{};
  Ref<ListView> scrollView;
  Ref<Puppet> preview;
  Ref<Particles> sparkle;
  Ref<Text> txtOutfit, txtUnlock, txtGemPrice, txtCardPrice;
  Ref<Text> txtMoveSpeed, txtLevelCoin, txtWorkTime, txtPatience;
  Ref<Button> btnBuyGem, btnBuyCard, btnUse;
  Ref<Node> worn;  // says so in the place of the buttons

  void OnCreate() override;
  Action<> onChanged;  // what is owned or worn

  // Shows the outfit that was looked at last, at first the worn one.
  void Open();
  void Select(const FashionData& outfit);

  void BuyWithGems();
  void BuyWithCards();
  void Wear();

  bool HasNews() const;  // the cards are enough for something new
  const FashionData& Viewed() const { return viewed_; }
  int WornId() const;

  FIELDS(FashionView, character, scrollView, preview, sparkle, txtOutfit, txtUnlock, txtGemPrice,
         txtCardPrice, txtMoveSpeed, txtLevelCoin, txtWorkTime, txtPatience, btnBuyGem, btnBuyCard, btnUse,
         worn)

 private:
  const std::vector<FashionData>& Outfits() const;
  Node* OnGetItemByIndex(int index);
  void ShowTexts();
  void ShowButtons();
  void Refresh();
  void OfferConversion();
  void ChangeClothes();  // after a purchase

  FashionData viewed_;  // id 0: none yet
};

}  // namespace Fashion
