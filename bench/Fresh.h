#pragma once

#include <functional>
#include <vector>

// Opens the game as a new player's, in a process of its own, measures there, and hands back the figures: of
// each the best of so many rounds, since whatever else the machine does can only add time. None when a round
// failed.
std::vector<double> BestOfFreshGames(int rounds, const std::function<std::vector<double>()>& measure,
                                     bool inWindow = false);

// One line of the table; false when the figure is too high, or below 0 for a failure.
bool PrintFigure(const char* work, double allowed, double ours, const char* unit = "ms");
