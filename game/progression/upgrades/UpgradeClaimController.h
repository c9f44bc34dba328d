#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/effects/Particles.h"
#include "engine/effects/Puppet.h"
#include "engine/object/Singleton.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

class Atlas;
struct UpgradeData;

// Hands out what has been delivered: a car drives up, and a box opens for each new level.
class UpgradeClaimController : public SingletonOnce<UpgradeClaimController, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIUpgradeClaim;

  Ref<Text> txtName;
  Ref<Image> imgItem, imgCar;
  Ref<Button> btnClaim;
  Vec3 carStartPos, carEndPos;
  Ref<Puppet> boxObject;
  Ref<Node> panelObject;
  Ref<Particles> flare;

  std::vector<const UpgradeData*> datas;  // still to be opened, from the end
  const UpgradeData* currentData = nullptr;
  int mapId = 1;
  std::shared_ptr<const Atlas> upgradeAtlas;
  std::string prefixMulti;
  Action<> onFinish;
  bool isShowClaim = false;  // the car is there

  // What has been delivered to the restaurant where the player is.
  static bool IsDue();
  // Hands it out, and goes on once the player has taken it. False if there is none.
  static bool HandOver(Action<> then = {});

  void InitEvents() override { btnClaim->AddListener({this, &UpgradeClaimController::OnClickBtnClaim}); }
  void Init(std::vector<const UpgradeData*> rows, Action<> finish, int restId,
            std::shared_ptr<const Atlas> atlas, const std::string& prefix);
  void OnClickBtnClaim();
  void OnClickBtnClose() override;
  // Only its button leads on: what a tap beside it would skip is the nicest part.
  void OnClickBtnOutSide() override {}

  FIELDS(UpgradeClaimController, txtName, imgItem, imgCar, btnClaim, carStartPos, carEndPos, boxObject,
         panelObject, flare)

 private:
  void InitData();
  void TellAll() const;
  void SetImgItem();
  void ShowAnimCollect();
  void OpenBox(float until, const std::vector<float>& sizes);
  void Continue();
};
