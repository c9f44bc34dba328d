#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Atlas.h"

class Node;
class SoundClip;

// One file that holds templates, atlases, sounds and texts, written by the pack tool. What was taken from it
// lives on when it is closed.
class Bundle {
 public:
  // None when there is no such file or it is damaged; the log says which.
  static std::shared_ptr<const Bundle> Open(const std::string& path);
  ~Bundle();

  // By the name under which it was packed: the last part of its path, unless the bundle gives another. None
  // if absent. A template's atlases are made known to Sprites, where its images look for them.
  std::shared_ptr<const Node> Template(std::string_view name) const;
  std::shared_ptr<const Atlas> FindAtlas(std::string_view name) const;
  std::vector<std::shared_ptr<const SoundClip>> Sounds() const;
  std::string Text(std::string_view name) const;  // empty if absent
  std::vector<std::string> Names() const;         // "template/UILoading", "atlas/shop_atlas", ...

  // A bundle's bytes from its parts, named as Names() gives them. An atlas has two: "atlas/X" and "pixels/X".
  static std::string Write(std::vector<std::pair<std::string, std::string>> parts);

 private:
  struct Content;
  explicit Bundle(std::unique_ptr<Content> content);
  std::unique_ptr<Content> content_;
};
