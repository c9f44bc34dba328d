// Every popup as it opens for the first time, from a quiet map or level, drawn in memory: no picture may take
// longer than a screen of 60 pictures a second allows.

#include "game/ui/Popups.h"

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
#include "engine/object/Scenes.h"
#include "game/core/UIUtils.h"
#include "game/core/start/GameSceneManager.h"
#include "game/data/BoostType.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/DataTutorial.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableTutorialMap.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/MapController.h"
#include "game/map/UIMap.h"
#include "game/monetisation/shop/BuyBoostController.h"
#include "game/ui/MessageBoxData.h"
#include "game/ui/PopupManager.h"
#include "game/ui/UIConstants.h"
#include "game/ui/UIPopup.h"
#include "tests/play/LevelRun.h"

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

// As the game's own buttons open it.
void Open(const std::string& path) {
  if (path == UIConstants::UIUpgrade) return UIUtils::OpenUpgrade(GamePlay::GamePlayManager::currentRes);
  if (path == UIConstants::UILevelGoal) return UIMap::Instance()->OpenLevelGoal(5, {});
  if (path == UIConstants::UIBuyBoost)
    return Popups::Open<BuyBoostController>([](auto& popup) { popup.Init(BoostType::Cupcake); });
  if (path == UIConstants::UIMsgBox) {
    MessageBoxData box;
    box.title = "notice";
    box.message = "txt_finish_all_level";
    box.yesText = "OK";
    return UIUtils::ShowMsgBox(box);
  }
  PopupManager::Instance().OpenPopup(path);
}

std::vector<double> OpenFirstTime(const std::string& path) {
  path.find("/GamePlay/") == path.npos ? GoToMap() : LevelRun::Start(1, 12);
  Screening screening;
  for (int i = 0; i < 120; ++i) screening.Frame();
  std::vector<double> frames{screening.Frame([&] { Open(path); })};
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
