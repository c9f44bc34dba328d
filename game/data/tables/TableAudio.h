#pragma once

#include <string>
#include <vector>

#include "game/data/tables/TableBase.h"

// Which sounds play in a loop and which are music.
struct TableAudio : ConfigTable<TableAudio> {
  static constexpr const char* FILE_NAME = "table_audio.json";
  std::vector<std::string> audio_loop;
  std::vector<std::string> music;
  FIELDS(TableAudio, audio_loop, music)
};
