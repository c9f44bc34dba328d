/*
 * Plain message types for two events, kept in separate namespaces so that a common name such as
 * EventEnded can exist elsewhere as a different type. Empty ones signal by their type alone; the
 * others carry the id, score or reward concerned.
 */
#pragma once

// The ocean event and the photo puzzle.

namespace EventOcean {

struct ClaimMissionEvent {};
struct EventEnded {};
struct ExchangeItemChangeEvent {
  int rewardAmount = 0;
  int rewardType = 0;
};
struct FishCardChangeEvent {};
struct IapItemChangeEvent {};
struct MissionDataChangeEvent {
  int missionId = 0;
};
struct PearlChangeEvent {};
struct SeashellChangeEvent {};

}  // namespace EventOcean

namespace EventPhotoPuzzle {

struct CloverChanged {};
struct CloverUsed {
  int pieceId = 0;
};
struct GiftBoxClaimed {
  int score = 0;
};
struct LastStageRewardClaimed {};
struct PhotoAlbumPopupClosed {};
struct PhotoPieceRevealed {
  int id = 0;
};
struct TimeExtended {};
struct TimeExtendedByGem {
  int photoId = 0;
};

}  // namespace EventPhotoPuzzle
