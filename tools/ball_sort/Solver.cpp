/*
 * Finds the shortest way to sort a board and estimates how often careless players fail at it.
 * Solve searches boards in order of the least total moves they allow, treating boards that differ
 * only in the order of tubes as one. Trace then turns the boards on the way back into moves
 * between the real tubes. Both, like the simulated players, go through Moves and Play.
 */
#include "tools/ball_sort/Solver.h"

#include <algorithm>
#include <unordered_map>

static constexpr int kRoom = 4;

static int BallAt(uint16_t tube, int place) { return tube >> (4 * place) & 15; }
// Counts up to the first empty place, so balls must lie without gaps.
static int Height(uint16_t tube) {
  int height = 0;
  while (height < kRoom && BallAt(tube, height)) ++height;
  return height;
}
// An empty tube is answered apart, since its top place would be -1 and the shift negative.
static int Top(uint16_t tube) { return tube ? BallAt(tube, Height(tube) - 1) : 0; }
// How many balls lie right from the bottom up: all of the colour of the lowest one.
static int Settled(uint16_t tube) {
  int count = 0;
  while (count < kRoom && BallAt(tube, count) && BallAt(tube, count) == BallAt(tube, 0)) ++count;
  return count;
}
static bool IsOneColour(uint16_t tube) { return tube && Settled(tube) == Height(tube); }

// Descending order puts empty tubes last, so the unused ones stay behind those in play and Moves
// still sees every ball in its first tubes.
Position Position::Sorted() const {
  Position sorted = *this;
  std::sort(sorted.tubes.begin(), sorted.tubes.end(), std::greater<>());
  return sorted;
}

// Checks nothing: from must hold a ball and to must have room. With from 0x0021 and to 0x0002,
// last is 4, so to becomes 0x0022 and from 0x0001.
void Play(Position& position, Move move) {
  uint16_t &from = position.tubes[move.from], &to = position.tubes[move.to];
  int last = 4 * (Height(from) - 1);
  to |= static_cast<uint16_t>((from >> last & 15) << 4 * Height(to));
  from &= static_cast<uint16_t>((1 << last) - 1);
}

bool IsSolved(const Position& position) {
  return std::all_of(position.tubes.begin(), position.tubes.end(),
                     [](uint16_t tube) { return !tube || Settled(tube) == kRoom; });
}

std::vector<Move> Moves(const Position& position, int tubes) {
  std::vector<Move> moves;
  for (int from = 0; from < tubes; ++from) {
    uint16_t source = position.tubes[from];
    if (!source || Settled(source) == kRoom) continue;
    bool hasEmpty = IsOneColour(source);  // it would only change places with an empty tube
    for (int to = 0; to < tubes; ++to) {
      uint16_t target = position.tubes[to];
      if (to == from || Height(target) == kRoom) continue;
      // On a ball only the same colour may go; an empty tube is taken once per source, and not at
      // all if the source has one colour.
      if (target ? Top(target) != Top(source) : hasEmpty) continue;
      hasEmpty |= !target;
      moves.push_back({from, to});
    }
  }
  return moves;
}

// Each colour ends in one tube, where at best the longest row of it that lies at a bottom stays. All other
// balls move at least once.
static int AtLeast(const Position& position) {
  // Index 0 gathers the empty places and is left out of the sum. For tubes 0x2211 and 0x1122 each
  // colour has four balls, two of them settled, so at least 4 moves are needed.
  std::array<int, 16> settled{}, balls{};
  for (uint16_t tube : position.tubes) {
    for (int place = 0; place < kRoom; ++place) ++balls[BallAt(tube, place)];
    settled[BallAt(tube, 0)] = std::max(settled[BallAt(tube, 0)], Settled(tube));
  }
  int moves = 0;
  for (size_t colour = 1; colour < balls.size(); ++colour) moves += balls[colour] - settled[colour];
  return moves;
}

namespace {

struct Hash {
  size_t operator()(const Position& position) const {
    uint64_t hash = 0;
    for (uint16_t tube : position.tubes) hash = (hash ^ tube) * 0x9e3779b97f4a7c15, hash ^= hash >> 29;
    return hash;
  }
};
// The pointer leads to a key in the map of known boards, whose address stays the same when the map
// grows; it is null for the start.
struct Reached {
  int moves;
  const Position* before;
};

}  // namespace

// Finds the moves between boards that are known but for the order of their tubes.
static std::vector<Move> Trace(const Position& start, int tubes, std::vector<Position> road) {
  std::vector<Move> moves;
  Position now = start;
  for (const Position& next : road)
    for (Move move : Moves(now, tubes)) {
      Position tried = now;
      Play(tried, move);
      // Boards on the road are sorted while now keeps the real order of tubes, so the two are
      // compared only after sorting.
      if (tried.Sorted() != next) continue;
      now = tried;
      moves.push_back(move);
      break;
    }
  return moves;
}

std::optional<std::vector<Move>> Solve(const Position& start, int tubes, size_t most) {
  std::unordered_map<Position, Reached, Hash> known;
  std::vector<std::vector<const Position*>> open(
      200);  // by the fewest moves of a whole solution through them
  auto reach = [&](const Position& position, int moves, const Position* before) {
    auto [found, isNew] = known.try_emplace(position, Reached{moves, before});
    if (!isNew && found->second.moves <= moves) return;
    found->second = {moves, before};
    // One move lowers AtLeast by at most one, so a board never lands in a list before the current
    // one.
    open[moves + AtLeast(position)].push_back(&found->first);
  };
  reach(start.Sorted(), 0, nullptr);
  for (size_t total = 0; total < open.size(); ++total)
    while (!open[total].empty()) {
      const Position* position = open[total].back();
      open[total].pop_back();
      int moves = known.at(*position).moves;
      if (moves + AtLeast(*position) != static_cast<int>(total)) continue;  // reached in fewer since
      // Tested when a board is taken out, not when it is reached: only then is it certain that no
      // shorter solution remains.
      if (IsSolved(*position)) {
        std::vector<Position> road;
        // Stops at the start without adding it, so a board that is already solved yields an empty
        // list of moves rather than none.
        for (; known.at(*position).before; position = known.at(*position).before) road.push_back(*position);
        std::reverse(road.begin(), road.end());
        return Trace(start, tubes, road);
      }
      if (known.size() > most) return {};
      for (Move move : Moves(*position, tubes)) {
        Position next = *position;
        Play(next, move);
        reach(next.Sorted(), moves + 1, position);
      }
    }
  return {};
}

int ShareOfStuck(const Position& start, int tubes, std::mt19937& random) {
  constexpr int kPeople = 200, kPatience = 150;
  int stuck = 0;
  for (int person = 0; person < kPeople; ++person) {
    Position position = start;
    for (int move = 0; move < kPatience && !IsSolved(position); ++move) {
      auto moves = Moves(position, tubes);
      if (moves.empty()) break;
      // Like goes on like before an empty tube is used up.
      auto isLike = [&](Move choice) { return position.tubes[choice.to] != 0; };
      // Moves onto a ball come first; if there are any, the random choice is made among them
      // alone, otherwise among all.
      auto end = std::partition(moves.begin(), moves.end(), isLike);
      if (end == moves.begin()) end = moves.end();
      Play(position, moves[random() % (end - moves.begin())]);
    }
    // Counts those without a move left as well as those whose 150 moves ran out.
    stuck += !IsSolved(position);
  }
  return stuck * 100 / kPeople;
}
