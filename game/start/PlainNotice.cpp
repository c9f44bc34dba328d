/*
 * Builds a message box node by node in code and hangs it under the persistent root, so it outlives
 * a change of scene. WatchScreens ties it to the finding of damaged files, and one tap anywhere
 * removes it.
 */
#include "game/start/PlainNotice.h"

#include "engine/app/App.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/data/DamagedFile.h"
#include "engine/data/Fields.h"
#include "engine/object/Scenes.h"
#include "engine/time/Tween.h"
#include "game/core/text/I18nManager.h"
#include "game/data/GameUtils.h"

void PlainNotice::WatchScreens() {
  // In the next frame: a font, too, may be missed in the middle of drawing.
  DamagedFile::onFound = [] { Tween::Delay(nullptr, 0, [] { Show("data_damaged"); }).UseRealTime(); };
}

void PlainNotice::Show(const char* term) {
  static Ref<Node> shown;
  // One notice at a time: further calls are dropped while the first still stands, whatever their
  // term.
  if (shown) return;
  I18nManager::Instance();  // without a first scene nobody has made it
  Node* root = Node::Create("UINotice", &World::PersistentRoot());
  shown = root;
  auto* canvas = root->AddComponent<Canvas>();
  canvas->screen = true;
  canvas->FitScreen();
  canvas->SetSorting(SortingLayer::Tutorial, 1000);
  root->AddComponent<Image>()->SetColor(ParseColor("#2a1130c0"));
  // The button lies on the root, which fills the screen. The lambda keeps its own reference to the
  // node it has to destroy.
  root->AddComponent<Button>()->AddListener([root = shown] {
    if (Scenes::Active().empty() || GameUtils::InSceneDownloadData()) App::Quit();
    World::Destroy(root);
  });

  Node* panel = Node::Create("panel", root);
  panel->SetSizeDelta({1000, 420});
  auto* image = panel->AddComponent<Image>();
  image->SetSprite("panel");
  // Lets taps on the panel through to the root's button.
  image->raycast = false;
  Node* message = Node::Create("txtMessage", panel);
  message->SetSizeDelta({820, 280});
  auto* text = message->AddComponent<Text>();
  text->fontSize = 34;
  text->minSize = 20;
  text->SetColor(ParseColor("#6b3a4e"));
  text->SetTerm(term);
}
