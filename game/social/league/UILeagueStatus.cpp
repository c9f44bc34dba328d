/*
 * Plays the scene that tells a team its league after an event. Init derives the new league and the
 * texts from the team's result, then starts one sequence that brings in title, text, emblem and
 * name, and at its end lets the player close the scene. Closing hands over to the quest popup for
 * a reward if the player was among the team's best three. The league and the effect flag are set
 * before the sequence starts, because the emblem and the later callback read them.
 */
#include "game/social/league/UILeagueStatus.h"

#include <algorithm>

#include "engine/object/World.h"
#include "game/core/text/I18nExtension.h"
#include "game/social/league/LeagueRules.h"
#include "game/social/quest/UITeamQuest.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/resources/CommonResources.h"

namespace Social {

COMPONENT(UILeagueStatus);

void UILeagueStatus::OnCreate() { btnClose->AddListener({this, &UILeagueStatus::OnClickBtnClose}); }

// ShowEffect and the release of the close button are steps of this sequence, so they must not come
// once the scene is hidden.
void UILeagueStatus::OnDisable() { animation_.Kill(); }

void UILeagueStatus::Init(const LeagueData& leagueData, int event) {
  node().SetActive(true);
  eventId_ = event;
  // A board without a team score falls back on a default MyTeamScore, so the scene still has
  // something to show.
  SetUI(leagueData.team_score.value_or(MyTeamScore()));
  std::string league = std::to_string(currentLeague_);
  I18nExtension::SetTextI18n(txtLeagueName.Get(), "Social/league_full_name_" + league);
  imgLeague->SetSprite(CommonResources::GetTeamEmblemAtlasSprite("league_full_" + league));
  ShowLeagueAnim();
}

void UILeagueStatus::SetUI(const MyTeamScore& teamScore) {
  bool isUp = teamScore.result == "UP", isDown = teamScore.result == "DOWN";
  // The clamp keeps a result at either end of the scale within the leagues that have a name and an
  // emblem.
  currentLeague_ =
      std::clamp(LeagueRules::GetLeagueIdByRankingStatus(teamScore), static_cast<int>(TeamLeagueType::WOODEN),
                 static_cast<int>(TeamLeagueType::DIAMOND));
  // Staying counts as good news: it gets the effect, the rising sound and the title of a rise, and
  // differs only in its content text.
  showEffect_ = !isDown;
  I18nExtension::SetTextI18n(txtTitle.Get(),
                             isDown ? "Social/txt_league_down_title" : "Social/txt_league_up_title");
  I18nExtension::SetTextI18n(txtContent.Get(), isUp     ? "Social/rank_up_content"
                                               : isDown ? "Social/rank_down_content"
                                                        : "Social/rank_no_change");
}

// Everything is first put back to its starting state, so that the scene can be played again. With
// idleDuration at 0.3, ShowEffect comes after 0.3 + 4 * 0.2 = 1.1 seconds, and the close button
// works after 2.3.
void UILeagueStatus::ShowLeagueAnim() {
  constexpr float kTitleStart = 120;
  txtTitle->node().SetLocalPosition({0, kTitleStart, 0});
  txtContent->node().SetLocalPosition({});
  for (const Ref<Text>& text : {txtLeagueName, tapToContinue}) text->node().SetScale(0);
  imgLeague->SetAlpha(0);
  imgLeague->node().SetScale(scaleLeagueIconFactor);
  btnClose->SetInteractable(false);
  effect->SetActive(false);

  animation_.Kill();
  animation_ = Sequence(this)
                   .Wait(idleDuration)
                   .Append(Tween::LocalMove(&txtTitle->node(), {0, titleOffetY, 0}, 0.2f))
                   .Append(Tween::LocalMove(&txtContent->node(), {0, contentOffetY, 0}, 0.2f))
                   .Append(Tween::Fade(imgLeague.Get(), 0.2f, 0.2f))
                   .Append(Tween::Fade(imgLeague.Get(), 1, 0.2f))
                   .Join(Tween::Scale(&imgLeague->node(), 1, 0.2f))
                   .Call({this, &UILeagueStatus::ShowEffect})
                   .Append(Tween::Scale(&txtLeagueName->node(), 1.05f, 0.2f))
                   .Append(Tween::Scale(&txtLeagueName->node(), 0.98f, 0.15f))
                   .Append(Tween::Scale(&txtLeagueName->node(), 1, 0.1f))
                   .Wait(idleDuration)
                   .Append(Tween::Scale(&tapToContinue->node(), 1.05f, 0.2f))
                   .Append(Tween::Scale(&tapToContinue->node(), 0.98f, 0.15f))
                   .Append(Tween::Scale(&tapToContinue->node(), 1, 0.1f))
                   .Call({this, [this] { btnClose->SetInteractable(true); }})
                   .AsTween()
                   .UseRealTime();
}

void UILeagueStatus::ShowEffect() {
  AudioManager::Instance().PlayAudio(showEffect_ ? "rank_up" : "Game_Lose");
  effect->SetActive(showEffect_);
  // A second picture goes out like a wave.
  Image* wave = World::Instantiate(imgLeague.Get(), imgLeague->node().parent());
  Tween::Scale(&wave->node(), scaleLeagueIconFactor, 0.5f).UseRealTime();
  // The wave runs apart from animation_, so killing that does not stop it; it removes itself when
  // it has faded.
  Tween::Fade(wave, 0, 0.5f).UseRealTime().OnComplete({wave, [wave] { World::Destroy(&wave->node()); }});
}

void UILeagueStatus::OnClickBtnClose() {
  node().SetActive(false);
  if (UITeamQuest* popup = UITeamQuest::Instance(); popup && LeagueRules::HasUserGetTop3(eventId_))
    popup->ShowRewardMe(eventId_);
}

}  // namespace Social
