/*
 * Looks through screens, texts and puppets for names that lead nowhere. CheckScreens has
 * ScreenFile read the screens and listens through its two callbacks; it also sets the folder and
 * atlases in which later calls of Sprites::Find look. Terms met in screens and tables gather in
 * one list through UseTerm, and CheckTexts compares that list with the English texts. So
 * CheckTexts must come after the checks that use terms, or theirs are missed.
 */
#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <pugixml.hpp>
#include <set>

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/ScreenFile.h"
#include "engine/canvas/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/draw/Atlas.h"
#include "game/data/tables/TableGlobal.h"
#include "game/map/MapButton.h"
#include "tools/pack/Steps.h"

namespace fs = std::filesystem;

namespace {

// Term -> file that defines it, of one language.
using Terms = std::map<std::string, std::string>;

// A term has no blank and begins with a letter; everything else stands as it is written.
bool LooksLikeTerm(const std::string& text) {
  // So "Tutorial/step_1" is a term, but "Play now" and "100" are not. The cast is needed because
  // isalpha isn't defined for negative values, which the bytes of accented letters can have.
  return !text.empty() && std::isalpha(static_cast<unsigned char>(text[0])) &&
         text.find_first_of(" \n") == text.npos;
}

struct Use {
  std::string term, place;
};
// One list for the whole run, which is never emptied. It has no lock, so terms must be added from
// one thread at a time.
std::vector<Use>& UsedTerms() {
  static std::vector<Use> used;
  return used;
}

Terms ReadTerms(Packing& packing, const std::string& language) {
  Terms terms;
  packing.Each("texts/" + language, ".json", [&](const fs::directory_entry& entry, const std::string&) {
    std::string file = entry.path().string(), text = Files::Read(file).value_or("");
    Json values;
    try {
      values = Json::Parse(text);
    } catch (const std::exception&) {
      return;  // reported when it was copied
    }
    if (!values.IsMap()) return packing.Report(file + ":1: must be an object of terms and texts");
    for (const auto& [term, value] : values.Members()) {
      // Takes the first place where the quoted term stands in the file, so a value with the same
      // text further up would give its line instead.
      int line = LineAt(text, text.find(Json(term).Write()));
      if (!value.IsText()) packing.Report(fmt::format("{}:{}: {} must be a text", file, line, term));
      // The first definition stays and a later one is reported with both places, also when they
      // are in different files. A term whose value isn't a text is still entered, so it isn't
      // reported as missing too.
      auto [first, isNew] = terms.emplace(term, fmt::format("{}:{}", file, line));
      if (!isNew)
        packing.Report(fmt::format("{}:{}: {} is already given in {}", file, line, term, first->second));
    }
  });
  return terms;
}

}  // namespace

// The map would leave the button out, or have it fail.
static void CheckMapButton(Packing& packing, const MapButton& button, const std::string& place) {
  if (!button.popup.empty() && !Files::Exists(packing.content + "/screens/" + button.popup + ".xml"))
    packing.Report(fmt::format("{}: there is no screen {}", place, button.popup));
  const Field* condition = TableGlobal::OwnFields().Find(button.unlock);
  // A field of that name isn't enough: it must hold UnlockData, or it is reported as if it weren't
  // there.
  if (!button.unlock.empty() && (!condition || condition->type != FieldTypeOf<UnlockData>()))
    packing.Report(fmt::format("{}: table_global has no condition {}", place, button.unlock));
}

// Something of it must be there for the finger.
static bool TakesTaps(const Node& button) {
  // A graphic counts only for the button that GetInParents finds for it, so what lies in a button
  // within this one doesn't make the outer one tappable.
  return std::ranges::any_of(button.GetInChildren<Graphic>(), [&](const Graphic* part) {
    return part->raycast && &part->node().GetInParents<Button>()->node() == &button;
  });
}

void UseTerm(const std::string& term, const std::string& place) {
  if (LooksLikeTerm(term)) UsedTerms().push_back({term, place});
}

