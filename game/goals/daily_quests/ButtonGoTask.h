#pragma once

enum class TaskGoActionType;

// Leads from a quest of the day to where it is done.
class ButtonGoTask {
 public:
  // Whether the way is open to the player yet; a task behind a shut one is not drawn.
  static bool IsOpen(TaskGoActionType action);
  static void Go(TaskGoActionType action);
};
