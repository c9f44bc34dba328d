#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <random>
#include <vector>

// A board of up to 12 tubes with four places each; colours are 1 to 15 and 0 is an empty place. A tube is one
// number, its bottom ball in the lowest four bits.
struct Position {
  std::array<uint16_t, 12> tubes{};

  // The same for all boards that differ only in the order of their tubes.
  Position Sorted() const;
  bool operator==(const Position&) const = default;
};

struct Move {
  int from = 0, to = 0;
};

// All moves that could lead anywhere: balls that lie right stay, and of several empty tubes one will do.
std::vector<Move> Moves(const Position& position, int tubes);
void Play(Position& position, Move move);
bool IsSolved(const Position& position);

// The fewest moves that sort the board; none if it can't be sorted, or not within so many positions.
std::optional<std::vector<Move>> Solve(const Position& start, int tubes, size_t most);

// How many in a hundred people who move without looking ahead get stuck.
int ShareOfStuck(const Position& start, int tubes, std::mt19937& random);