void CheckScreens(Packing& packing) {
  ScreenFile::SetFolder(packing.content + "/screens");
  Sprites::SetFolder(packing.output + "/atlas");
  for (int restaurant : packing.downloadedRestaurants)
    for (const char* kind : {"atlas", "upgrade", "map", "decorate"}) {
      std::string name = kind + std::to_string(restaurant);
      Sprites::AddAtlas(name, Atlas::Load(packing.PathOf("atlas/" + name)));
    }
  // With the error code a missing folder gives an empty loop instead of an exception.
  std::error_code none;  // without art there is nothing to look through
  for (const auto& entry : fs::directory_iterator(packing.content + "/art", none))
    if (std::string name = entry.path().filename().string(); name.starts_with("minigame_"))
      Sprites::AddAtlas(name, Atlas::Load(packing.PathOf("atlas/" + name)));
  std::string screen;  // the one that is being read; its styles stand in files of their own
  // A mistake in a style's file names that file and line, followed by the screen that led to it.
  auto placed = [&](const std::string& file, int line) {
    return fmt::format("{}:{}{}", file, line, file == screen ? "" : fmt::format(" (as used in {})", screen));
  };
  // The key leaves out the screen, so a mistake in a shared style is reported once, for the first
  // screen that uses it.
  std::set<std::pair<std::string, std::string>> reported;  // a style's mistake comes with each of its users
  ScreenFile::onMistake = [&](const std::string& file, int line, const std::string& what) {
    if (reported.emplace(fmt::format("{}:{}", file, line), what).second)
      packing.Report(fmt::format("{}: {}", placed(file, line), what));
  };
  std::map<const Node*, std::pair<std::string, int>> buttons;  // of this screen, and where they stand
  ScreenFile::onNode = [&](Node& node, const std::string& file, int line) {
    std::string place = placed(file, line);
    // Only noted for now: TakesTaps looks at a button's children, so it waits until the whole
    // screen has been read.
    if (node.GetComponent<Button>()) buttons[&node] = {file, line};
    if (auto* image = node.GetComponent<Image>();
        image && !image->sprite.empty() && !Sprites::Find(image->sprite))
      packing.Report(fmt::format("{}: no such sprite: {}", place, image->sprite));
    if (auto* text = node.GetComponent<Text>(); text && text->IsTerm()) UseTerm(text->text, place);
    if (auto* button = node.GetComponent<MapButton>()) CheckMapButton(packing, *button, place);
  };
  packing.Each("screens", ".xml", [&](const fs::directory_entry& entry, const std::string& path) {
    // Styles are read through the screens that use them, not as screens of their own.
    if (path.starts_with("styles/")) return;
    screen = entry.path().string();
    // The nodes of the screen before must not be looked at again.
    buttons.clear();
    try {
      // Takes off ".xml", four characters: Shop.xml is found as Shop. If it throws, the buttons of
      // this screen aren't checked, but the next screen is still read.
      ScreenFile::Find(path.substr(0, path.size() - 4));
      for (const auto& [button, place] : buttons)
        if (!TakesTaps(*button))
          ScreenFile::onMistake(place.first, place.second, "nothing of this button takes taps");
    } catch (const std::exception& error) {
      packing.Report(error.what());
    }
  });
  // Both callbacks hold references to variables of this function, so they must be gone before it
  // returns.
  ScreenFile::onNode = nullptr;
  ScreenFile::onMistake = nullptr;
}

void CheckTexts(Packing& packing) {
  Terms english = ReadTerms(packing, "en"), vietnamese = ReadTerms(packing, "vi");
  for (const auto& [term, place] : english)
    if (!vietnamese.count(term)) packing.Report(fmt::format("{}: {} has no Vietnamese text", place, term));
  for (const auto& [term, place] : vietnamese)
    if (!english.count(term)) packing.Report(fmt::format("{}: {} has no English text", place, term));
  // English is enough here, as the loops above have already told where the two languages differ. A
  // missing term is reported at each place that uses it.
  for (const Use& use : UsedTerms())
    if (!english.count(use.term))
      packing.Report(fmt::format("{}: there is no text for the term {}", use.place, use.term));
}

// Sprites of a puppet may stand for others by "$name", which its user fills in.
void CheckPuppets(Packing& packing) {
  packing.Each("puppets", ".xml", [&](const fs::directory_entry& entry, const std::string&) {
    std::string file = entry.path().string(), text = Files::Read(file).value_or("");
    pugi::xml_document document;
    // The return leaves only this file; the other puppets are still checked.
    if (auto read = document.load_string(text.c_str()); !read)
      return packing.Report(
          fmt::format("{}:{}: {}", file, LineAt(text, static_cast<size_t>(read.offset)), read.description()));
    for (const auto& found : document.select_nodes("//sprite/@name")) {
      std::string sprite = found.attribute().value();
      if (sprite.find('$') != sprite.npos || Sprites::Find(sprite)) continue;
      // An attribute doesn't know its place in the text, so the line is that of the sprite element
      // which holds it.
      packing.Report(fmt::format("{}:{}: no such sprite: {}", file,
                                 LineAt(text, static_cast<size_t>(found.parent().offset_debug())), sprite));
    }
  });
}
