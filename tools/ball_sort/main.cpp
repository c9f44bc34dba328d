// Writes the stages of ball sort: tools/ball_sort/run
// Each can be sorted, takes one move more than another only if it comes later, and is picked from many boards
// of its length: first the kindest to people who don't look ahead, at the end the trickiest.

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>

#include "tools/ball_sort/Solver.h"

namespace {

// Colours and empty tubes of a board.
struct Shape {
  int colours, empty;
  int Tubes() const { return colours + empty; }
};
struct Difficulty {
  const char* folder;
  int fewest, most;  // moves of its first and its last stage
  std::vector<Shape> shapes;
};
struct Board {
  Shape shape;
  std::vector<int> balls;  // from the first tube's bottom up
  std::vector<Move> solution;
  int stuck;
};

constexpr int kStages = 20;
constexpr int kChoice = 12;  // boards of one length and shape from which one is picked
const std::vector<Difficulty> kDifficulties = {
    {"basic", 6, 13, {{3, 2}, {4, 2}}},           {"advanced", 14, 18, {{5, 2}, {4, 1}, {5, 2}}},
    {"master", 19, 23, {{6, 2}, {5, 1}, {6, 2}}}, {"expert", 24, 29, {{7, 2}, {8, 2}, {6, 1}}},
    {"genius", 30, 37, {{8, 2}, {9, 2}}},
};

// Boards are sought until each length that is asked for has its choice.
class Boards {
 public:
  // The board at a place between the kindest (0) and the trickiest (1); none where the shape has none so
  // long.
  std::optional<Board> Take(Shape shape, int moves, double trickiness) {
    auto& found = found_[{shape.colours, shape.empty}];
    for (int tries = 0; found[moves].size() < kChoice && tries < 4000; ++tries) Seek(shape);
    auto& choice = found[moves];
    if (choice.size() < kChoice) return {};
    std::stable_sort(choice.begin(), choice.end(),
                     [](const Board& a, const Board& b) { return a.stuck < b.stuck; });
    auto picked = choice.begin() + static_cast<int>(trickiness * static_cast<double>(choice.size() - 1));
    Board board = *picked;
    choice.erase(picked);
    return board;
  }

 private:
  void Seek(Shape shape) {
    std::vector<int> balls;
    for (int i = 0; i < 4 * shape.colours; ++i) balls.push_back(i / 4 + 1);
    for (size_t i = balls.size() - 1; i > 0; --i) std::swap(balls[i], balls[random_() % (i + 1)]);
    Position start;
    for (size_t i = 0; i < balls.size(); ++i)
      start.tubes[i / 4] |= static_cast<uint16_t>(balls[i] << 4 * (i % 4));
    for (int tube = 0; tube < shape.colours; ++tube)
      if (start.tubes[tube] % 0x1111 == 0) return;  // a tube that is sorted already
    auto solution = Solve(start, shape.Tubes(), 300'000);
    if (!solution) return;
    int length = static_cast<int>(solution->size());
    auto& same = found_[{shape.colours, shape.empty}][length];
    if (same.size() < 4 * kChoice)
      same.push_back({shape, balls, *solution, ShareOfStuck(start, shape.Tubes(), random_)});
  }

  std::map<std::pair<int, int>, std::map<int, std::vector<Board>>> found_;
  std::mt19937 random_{25};
};

// Colours are drawn anew for each stage, so that not every easy one shows the same few.
std::vector<int> Coloured(std::vector<int> balls, int stage, int colours) {
  constexpr int kColours = 9;
  for (int& ball : balls) ball = colours == kColours ? ball : (ball - 1 + stage * 4) % kColours + 1;
  return balls;
}

std::string Text(const Board& board, int stage) {
  std::string solution;
  for (Move move : board.solution)
    solution += fmt::format("{}{}>{}", solution.empty() ? "" : " ", move.from, move.to);
  return fmt::format("{{\n  \"numStack\": {},\n  \"bubbleTypes\": [{}],\n  \"solution\": \"{}\"\n}}\n",
                     board.shape.Tubes(), fmt::join(Coloured(board.balls, stage, board.shape.colours), ", "),
                     solution);
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 2) {
    fmt::print(stderr, "usage: ball_sort_stages FOLDER\n");
    return 2;
  }
  Boards boards;
  int number = 0, all = static_cast<int>(kDifficulties.size()) * kStages;
  for (const Difficulty& difficulty : kDifficulties) {
    std::filesystem::path folder = std::filesystem::path(arguments[1]) / difficulty.folder;
    std::filesystem::create_directories(folder);
    for (int stage = 1; stage <= kStages; ++stage, ++number) {
      int moves = difficulty.fewest + (difficulty.most - difficulty.fewest) * (stage - 1) / (kStages - 1);
      std::optional<Board> board;
      for (size_t i = 0; i < difficulty.shapes.size() && !board; ++i)
        board = boards.Take(difficulty.shapes[(stage + i) % difficulty.shapes.size()], moves,
                            double(number) / all);
      if (!board) {
        fmt::print(stderr, "no board of {} moves for {}\n", moves, difficulty.folder);
        return 1;
      }
      std::ofstream(folder / fmt::format("level_{}.json", stage)) << Text(*board, number);
      fmt::print("{} {}: {} moves, {} tubes, {} of 100 get stuck\n", difficulty.folder, stage, moves,
                 board->shape.Tubes(), board->stuck);
    }
  }
}
