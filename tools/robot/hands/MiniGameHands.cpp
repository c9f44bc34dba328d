#include "tools/robot/hands/MiniGameHands.h"

#include <filesystem>
#include <map>
#include <sstream>

#include "engine/app/Driver.h"
#include "engine/data/Files.h"
#include "game/minigames/ball_sort/GameManager.h"
#include "game/minigames/card_pairs/GamePlayController.h"
#include "game/minigames/memory_grid/GameController.h"

using BallSort = Quenmara::MiniGame::BallSort::Data::GameManager;

MiniGameHands::Moves MiniGameHands::BallSortSolution(const std::string& sourceFolder) {
  static const auto known = [&] {
    std::map<std::vector<int>, std::string> all;
    for (const auto& file : std::filesystem::recursive_directory_iterator(
             sourceFolder + "/content/minigames/BallSort/LevelData")) {
      if (!file.is_regular_file()) continue;
      Json json = Json::Parse(Files::Read(file.path()).value());
      all[FromJson<Quenmara::MiniGame::BallSort::Data::LevelData>(json).bubbleTypes] =
          json.Find("solution")->AsText();
    }
    return all;
  }();
  Moves moves;
  std::istringstream words(known.at(BallSort::Instance()->board().types()));
  for (std::string move; words >> move;)
    moves.emplace_back(std::stoi(move), std::stoi(move.substr(move.find('>') + 1)));
  return moves;
}

int MiniGameHands::Level() {
  auto* game = MiniGameRun::Instance();
  return game ? game->currentLevelPlay : 0;
}

static bool Tap(const std::string& path) {
  try {
    Driver::Tap(path);
  } catch (const DriverError&) {  // covered, or still moving
    return false;
  }
  return true;
}

static bool TurnTwoCards() {
  const auto& cards = CardGame::GamePlayController::Instance()->listItemCard;
  for (const auto& one : cards)
    for (const auto& other : cards)
      if (one != other && !one->isShow && !other->isShow && one->cardId == other->cardId)
        return Tap(one->node().name) && Tap(other->node().name);
  return false;
}

bool MiniGameHands::MoveBall() {
  const std::vector<int>& types = BallSort::Instance()->board().types();
  if (types != stage_) {
    stage_ = types;
    moves_ = BallSortSolution(".");
  }
  if (moves_.empty()) return false;
  auto tap = [](int tube) { return Tap("tube" + std::to_string(tube) + "/tap"); };
  if (!tap(moves_.front().first) || !tap(moves_.front().second)) return false;
  moves_.erase(moves_.begin());
  return true;
}

bool MiniGameHands::Move() {
  if (BallSort::Instance()) return MoveBall();
  if (CardGame::GamePlayController::Instance()) return TurnTwoCards();
  auto* cookies = MemoryGrid::GameController::Instance();
  if (!cookies || cookies->listItemActive.empty() || cookies->listItemActive.front()->iconCorrect->IsActive())
    return false;
  return Tap(cookies->listItemActive.front()->node().name);
}
