#pragma once

#include <vector>

#include "engine/canvas/ListView.h"
#include "engine/object/Singleton.h"
#include "game/server/mail/EmailDetailController.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/widgets/FetchPanel.h"

struct APIEmailIdsResult;
struct APIGetListEmailResult;

// The inbox: the list of mails at the left, and the one that is read at the right.
class EmailController : public SingletonOnce<EmailController, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIEmail;

  Ref<EmailDetailController> emailDetail;
  Ref<ListView> scrollEmail;
  Ref<FetchPanel> fetchPanel;
  Ref<Button> btnClaimAll, btnDeleteAll;
  std::vector<EmailData> listCurrentEmailData;  // also those that are not shown

  void InitEvents() override;
  void OnShow() override;

  void OnSelect(int mailId);
  bool IsSelected(int mailId) const { return mailId == selected_; }
  // Something has happened to a mail that the server has confirmed.
  void MarkRead(int mailId);
  void UpdateUI();

  FIELDS(EmailController, emailDetail, scrollEmail, fetchPanel, btnClaimAll, btnDeleteAll)

 private:
  void Fetch();
  void ShowMissing(bool isMissing);
  void OnList(const APIGetListEmailResult& reply);
  void NoEmail();
  void SelectFirst();
  void OnClickBtnClaimAll();
  void OnClaimedAll(const APIEmailIdsResult& reply);
  void OnClickBtnDeleteAll();
  void OnDeletedAll(const APIEmailIdsResult& reply);

  int selected_ = 0;
};
