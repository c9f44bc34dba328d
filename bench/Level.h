#pragma once

#include <string>

// Measures a whole level, played and drawn, and prints it beside what is allowed. False when it is too slow.
bool MeasureLevels();
// Opens each popup for the first time and prints its longest picture; only those whose path holds the text,
// if given.
bool MeasurePopups(const std::string& only = "");
// Shows the game in a window, and prints what that asks of a machine without a GPU.
bool MeasureWindow();
// The same for the map while the server lets every event run.
bool MeasureEvents(const std::string& server);
// Writes the saved game of somebody who has played for a year.
void SaveAYear(const std::string& folder);
// Opens the game in a window and returns when it shows its first picture.
void ShowFirstPicture();
