// Shows the game's drawings and screens in pictures, for those who make them:
//   gallery sprites ATLAS OUT.png [BEGINNING...]    an atlas's drawings with their names
//   gallery screen PATH OUT.png                     one screen file, such as Prefabs/UI/Map/UIShop
// Options: --content DIR, --size 1280x720, --back COLOUR

#include <fmt/format.h>

#include <cstdio>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "engine/app/App.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/ScreenFile.h"
#include "engine/canvas/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Palette.h"
#include "engine/draw/Atlas.h"

namespace {

Node* MakeCanvas(Color back) {
  Node* root = Node::Create("Gallery", &World::SceneRoot());
  root->AddComponent<Canvas>()->screen = true;
  root->GetComponent<Canvas>()->FitScreen();
  Node* ground = Node::Create("ground", root);
  ground->Stretch();
  ground->AddComponent<Image>()->color = back;
  return root;
}

// Each drawing in a cell of its own, as large as it is on the canvas unless that is larger than the cell.
void ShowSprites(const std::string& atlas, const std::vector<std::string>& beginnings, Color back) {
  constexpr float kCell = 190;
  Node* grid = Node::Create("grid", MakeCanvas(back));
  grid->Stretch();
  auto* layout = grid->AddComponent<GridLayout>();
  layout->cell = {kCell, kCell + 30};
  auto found = Sprites::GetAtlas(atlas);
  if (!found) throw std::runtime_error("no such atlas: " + atlas);
  for (const auto& [name, sprite] : found->sprites()) {
    bool wanted = beginnings.empty();
    for (const auto& beginning : beginnings) wanted = wanted || name.starts_with(beginning);
    if (!wanted) continue;
    Node* cell = Node::Create(name, grid);
    Node* picture = Node::Create("picture", cell);
    picture->SetAnchoredPosition({0, 12});
    float scale = std::min({1.0f, (kCell - 8) / sprite->size.x, (kCell - 8) / sprite->size.y});
    picture->SetSize(sprite->size * scale);
    picture->AddComponent<Image>()->SetSprite(sprite);
    Node* label = Node::Create("label", cell);
    label->SetAnchoredPosition({0, -kCell / 2 - 4});
    label->SetSize({kCell, 24});
    auto* text = label->AddComponent<Text>();
    text->fontSize = 19;
    text->minSize = 10;
    text->wrap = false;
    text->color = {0.2f, 0.1f, 0.2f, 1};
    text->SetText(name);
  }
}

void ReadPalette(const std::string& file) {
  Json colors = Json::Parse(Files::Read(file).value_or("{}"));
  for (const auto& [name, color] : colors.Members()) Palette::Set(name, ParseColor(color.AsText()));
}

}  // namespace

int main(int count, char** arguments) {
  std::map<std::string, std::string> options{{"content", "build/content"}, {"size", "1280x720"}, {"back", "#e8d8c0"}};
  std::vector<std::string> words;
  for (int i = 1; i < count; ++i) {
    std::string word = arguments[i];
    if (word.starts_with("--") && i + 1 < count)
      options[word.substr(2)] = arguments[++i];
    else
      words.push_back(word);
  }
  if (words.size() < 3) {
    std::fprintf(stderr, "usage: %s sprites ATLAS OUT.png [BEGINNING...] | screen PATH OUT.png\n", arguments[0]);
    return 2;
  }
  try {
    AppSettings settings;
    settings.content = options["content"];
    settings.data = (std::filesystem::temp_directory_path() / "gallery").string();
    settings.window = false;
    std::sscanf(options["size"].c_str(), "%dx%d", &settings.width, &settings.height);
    ReadPalette(settings.content + "/palette.json");
    App::Open(settings);
    Color back = ParseColor(options["back"]);
    if (words[0] == "sprites")
      ShowSprites(words[1], {words.begin() + 3, words.end()}, back);
    else if (!ScreenFile::Create(words[1], MakeCanvas(back)))
      return 1;
    App::Step(0.02);
    App::Step(1);
    bool saved = App::SavePicture(words[2]);
    App::Close();
    return saved ? 0 : 1;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
