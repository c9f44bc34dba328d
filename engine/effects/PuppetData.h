#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Sprite.h"

// A figure of a few parts that hang on bones, and its movements by name. Read from a text file:
//   <puppet>
//     <bone name="body" at="0 0">
//       <sprite name="customers/$body" at="0 60" order="0"/>
//       <bone name="head" at="0 130"> ... </bone>
//     </bone>
//     <animation name="idle" length="1.6">
//       <move bone="body" keys="0:0,0 0.8:0,6 1.6:0,0"/>   also turn, scale, fade, and swap (sprites, in
//       steps)
//     </animation>
//   </puppet>
// <puppet base="person" body="body_red"> takes over another file with its own values for the $names in it;
// what it adds goes to the bones and replaces the animations of the same name.
struct PuppetData {
  struct Part {
    std::string sprite;
    Vec2 at, scale{1, 1};
    float turn = 0;
    int order = 0;
    Color color;
  };
  struct Bone {
    std::string name;
    int parent = -1;  // always an earlier one
    Vec2 at, scale{1, 1};
    float turn = 0;
  };
  enum class Kind { Move, Turn, Scale, Fade, Swap };
  struct Key {
    float time;
    Vec2 value;
    std::string sprite;
  };
  struct Track {
    int bone;
    Kind kind;
    bool linear = false;
    std::vector<Key> keys;
  };
  struct Animation {
    float length = 0;
    std::vector<Track> tracks;
  };

  struct Piece {
    size_t bone;
    Part part;
  };

  std::vector<Bone> bones;
  std::vector<Piece> pieces;  // in drawing order
  std::map<std::string, Animation, std::less<>> animations;

  int FindBone(std::string_view name) const;

  static void SetFolder(const std::string& folder);
  // By name, from the folder; read once. None, with a line in the log, when it is missing or wrong.
  static std::shared_ptr<const PuppetData> Find(const std::string& name);
  static std::shared_ptr<const PuppetData> Read(const std::string& text, const std::string& file);
};
