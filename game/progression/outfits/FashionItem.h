/*
 * Declares one outfit in the wardrobe's line, with its own copy of the outfit's data. The button
 * is connected in OnCreate, apart from Init, so filling the entry again adds no second listener.
 */
#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/data/tables/TableFashion.h"

namespace Fashion {

class FashionView;

// An outfit in the wardrobe's line.
class FashionItem : public Component {
 public:
  Ref<Text> txtName;
  Ref<Image> imgAvatar;
  Ref<Node> imgSelected, imgWorn, imgLock, redDot;
  Ref<Button> btnItem;
  FashionData outfit;

  void OnCreate() override { btnItem->AddListener({this, &FashionItem::OnClickItem}); }
  void Init(const FashionData& shown, FashionView* wardrobe);
  void OnClickItem();

  FIELDS(FashionItem, txtName, imgAvatar, imgSelected, imgWorn, imgLock, redDot, btnItem)

 private:
  // Empty until Init has run, and a tap does nothing until then.
  Ref<FashionView> view_;
};

}  // namespace Fashion
