#pragma once

// Follows the lessons outside of levels as a person does: taps what is lit up, or anywhere when the lesson
// only tells something.
class Lessons {
 public:
  static bool IsShown();
  // One tap; false when no lesson is shown.
  static bool Follow();
  // Until none is left, and none comes within a moment. Answers how many taps that took.
  static int FollowAll();
  // For a test about something else: all lessons count as done. On the map, before it has greeted the player.
  static void Skip();
};
