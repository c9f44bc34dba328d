// Shows the game's drawings and screens in pictures, for those who make them:
//   gallery sprites ATLAS OUT.png [BEGINNING...]    an atlas's drawings with their names
//   gallery screen PATH OUT.png                     one screen file, such as Prefabs/UI/Map/UIShop
//   gallery sheet OUT.png PATH...                   many of them; a folder stands for all in it
// Labels that the game fills by code show samples. Options: --content DIR, --size 1280x720, --back COLOUR,
// --language Vietnamese

#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "engine/app/App.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Screen.h"
#include "engine/canvas/ScreenFile.h"
#include "engine/canvas/Stage.h"
#include "engine/canvas/Text.h"
#include "engine/data/Files.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Renderer.h"
#include "engine/object/Scenes.h"
#include "game/Game.h"
#include "game/core/text/I18nManager.h"
#include "game/data/tables/TableManager.h"
#include "game/ui/popups/PopupManager.h"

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

// What a label may hold, told by its name.
std::string SampleFor(const std::string& name) {
  static const std::pair<const char*, const char*> kSamples[] = {
      {"Time", "12:34:56"},
      {"CountDown", "12:34"},
      {"Price", "4.99"},
      {"Percent", "50%"},
      {"Level", "24"},
      {"Rank", "7"},
      {"Name", "Mai Anh"},
      {"Title", "Sunny Diner"},
      {"Message", "Your guests are waiting for you. Shall we go on?"},
      {"Msg", "Your guests are waiting for you."},
      {"Content", "Three pancakes for table two, please!"},
      {"Des", "Serve 20 guests with a smile"}};
  for (const auto& [part, sample] : kSamples)
    if (name.find(part) != name.npos) return sample;
  return name.starts_with("txt") ? "125" : "";
}

// Restaurants that are downloaded lie apart from the game; here they are shown all the same.
std::vector<std::string> ContentFolders() {
  std::vector<std::string> folders{App::Settings().content};
  std::error_code error;
  for (const auto& entry : std::filesystem::directory_iterator(folders[0] + "-downloaded", error))
    if (entry.is_directory()) folders.push_back(entry.path().string());
  return folders;
}

void ShowDownloadedAtlases() {
  for (const std::string& folder : ContentFolders()) {
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator(folder + "/atlas", error))
      if (folder != App::Settings().content && entry.path().extension() == ".json")
        Sprites::AddAtlas(entry.path().stem(),
                          Atlas::Load(folder + "/atlas/" + entry.path().stem().string()));
  }
}

const Node* FindScreen(const std::string& path) {
  if (const Node* found = ScreenFile::Find(path)) return found;
  for (const std::string& folder : ContentFolders())
    if (auto text = Files::Read(folder + "/screens/" + path + ".xml"))
      return ScreenFile::Read(*text, folder + "/screens/" + path + ".xml");
  return nullptr;
}

// A screen as it looks a moment after it has opened.
void ShowScreen(const std::string& path, Color back) {
  if (path.starts_with("Scenes/")) throw std::runtime_error(path + " is a scene: it is played, not shown");
  Node* canvas = MakeCanvas(back);
  const Node* found = FindScreen(path);
  if (!found) throw std::runtime_error("no such screen: " + path);
  Node* screen = World::Instantiate(*found, canvas);
  for (Text* text : screen->GetInChildren<Text>())
    if (text->text.empty()) text->SetText(SampleFor(text->node().name));
  for (Image* image : screen->GetInChildren<Image>())
    if (image->sprite.empty() && image->color == Color{} &&
        image->node().name.find("con") != std::string::npos)
      image->SetSprite("boost_cupcake");
  App::Step(0.02);
  for (int i = 0; i < 30; ++i) App::Step(0.05);
}

// Every screen file at or below a path.
std::vector<std::string> ScreensAt(const std::string& folder, const std::string& path) {
  std::vector<std::string> found;
  if (std::filesystem::exists(folder + "/" + path + ".xml")) return {path};
  if (!std::filesystem::is_directory(folder + "/" + path)) return {};
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder + "/" + path))
    if (entry.path().extension() == ".xml")
      found.push_back(std::filesystem::relative(entry.path(), folder).replace_extension().string());
  std::sort(found.begin(), found.end());
  return found;
}

