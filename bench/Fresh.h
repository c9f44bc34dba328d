#pragma once

#include <functional>

// Opens the game as a new player's, in a process of its own, measures there, and hands back the figure; the best of so
// many rounds, since whatever else the machine does can only add time. Below 0 when one failed.
double BestOfFreshGames(int rounds, const std::function<double()>& measure);

// One line of the table; false when the figure is too high.
bool PrintFigure(const char* work, double allowed, double ours);
