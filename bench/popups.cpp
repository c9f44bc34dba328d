// Every popup as it opens for the first time, from a quiet map or level, drawn in memory: no picture may take
// longer than a screen of 60 pictures a second allows.

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <vector>

#include "bench/Fresh.h"
#include "bench/Level.h"
#include "engine/app/App.h"
#include "engine/app/Driver.h"
#include "engine/canvas/ScreenFile.h"
#include "engine/canvas/Stage.h"
#include "engine/draw/Renderer.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIPopup.h"
#include "tools/robot/hands/LevelRun.h"
#include "tools/robot/hands/Visit.h"

namespace {

constexpr int kRounds = 4;
constexpr double kAllowed = 16;  // milliseconds
const std::string kFolder = "build/content/screens/";

// Frames as the window's loop runs them.
class Screening {
 public:
  double Frame(const std::function<void()>& first = {}) {
    using Clock = std::chrono::steady_clock;
    auto start = Clock::now();
    if (first) first();
    App::Step(Driver::kFrame);
    Stage::Draw(painter_);
    renderer_.Render(painter_, {0, 0, 0, 1});
    return std::chrono::duration<double, std::milli>(Clock::now() - start).count();
  }

 private:
  Painter painter_;
  SoftRenderer renderer_;
};

std::vector<double> OpenFirstTime(const std::string& path) {
  bool isOfLevel =
      path.find("/GamePlay/") != path.npos || path.ends_with("Lose") || path.ends_with("FinishEndless");
  isOfLevel ? LevelRun::Start(1, 12) : Visit::Map();
  Screening screening;
  for (int i = 0; i < 120; ++i) screening.Frame();
  std::vector<double> frames{screening.Frame([&] { Visit::Popup(path); })};
  if (PopupManager::Instance().IsNoActivePopup() && PopupManager::Instance().poolLoadingIndicator.empty())
    return {};
  while (frames.size() < 60) frames.push_back(screening.Frame());
  return frames;
}

bool IsPopup(const std::string& path) {
  auto isPopup = [&]() -> std::vector<double> {
    const Node* screen = ScreenFile::Find(path);
    return {screen && screen->GetComponent<UIPopup>() ? 1. : 0.};
  };
  return BestOfFreshGames(1, isPopup) == std::vector{1.};
}

}  // namespace

bool MeasurePopups(const std::string& only) {
  std::vector<std::string> paths;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(kFolder + "Prefabs/UI"))
    if (entry.path().extension() == ".xml")
      paths.push_back(std::filesystem::relative(entry.path(), kFolder).replace_extension().string());
  std::sort(paths.begin(), paths.end());
  fmt::print("{:<32}{:>12}{:>12}{:>10}\n", "first opening", "allowed", "ours", "factor");
  bool good = true;
  for (const std::string& path : paths) {
    if (path.find(only) == path.npos || !IsPopup(path)) continue;
    std::vector<double> frames = BestOfFreshGames(kRounds, [&] { return OpenFirstTime(path); });
    double longest = frames.empty() ? -1 : *std::ranges::max_element(frames);
    good = PrintFigure(path.substr(path.rfind('/') + 1).c_str(), kAllowed, longest) && good;
  }
  return good;
}
