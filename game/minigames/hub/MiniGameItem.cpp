/*
 * Runs one entry of the mini-game hub: a tap plays the game, fetches its package or says why
 * neither can be done. SetData fills the entry; OnClickBtnPlay then chooses between Play and
 * Download. The download reports back through events, which IsMine sorts by file key, and these
 * keep isDownloading and the progress bar up to date.
 */
#include "game/minigames/hub/MiniGameItem.h"

#include <utility>

#include "game/core/EventManager.h"
#include "game/core/events/ServerEvents.h"
#include "game/data/GameUtils.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/minigames/hub/MiniGameController.h"
#include "game/minigames/hub/TicketMiniGameManager.h"
#include "game/minigames/hub/UIBuyTicketMiniGame.h"
#include "game/minigames/hub/UIMiniGame.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/popups/Shade.h"
#include "game/ui/resources/CommonResources.h"

COMPONENT(MiniGameItem);

static void Tell(const char* title, const char* message) {
  MessageBoxData box;
  box.title = title;
  box.message = message;
  box.yesText = "OK";
  UIUtils::ShowMsgBox(box);
}

void MiniGameItem::OnStart() {
  btnPlay->AddListener({this, &MiniGameItem::OnClickBtnPlay});
  EventManager::Subscribe(this, &MiniGameItem::OnProgress);
  EventManager::Subscribe(this, &MiniGameItem::OnFinish);
  EventManager::Subscribe(this, &MiniGameItem::OnError);
}

void MiniGameItem::SetData(const MiniGameModel& game) {
  model = game;
  node().name = game.game_name;
  std::string id = std::to_string(game.game_id);
  txtTitle->SetTerm("MiniGame/name_" + id);
  imgIcon->SetSprite(CommonResources::GetSpriteCommonAtlas("game_" + id));
  bool isAnnounced = game.is_coming_soon == 1;
  comingSoon->SetActive(isAnnounced);
  // An announced game has the coming-soon mark instead of the download, even if its package is
  // missing.
  ShowDownload(!isAnnounced && !MiniGameController::Instance().CheckFileDownloaded(game), 0);
}

void MiniGameItem::OnClickBtnPlay() {
  MiniGameController& games = MiniGameController::Instance();
  if (games.IsPlaying()) return;
  if (model.is_coming_soon == 1) {
    GameAnalytics::TrackEvent("ClickMiniGameComingSoon");
    return Tell("MiniGame/title_coming_soon", "MiniGame/content_coming_soon");
  }
  if (games.CheckFileDownloaded(model)) return Play();
  // isDownloading follows the events that reached this entry; the controller's list also knows a
  // fetch begun before any of them came here.
  if (isDownloading || games.CheckFileIsDownloading(model.bundle_download)) {
    GameAnalytics::TrackEvent("ClickMiniGameDownloading");
    return Tell("MiniGame/title_wait_download", "MiniGame/content_wait_download");
  }
  if (!GameUtils::HasInternet()) {
    GameAnalytics::TrackEvent("ClickMiniGameNoInternet");
    return UIUtils::NoInternetConnection();
  }
  Download();
}

void MiniGameItem::Play() {
  if (!TicketMiniGameManager::CanPlay()) {
    GameAnalytics::TrackEvent("ClickMiniGameBuyTicket");
    return Popups::Open<UIBuyTicketMiniGame>();
  }
  MiniGameController::Instance().InitGame(model.game_id, model);
  // Only a game that runs costs a ticket.
  if (!MiniGameController::Instance().IsPlaying()) {
    // InitGame has marked the package as not downloaded and sees to a new copy, so the entry goes
    // back to its download look, at 0, while that comes.
    ShowDownload(true, 0);
    return Tell("MiniGame/title_damaged", "MiniGame/content_damaged");
  }
  TicketMiniGameManager::Minus();
  ChapterManager::CountMinigamePlay(model.game_id);
  AchievementManager::CountMinigamePlay();
  if (auto* hub = UIMiniGame::Instance()) {
    hub->node().SetActive(false);
    hub->Release();
  }
  Shade::Drop();
}

// --- the download

void MiniGameItem::Download() {
  GameAnalytics::TrackEvent("ClickMiniGameToDownload");
  // Both are set before Fetch, in case its events come at once. isAwaited_ marks a download that
  // the player asked for with a tap.
  isDownloading = isAwaited_ = true;
  MiniGameController::Fetch({model.bundle_download});
}

void MiniGameItem::ShowDownload(bool isShown, float progress) {
  groupDownload->SetActive(isShown);
  imgProgress->SetFill(progress);
}

void MiniGameItem::OnProgress(const FileDownloadingEvent& event) {
  if (!IsMine(event.fileKey)) return;
  // Set here too, because the download may have been started elsewhere, such as by
  // CheckHasFileToDownload.
  isDownloading = true;
  ShowDownload(true, event.progress);
}
void MiniGameItem::OnFinish(const FileDownloadFinishEvent& event) {
  if (!IsMine(event.fileKey)) return;
  isDownloading = isAwaited_ = false;
  ShowDownload(false, 1);
}
void MiniGameItem::OnError(const FileDownloadErrorEvent& event) {
  if (!IsMine(event.fileKey)) return;
  // Cleared so that a later tap can start the download again.
  isDownloading = false;
  ShowDownload(true, 0);
  // A download that was tapped for reports its failure, and just once, as the exchange clears the
  // mark; one begun in the background merely sets the bar back.
  if (std::exchange(isAwaited_, false)) UIUtils::NoInternetConnection();
}