// What a screen looks like, drawn in a process of its own: one that fails leaves its picture empty, and no
// trace in the next.
TexturePtr Picture(const std::string& path, Color back) {
  size_t count = static_cast<size_t>(Screen::width) * Screen::height, bytes = count * sizeof(uint32_t);
  void* shared = mmap(nullptr, bytes, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  if (shared == MAP_FAILED) throw std::runtime_error("no memory for a picture");
  std::fflush(nullptr);
  pid_t child = fork();
  if (child == 0) {
    try {
      ShowScreen(path, back);
      Painter painter;
      SoftRenderer renderer;
      Stage::Draw(painter);
      renderer.Render(painter, back);
      std::memcpy(shared, renderer.Pixels().data(), bytes);
    } catch (const std::exception& error) {
      std::fprintf(stderr, "%s\n", error.what());
    }
    std::fflush(nullptr);
    _exit(0);
  }
  int status = -1;
  if (child > 0) waitpid(child, &status, 0);
  if (status != 0) std::fprintf(stderr, "%s cannot be shown\n", path.c_str());
  auto* first = static_cast<uint32_t*>(shared);
  auto picture =
      std::make_shared<Texture>(Screen::width, Screen::height, std::vector<uint32_t>(first, first + count));
  munmap(shared, bytes);
  return picture;
}

// All of them side by side, with their names.
bool SaveSheet(const std::vector<std::string>& paths, const std::string& file, Color back) {
  std::vector<TexturePtr> pictures;
  for (const std::string& path : paths) pictures.push_back(Picture(path, back));
  Painter painter;
  SoftRenderer renderer;
  int columns = pictures.size() < 5    ? 2
                : pictures.size() < 13 ? 3
                                       : 5,
      rows = (static_cast<int>(pictures.size()) + columns - 1) / columns;
  int width = columns == 2 ? 960 : columns == 3 ? 640 : 480, height = width * Screen::height / Screen::width;
  painter.Begin(columns * width, rows * height);
  painter.SetPlace({}, 1, {0, 0, columns * width, rows * height});
  for (size_t i = 0; i < pictures.size(); ++i) {
    // The painter's places are y up; a picture's own rows run down.
    auto x = static_cast<float>(static_cast<int>(i) % columns * width),
         y = static_cast<float>(static_cast<int>(i) / columns * height);
    painter.DrawTexture(pictures[i], {0, 0, float(Screen::width), float(Screen::height)},
                        {x, y + height - 4, width - 4.f, -(height - 4.f)}, {});
    TextLook look{.size = 20, .outline = {0, 0, 0, 1}, .outlineWidth = 3};
    auto label = Fonts::Draw(look, paths[i].substr(paths[i].rfind('/') + 1), 0, {}, 1);
    Vec2 size{float(label->texture->width()), float(label->texture->height())};
    painter.DrawTexture(label->texture, {0, 0, size.x, size.y}, {x + 6, y + 4 + size.y, size.x, -size.y}, {});
  }
  renderer.Render(painter, {});
  return renderer.SavePng(file);
}

// Starts the game up to the point where its first scene would come: managers, tables and texts stand.
void StartGame(const std::string& language) {
  for (int i = 0; i < 600 && !TableManager::Instance().IS_INIT; ++i) App::Step(1 / 60.0);
  Scenes::Clear();
  World::SceneRoot().DestroyChildren();
  PopupManager::Instance().CloseAllPopups();
  World::DestroyNow();
  // What lasts through all scenes, such as a level being set up, keeps out of the pictures.
  for (Graphic* graphic : World::PersistentRoot().GetInChildren<Graphic>()) graphic->SetEnabled(false);
  I18nManager::Instance().ChangeLanguage(language);
}

}  // namespace

int main(int count, char** arguments) {
  std::map<std::string, std::string> options{
      {"content", "build/content"}, {"size", "1280x720"}, {"back", "#6bb7d6"}, {"language", "English"}};
  std::vector<std::string> words;
  for (int i = 1; i < count; ++i) {
    std::string word = arguments[i];
    if (word.starts_with("--") && i + 1 < count)
      options[word.substr(2)] = arguments[++i];
    else
      words.push_back(word);
  }
  if (words.size() < 3 || (words[0] != "sprites" && words[0] != "screen" && words[0] != "sheet")) {
    std::fprintf(
        stderr,
        "usage: %s sprites ATLAS OUT.png [BEGINNING...] | screen PATH OUT.png | sheet OUT.png PATH...\n",
        arguments[0]);
    return 2;
  }
  try {
    AppSettings settings;
    settings.content = options["content"];
    settings.data = (std::filesystem::temp_directory_path() / "gallery").string();
    settings.window = false;
    std::sscanf(options["size"].c_str(), "%dx%d", &settings.width, &settings.height);
    std::filesystem::remove_all(settings.data);  // a new player's game
    Game::Open(settings);
    ShowDownloadedAtlases();
    if (words[0] != "sprites") StartGame(options["language"]);
    Color back = ParseColor(options["back"]);
    bool saved = false;
    if (words[0] == "sheet") {
      std::vector<std::string> paths;
      for (size_t i = 2; i < words.size(); ++i)
        for (const std::string& folder : ContentFolders())
          for (const std::string& path : ScreensAt(folder + "/screens", words[i])) paths.push_back(path);
      if (paths.empty()) throw std::runtime_error("no such screens");
      saved = SaveSheet(paths, words[1], back);
    } else {
      if (words[0] == "sprites")
        ShowSprites(words[1], {words.begin() + 3, words.end()}, back);
      else
        ShowScreen(words[1], back);
      App::Step(0.02);
      saved = App::SavePicture(words[2]);
    }
    App::Close();
    return saved ? 0 : 1;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
