/*
 * Reads the listed tables into the places the game uses and reports mistakes with their lines
 * instead of stopping at the first. TableReader notes where the values stand in the text, then
 * walks the JSON and the field types side by side, checking rewards and sprite names on the way.
 * Terms are only handed to UseTerm here and compared with the texts by CheckTexts, which therefore
 * has to run later.
 */
#include <fmt/format.h>

#include <map>

#include "engine/data/Files.h"
#include "engine/draw/Atlas.h"
#include "game/data/RewardType.h"
#include "game/data/tables/TableBase.h"
#include "tools/pack/Steps.h"

namespace {

// Fields that name a sprite or a text, with what the game puts before it: the atlas, or how the term begins.
struct Naming {
  // Both record and field must match. The name looked for is before and the value joined: an image
  // "coins" of IAPItemData means the sprite shop/coins.
  const char *record, *field, *before;
};
constexpr Naming kSprites[] = {
    {"BoostData", "img", ""},
    {"BoostData", "img_lock", ""},
    {"MiniGameBoostData", "img", ""},
    {"IAPItemData", "image", "shop/"},
    {"BundleItemData", "image", "shop/"},
    {"FashionData", "img_avatar", "fashion/"},
    {"UserAvatarData", "img", "user_avatar/"},
    {"ChatStickerCateData", "icon", "chat/"},
    {"ChatStickerData", "resource", "chat/"},
};
// Numbers may end a term as well: a TaskItem with the id 7 uses DailyQuest/task_id_7.
constexpr Naming kTerms[] = {
    {"BoostData", "name", ""},
    {"BoostData", "des", ""},
    {"MiniGameBoostData", "name", ""},
    {"MiniGameBoostData", "des", ""},
    {"MiniGameModel", "game_id", "MiniGame/name_"},
    {"ShopMiniGameModel", "key_name", ""},
    {"TableSpecialOffer", "text_all_boosts", ""},
    {"TableGlobal", "comeBackPushMsg", ""},
    {"UpdateVersionData", "title", ""},
    {"UpdateVersionData", "content", ""},
    {"ChatExampleMsg", "msg", ""},
    {"TutorialStep", "key_multi", "Tutorial/"},
    {"TaskItem", "id", "DailyQuest/task_id_"},
    {"QuestItem", "quest_id", "Chapter/quest_id_"},
    {"QuestConfig", "id", "Social/team_quest_"},
    {"MissionItemConfig", "id", "AmazingOcean/mission_id_"},
    {"FashionData", "id", "Fashion/fashion"},
    {"HappinessTaskData", "task_id", "Happiness/content_"},
};

// Reads a table as the game does, but goes on after a mistake and tells where it stands.
class TableReader {
 public:
  TableReader(Packing& packing, std::string file, std::string text)
      : packing_(packing), file_(std::move(file)), text_(std::move(text)) {}

  // Into the table in force.
  void Read(const TableKind& table, const Json& json) {
    size_t at = 0;
    // Must come before reading, as reports look up the place of a value by its address. For the
    // same reason the JSON may not be copied or changed until the reading is done.
    NotePlaces(json, at);
    try {
      Read(*table.type, table.content(), json);
    } catch (const std::exception& error) {
      Report(0, error.what());
    }
  }

 private:
  // Keys stand in the text in the order in which they are read.
  void NotePlaces(const Json& value, size_t& at) {
    if (value.IsList())
      for (const Json& item : value.Items()) NotePlaces(item, at);
    if (!value.IsMap()) return;
    for (const auto& [key, item] : value.Members()) {
      std::string quoted = Json(key).Write();
      // Looks for the key after the last place found, and passes over the same word when it is a
      // value, with no colon behind it. In {"type": "name", "name": 3} the first "name" is
      // followed by a comma, so the search goes on to the second.
      do at = text_.find(quoted, at + 1);
      while (at != text_.npos && text_[text_.find_first_not_of(" \t\r\n", at + quoted.size())] != ':');
      places_[&item] = at;
      NotePlaces(item, at);
    }
  }

