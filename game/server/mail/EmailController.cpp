/*
 * Runs the inbox popup. Showing it fetches the mails into listCurrentEmailData and selects the
 * first listed one; later changes are made in that copy and drawn by UpdateUI, which refills the
 * list and decides which bulk buttons show. Claiming or deleting in bulk sends ids and then
 * touches only the mails the reply names. Afterwards EmailManager fetches its own separate list,
 * so that the map's button keeps up.
 */
#include "game/server/mail/EmailController.h"

#include <algorithm>

#include "game/server/mail/APIMail.h"
#include "game/server/mail/EmailItem.h"
#include "game/server/mail/EmailManager.h"
#include "game/server/requests/APIHandler.h"
#include "game/server/requests/ServerGift.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"

COMPONENT(EmailController);

void EmailController::InitEvents() {
  btnClaimAll->AddListener({this, &EmailController::OnClickBtnClaimAll});
  btnDeleteAll->AddListener({this, &EmailController::OnClickBtnDeleteAll});
}

// Everything is hidden before the request goes out, so nothing from an earlier opening shows while
// the answer is awaited.
void EmailController::OnShow() {
  UIPopup::OnShow();
  emailDetail->HideAll();
  btnClaimAll->node().SetActive(false);
  btnDeleteAll->node().SetActive(false);
  Fetch();
}

void EmailController::Fetch() {
  APIHandler::Instance().Send(APIGetListEmail(), {this, &EmailController::OnList},
                              {.onFailed = {this, [this](int64_t, const std::string&) { ShowMissing(true); }},
                               .showIndicator = true});
}

// Swaps the mail's side for a panel that is given Fetch to call again. It serves both a request
// that fails and an answer that reports no success.
void EmailController::ShowMissing(bool isMissing) {
  emailDetail->node().SetActive(!isMissing);
  isMissing ? fetchPanel->Show({this, &EmailController::Fetch}) : fetchPanel->Hide();
}

void EmailController::OnList(const APIGetListEmailResult& reply) {
  ShowMissing(!reply.IsSucessRequest());
  if (!reply.IsSucessRequest()) return;
  listCurrentEmailData = reply.datas;
  SelectFirst();
}

void EmailController::NoEmail() {
  // 0 stands for no selection, the same value selected_ starts with.
  selected_ = 0;
  emailDetail->NoEmail();
  UpdateUI();
}

void EmailController::SelectFirst() {
  auto first = std::ranges::find_if(listCurrentEmailData, &EmailData::IsListed);
  first == listCurrentEmailData.end() ? NoEmail() : OnSelect(first->id);
}

// selected_ has to be set before UpdateUI, because each EmailItem asks IsSelected while the list
// is filled. Init may also send a read request, whose answer comes back through MarkRead.
void EmailController::OnSelect(int mailId) {
  selected_ = mailId;
  auto mail = std::ranges::find(listCurrentEmailData, mailId, &EmailData::id);
  if (mail != listCurrentEmailData.end()) emailDetail->Init(*mail);
  UpdateUI();
}

// Called when the server's answer arrives, by which time the mail may have been deleted from the
// list or marked already; both cases change nothing.
void EmailController::MarkRead(int mailId) {
  auto mail = std::ranges::find(listCurrentEmailData, mailId, &EmailData::id);
  if (mail == listCurrentEmailData.end() || mail->is_read == 1) return;
  mail->is_read = 1;
  UpdateUI();
}

void EmailController::UpdateUI() {
  std::vector<EmailData> shown;
  std::ranges::copy_if(listCurrentEmailData, std::back_inserter(shown), &EmailData::IsListed);
  btnClaimAll->node().SetActive(std::ranges::any_of(shown, &EmailData::IsClaimable));
  // Unlike the claim button, this one needs no suitable mail: with nothing but claimable gifts
  // listed it still shows, and a click then says there is nothing to delete.
  btnDeleteAll->node().SetActive(!shown.empty());
  scrollEmail->Fill("email_item", std::move(shown), &EmailItem::Init);
}

static void Tell(const char* message) {
  MessageBoxData box;
  box.title = "notice";
  box.message = message;
  box.yesText = "OK";
  UIUtils::ShowMsgBox(box);
}

// --- all at once

void EmailController::OnClickBtnClaimAll() {
  std::vector<int> ids;
  // A kind that only a newer version knows waits for it.
  for (const EmailData& mail : listCurrentEmailData)
    if (mail.IsClaimable()) ids.push_back(mail.id);
  APIHandler::Instance().Send(APIEmailClaimAll(ids), {this, &EmailController::OnClaimedAll},
                              {.showIndicator = true});
}

// Amounts are added up only where all else is the same, such as the restaurant whose coins they are.
static void Merge(std::vector<GameRewardItem>& into, const std::vector<GameRewardItem>& rewards) {
  // The key is the reward's JSON with its number zeroed, so 50 and 30 of the same coins for the
  // same restaurant become one entry of 80, while another restaurant's coins get their own.
  auto kindOf = [](GameRewardItem reward) {
    reward.number = 0;
    return ToJson(reward);
  };
  for (const GameRewardItem& reward : rewards) {
    auto same = std::ranges::find(into, kindOf(reward), kindOf);
    same == into.end() ? into.push_back(reward) : void(same->number += reward.number);
  }
}

void EmailController::OnClaimedAll(const APIEmailIdsResult& reply) {
  if (!reply.IsSucessRequest()) return;
  std::vector<GameRewardItem> rewards;
  std::vector<std::string> gifts;
  for (EmailData& mail : listCurrentEmailData) {
    if (!reply.Has(mail.id)) continue;
    mail.is_read = 1;
    // IsClaimed also knows gifts noted on this device, so a mail the server names again is marked
    // read but not paid out twice.
    if (mail.IsClaimed()) continue;
    Merge(rewards, mail.ParseRewards());
    gifts.push_back(ServerGift::OfMail(mail.id));
  }
  if (rewards.empty()) return Tell("Email/not_email_to_claim");
  // One call covers every mail gathered above: the ids of all the gifts, with their rewards
  // already merged.
  ServerGift::Claim(gifts, rewards, {{"change_type", "EMAIL_CLAIM_REWARD_ALL"}, {"location", "Map"}});
  // Selecting the same mail again redraws its buttons as well as the list.
  OnSelect(selected_);
  EmailManager::FetchNewEmailData();
}

// A gift that can still be claimed stays, whatever the server thinks of it.
void EmailController::OnClickBtnDeleteAll() {
  std::vector<int> ids;
  for (const EmailData& mail : listCurrentEmailData)
    if (!mail.IsClaimable()) ids.push_back(mail.id);
  if (ids.empty()) return Tell("Email/not_email_to_delete");
  APIHandler::Instance().Send(APIEmailDeleteAll(ids), {this, &EmailController::OnDeletedAll},
                              {.showIndicator = true});
}

void EmailController::OnDeletedAll(const APIEmailIdsResult& reply) {
  if (!reply.IsSucessRequest()) return;
  auto isGone = [&](const EmailData& mail) { return reply.Has(mail.id); };
  // erase_if returns how many mails went; 0 means the reply named none that are here.
  if (std::erase_if(listCurrentEmailData, isGone) == 0) return Tell("Email/not_email_to_delete");
  // The selected mail may be among the deleted, so the selection starts over.
  SelectFirst();
  EmailManager::FetchNewEmailData();
}
