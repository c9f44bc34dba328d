#pragma once

#include <memory>

#include "engine/draw/Atlas.h"
#include "engine/object/Singleton.h"
#include "game/progression/decoration/DecorateCameraController.h"

namespace Decorate {

// The drawings of the restaurant being decorated, by their names in its list of things to do.
class ResourceManager : public SingletonOnce<ResourceManager> {
 public:
  std::shared_ptr<const Atlas> atlas;
  SpritePtr GetSpriteAtlas(const std::string& name) const { return atlas ? atlas->Find(name) : nullptr; }
};

// Brings the picture of the restaurant into the scene, and lets the player in when it is there.
class DecorateController : public SingletonOnce<DecorateController> {
 public:
  Ref<Node> root;
  Ref<DecorateCameraController> cameraController;
  Ref<ResourceManager> resources;

  void OnStart() override;
  // The picture and its atlas, from the restaurant's package or as they come with the game.
  std::shared_ptr<const Node> LoadFileBundle();

  FIELDS(DecorateController, root, cameraController, resources)

 private:
  Routine LoadBundle();
  void ShowPicture(const Node& found);
  void GetItemFocus();
  Routine Begin();
  void LetIn();
};

}  // namespace Decorate
