/*
 * Queues scene loads and moves only the front one forward, so a load that is held back also holds
 * those behind it. The last step swaps the scene and then tells the listeners.
 */
#include "engine/object/Scenes.h"

#include <algorithm>

#include "engine/canvas/ScreenFile.h"
#include "engine/data/DamagedFile.h"
#include "engine/data/Log.h"

static std::vector<std::shared_ptr<SceneLoad>> loading;
static std::string active;

bool Scenes::Exists(const std::string& name) {
  try {
    return ScreenFile::Find("Scenes/" + name) != nullptr;
  } catch (const std::exception& error) {
    Log::Error(error.what());
    return false;
  }
}

std::shared_ptr<SceneLoad> Scenes::Load(const std::string& name) {
  if (!Exists(name)) {
    DamagedFile::Tell("no such scene: " + name);
    return nullptr;
  }
  auto load = std::make_shared<SceneLoad>();
  load->name_ = name;
  loading.push_back(load);
  return load;
}

const std::string& Scenes::Active() { return active; }

void Scenes::Step() {
  if (loading.empty()) return;
  std::shared_ptr<SceneLoad> load = loading.front();
  // One step to read, one to wait for permission, one to change over.
  if (load->progress_ < 0.9f) {
    // From 0 the first call gives 0.45 and the second 0.9; the third gets past this block.
    load->progress_ = std::min(0.9f, load->progress_ + 0.45f);
    return;
  }
  if (!load->allowActivation) return;
  loading.erase(loading.begin());
  World::SceneRoot().DestroyChildren();
  World::DestroyNow();
  // Set before the scene is added, so hooks that run while it wakes already read the new name.
  active = load->name_;
  World::AddScene(*ScreenFile::Find("Scenes/" + load->name_));
  load->progress_ = 1;
  load->done_ = true;
  onLoaded();
}

void Scenes::Clear() {
  loading.clear();
  active.clear();
}
