/*
 * Declares the row that ChapterController creates for a quest and fills through Init.
 */
#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/data/tables/TableChapter.h"

class ChapterProgress;

// A quest in a chapter's list.
class ChapterItem : public Component {
 public:
  // At most one of the four is shown at a time; the Dis ones only give a hint.
  Ref<Button> btnGo, btnGoDis, btnClaim, btnClaimDis;
  Ref<Node> btnCompleted;
  Ref<Text> txtScore, txtContent, txtAmount;
  Ref<Image> imgProgress, reward;
  Ref<Node> imgStarMark;  // on quests that count only while their chapter is at hand
  Ref<Node> tipTextPos;
  // The row's own copy, which the claim and go handlers read after Init has returned.
  QuestItem currentConfig;

  void OnStart() override;
  void Init(const QuestItem& quest, ChapterProgress* progress);

  FIELDS(ChapterItem, btnGo, btnGoDis, btnClaim, btnCompleted, btnClaimDis, txtScore, txtContent, txtAmount,
         imgProgress, reward, imgStarMark, tipTextPos)

 private:
  void ShowButtons();
  void OnClickBtnGo();
  void OnClickBtnClaim();
  void Tip(const char* term);

  // Set by Init, so Init must run before a claim is tapped.
  Ref<ChapterProgress> chapterProgress_;
};
