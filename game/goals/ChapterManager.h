#pragma once

#include <string>

// The chapters' counters. Nothing counts these on purpose: the chapters read the saved progress instead.
class ChapterManager {
 public:
  static void CountGpUpgradeItem(int, int, int) {}
  static void CountBoostUseNormal(const std::string&) {}
  static void CountGemEarn(int) {}
  static void CountGemSpend(int) {}
  static void CountWatchAds(const std::string&) {}
  static void GameLoseEvent() {}
};