  void Read(const FieldType& type, void* place, const Json& from) {
    if (from.IsNull()) return type.Read(place, from);
    // The function that reads a type also tells what its kind points to, so each cast must stay
    // with its comparison.
    if (type.read == detail::ReadRecord) {
      const FieldTable& fields = static_cast<const detail::RecordKind*>(type.kind)->fields();
      for (const auto& [key, value] : from.Members())
        if (const Field* field = fields.Find(key)) {
          ReadMember(key, *field->type, field->In(place), value);
          CheckName(fields.record, key, value, places_[&value]);
        } else {
          // An unknown field is reported and the rest of the record is still read.
          Report(places_[&value], "no such field: " + key);
        }
    } else if (type.read == detail::ReadMap) {
      const auto& kind = *static_cast<const detail::MapKind*>(type.kind);
      for (const auto& [key, value] : from.Members())
        ReadMember(key, *kind.value, kind.place(place, key), value);
    } else if (type.read == detail::ReadList) {
      const auto& kind = *static_cast<const detail::ListKind*>(type.kind);
      for (const Json& item : from.Items()) {
        // Makes the list longer by one and reads into the new last item; the third lies two item
        // sizes past the first. The items are asked for again after resize, since the list may
        // have moved in memory.
        size_t count = kind.items(place).second;
        kind.resize(place, count + 1);
        Read(*kind.item, kind.items(place).first + count * kind.itemSize, item);
      }
    } else if (type.read == detail::ReadBox) {
      const auto& kind = *static_cast<const detail::BoxKind*>(type.kind);
      Read(*kind.content, kind.fill(place), from);
    } else {
      type.Read(place, from);
    }
  }
  // Catches at the innermost member, so the report names that key and its line, and the members
  // beside it are still read.
  void ReadMember(const std::string& key, const FieldType& type, void* place, const Json& value) {
    try {
      Read(type, place, value);
    } catch (const std::exception& error) {
      Report(places_[&value], key + ": " + error.what());
    }
  }

  void CheckName(std::string_view record, std::string_view field, const Json& value, size_t at) {
    // The valid numbers run from 0 to LAST, both included.
    if (record == "GameRewardItem" && field == "type" && value.IsInt())
      if (int64_t type = value.AsInt(); type < 0 || type > static_cast<int64_t>(RewardType::LAST))
        Report(at, "no such reward: " + value.AsText());
    // Items of a list are checked as if each stood in the field alone. They share the place of the
    // key, so a report gives the key's line even when the list runs over several.
    if (value.IsList())
      for (const Json& item : value.Items()) CheckName(record, field, item, at);
    // Texts and whole numbers can be names. Other values, and empty texts, name nothing and are
    // passed over.
    std::string name = value.IsText() || value.IsInt() ? value.AsText() : "";
    if (name.empty()) return;
    auto isMeant = [&](const Naming& one) { return one.record == record && one.field == field; };
    for (const Naming& one : kSprites)
      if (isMeant(one) && !Sprites::Find(one.before + name))
        Report(at, "no such sprite: " + (one.before + name));
    for (const Naming& one : kTerms)
      if (isMeant(one)) UseTerm(one.before + name, PlaceOf(at));
  }

  std::string PlaceOf(size_t at) const { return fmt::format("{}:{}", file_, LineAt(text_, at)); }
  void Report(size_t at, const std::string& what) { packing_.Report(PlaceOf(at) + ": " + what); }

  Packing& packing_;
  const std::string file_, text_;
  std::map<const Json*, size_t> places_;
};

}  // namespace

void CheckTables(Packing& packing) {
  std::string folder = packing.content + "/tables/";
  // Without one of them the game doesn't start.
  bool isWholeGame = Files::Exists(folder + "table_global.json");
  for (const TableKind& table : TableBase::All()) {
    std::string file = folder + table.file;
    auto text = Files::Read(file);
    if (!text && isWholeGame) packing.Report(file + ":1: is missing, although Tables.cpp lists it");
    if (!text) continue;
    Json json;
    try {
      json = Json::Parse(*text);
    } catch (const std::exception&) {
      continue;  // reported when it was packed
    }
    // The table's own checks look at what was read, so they run only if reading it added no
    // mistakes. Otherwise they might complain about values that never arrived.
    int before = packing.Mistakes();
    TableReader(packing, file, *text).Read(table, json);
    if (packing.Mistakes() > before) continue;
    for (const std::string& mistake : table.mistakes())
      packing.Report(fmt::format("{}:1: {}", file, mistake));
  }
}
