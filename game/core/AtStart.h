#pragma once

// Done when the program is loaded. So whoever can answer what a floor below asks, or wants to hear of what
// happens there, says so in his own source file:
//
//   AT_START(Foreground::hasLesson = [] { return TutorialMapManager::Instance().IsRunning(); });
//   AT_START(CurrencyManager::onGemsEarned.Add(&ChapterManager::CountGemEarn));
#define AT_START(...) AT_START_IN(__LINE__, __VA_ARGS__)
#define AT_START_IN(line, ...) AT_START_AT(line, __VA_ARGS__)
#define AT_START_AT(line, ...) [[maybe_unused]] static const bool doneInLine##line = (__VA_ARGS__, true)
