#pragma once

#include <vector>

// Rewards go by bands of ranks. Each record of a band says by `Holds(rank)` whether a rank lies in it, its
// end included or not; of several the first counts.
//
//   const RankReward* band = FindBand(table.config, rank);   // none: no reward for that rank
template <class Band>
const Band* FindBand(const std::vector<Band>& bands, int rank) {
  for (const Band& band : bands)
    if (band.Holds(rank)) return &band;
  return nullptr;
}

// Its place in the table, or -1.
template <class Band>
int FindBandIndex(const std::vector<Band>& bands, int rank) {
  const Band* band = FindBand(bands, rank);
  return band ? static_cast<int>(band - bands.data()) : -1;
}
