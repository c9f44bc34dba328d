/*
 * Runs the pack tool on a small content folder and checks both what it writes and what it
 * complains about. SetUp makes a folder that packs without a word; a test adds, changes or damages
 * files, calls Pack, and reads the output back with the classes of the engine and the game, such
 * as Bundle, Zip and Atlas. Pack gives the tool's error text, so a test compares it with the empty
 * string before it looks at the output. Several tests pack twice, because the second run meets the
 * files of the first.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <cmath>
#include <cstring>
#include <filesystem>

#include "engine/data/Bundle.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Zip.h"
#include "engine/draw/Atlas.h"
#include "engine/sound/Sound.h"
#include "game/data/EncryptUtils.h"

namespace fs = std::filesystem;

namespace {

// A small content folder, and the pack tool that stands beside the tests.
class PackTest : public testing::Test {
 protected:
  // The process id keeps tests that run at the same time out of each other's folders. Members are
  // made in the order they are declared, so root has to stand before content and output, which are
  // built from it.
  std::string root = fs::temp_directory_path().string() + "/pack-" + std::to_string(getpid());
  std::string content = root + "/content", output = root + "/out/content";
  // Found from the running program itself, so the tests may be started from any working folder.
  std::string tool = fs::read_symlink("/proc/self/exe").parent_path().string() + "/pack";

  // These files lean on each other: the screen needs the sprite dot and the term play, and play
  // needs its text in both languages. Whoever changes one has to keep the others fitting, or the
  // tool complains in all the tests.
  void SetUp() override {
    Add("palette.json", "{}");
    Add("art/common/dot.svg",
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"><rect width="4" height="4" fill="#ff0000"/></svg>)");
    Add("texts/en/all.json", R"({"play": "Play"})");
    Add("texts/vi/all.json", R"({"play": "Chơi"})");
    Add("screens/UIMain.xml", R"(<Image sprite="dot"><Text text="play"/></Image>)");
    Add("screens/styles/kit.xml",
        R"(<styles><Node define="Titled" title=""><Text text="$title"/></Node></styles>)");
    Add("tables/table_x.json", R"({"a": 1})");
  }
  void TearDown() override { fs::remove_all(root); }

  void Add(const std::string& path, const std::string& text) {
    ASSERT_TRUE(Files::Write(content + "/" + path, text));
  }
  // What it says; empty when all is well.
  std::string Pack() {
    std::string said = root + "/said";
    // Errors go to a file to be read back, while normal output is dropped. The single quotes keep
    // a path with spaces in one piece.
    int status = std::system(
        ("'" + tool + "' '" + content + "' '" + output + "' 2>'" + said + "' >/dev/null").c_str());
    std::string text = Files::Read(said).value_or("");
    // The exit status and the text have to agree: a failure without a word is as wrong as a
    // complaint with status 0. It is an EXPECT because an ASSERT cannot stand in a function that
    // returns a value.
    EXPECT_EQ(status == 0, text.empty()) << text;
    return text;
  }
};

}  // namespace

TEST_F(PackTest, MakesWhatTheGameLoads) {
  Add("sounds/Beep.sound", "length 0.5\nvoice\n  envelope 0.001 0 1 0.01  # held\n  notes A4\n");
  Add("bundles/shop.bundle", "template UIMain as Shop\natlas common as shop_atlas\nsound Beep\n");
  Add("packages/config.package",
      "list file_key game_config\nlist version auto\ninto game_config\nfiles tables/*.json\n");
  ASSERT_EQ(Pack(), "");
  // Tables are written encrypted and without needless spaces, so {"a": 1} comes back as {"a":1}.
  EXPECT_EQ(EncryptUtils::DecryptText(*Files::Read(output + "/tables/table_x.json")), R"({"a":1})");
  auto bundle = Bundle::Open(output + "/bundles/shop");
  ASSERT_TRUE(bundle);
  // One atlas line of the recipe gives two entries, the atlas and its pixels, both under the new
  // name; the template UIMain is known as Shop.
  EXPECT_EQ(bundle->Names(), (std::vector<std::string>{"atlas/shop_atlas", "pixels/shop_atlas", "sound/Beep",
                                                       "template/Shop"}));
  // Unpack gives an empty text when it succeeds.
  ASSERT_EQ(Zip::Unpack(output + "/packages/config.zip", root + "/unpacked"), "");
  EXPECT_EQ(Files::Read(root + "/unpacked/game_config/table_x.json"),
            Files::Read(output + "/tables/table_x.json"));

  // Half a second of a clean 440 Hz.
  std::string wav = *Files::Read(output + "/sounds/Beep.sound");
  // The header of the WAV file takes 44 bytes, and a sample takes two.
  std::vector<int16_t> samples((wav.size() - 44) / 2);
  std::memcpy(samples.data(), wav.data() + 44, samples.size() * 2);
  // Half a second at 44,100 samples a second.
  EXPECT_NEAR(static_cast<double>(samples.size()), 22'050, 2);
  int crossings = 0, peak = 0;
  // Counts the steps from below zero to zero or above, one for each wave: 440 a second for half a
  // second are 220. It starts at 1 because each sample is compared with the one before.
  for (size_t i = 1; i < samples.size(); ++i) {
    crossings += samples[i - 1] < 0 && samples[i] >= 0;
    peak = std::max(peak, std::abs(static_cast<int>(samples[i])));
  }
  EXPECT_NEAR(crossings, 220, 2);
  // A tenth of the full range, about 3,277, give or take 400.
  EXPECT_NEAR(peak, 0.1 * 32'767, 400) << "as loud as all others";
}

TEST_F(PackTest, FollowsChanges) {
  Add("packages/config.package", "list version auto\nfiles tables/*.json\n");
  ASSERT_EQ(Pack(), "");
  std::string record = *Files::Read(output + "/packages/config.json");
  // Noted before the second run, to see afterwards whether the atlas was written again although
  // its art is the same.
  auto made = fs::last_write_time(output + "/atlas/common.json");
  // One source is changed, one is new and one goes away, so a single run has to deal with all
  // three.
  Add("tables/table_x.json", R"({"a": 2})");
  Add("tables/table_y.json", "[]");
  fs::remove(content + "/screens/UIMain.xml");
  ASSERT_EQ(Pack(), "");
  EXPECT_EQ(EncryptUtils::DecryptText(*Files::Read(output + "/tables/table_x.json")), R"({"a":2})");
  EXPECT_TRUE(Files::Exists(output + "/tables/table_y.json"));
  EXPECT_FALSE(Files::Exists(output + "/screens/UIMain.xml")) << "its source is gone";
  EXPECT_EQ(fs::last_write_time(output + "/atlas/common.json"), made) << "drawn again for nothing";
  EXPECT_NE(*Files::Read(output + "/packages/config.json"), record)
      << "a changed package needs a new version";
}

TEST_F(PackTest, MakesAgainWhatWasDamaged) {
  ASSERT_EQ(Pack(), "");
  std::vector<std::string> files = {"atlas/common.rgba", "atlas/common.json", "texts/en/all.json",
                                    "tables/table_x.json", "screens/styles/kit.xml"};
  // First each file is cut to 3 bytes, then it is removed. A cut file still exists, so a tool that
  // merely looks whether its output is there would miss it.
  for (bool isCut : {true, false}) {
    std::vector<std::string> whole;
    for (const std::string& file : files) {
      // Read before the damage is done; in the second round this is what the first round mended.
      whole.push_back(*Files::Read(output + "/" + file));
      isCut ? fs::resize_file(output + "/" + file, 3) : Files::Remove(output + "/" + file);
    }
    ASSERT_EQ(Pack(), "");
    // Compared inside EXPECT_TRUE, so that a failure prints the name of the file and not its
    // bytes.
    for (size_t i = 0; i < files.size(); ++i)
      EXPECT_TRUE(Files::Read(output + "/" + files[i]) == whole[i]) << files[i];
  }
}

// A restaurant that is downloaded is no part of the game, and its version grows with it.
TEST_F(PackTest, PutsDownloadedRestaurantsIntoArchivesOfTheirOwn) {
  // Reads the packed table anew at each call, so it tells the version of the latest Pack.
  auto version = [&] {
    std::string table =
        EncryptUtils::DecryptText(*Files::Read(output + "/tables/table_bundle_gameplay.json"));
    return Json::Parse(table).Items()[0]["version"].AsInt();
  };
  Add("tables/table_bundle_gameplay.json", R"([{"rest_id": 3, "version": 1}])");
  Add("levels/Restaurant3/DataFile.json", "[]");
  // The art, the screens and the levels of restaurant 3 lie in three places of the content, and
  // all of them have to end up in its one archive.
  Add("art/atlas3/pot.svg", *Files::Read(content + "/art/common/dot.svg"));
  Add("screens/Kitchens/Restaurant3/gameplay3.xml", R"(<Image sprite="atlas3/pot"/>)");
  Add("screens/Kitchens/Restaurant3/foods/soup.xml", "<Node/>");
  ASSERT_EQ(Pack(), "");
  // What went into the archive must not lie in the game's own output as well.
  for (const char* path : {"/levels/Restaurant3", "/atlas/atlas3.json", "/screens/Kitchens"})
    EXPECT_FALSE(Files::Exists(output + path)) << path;
  ASSERT_EQ(Zip::Unpack(output + "/packages/restaurant3.zip", root + "/unpacked"), "");
  std::string folder = root + "/unpacked/Restaurant3/";
  EXPECT_TRUE(Files::Exists(folder + "DataFile.json"));
  EXPECT_TRUE(Bundle::Open(folder + "atlas3")->FindAtlas("atlas3")->Find("pot"));
  EXPECT_EQ(Bundle::Open(folder + "food3")->Names(), std::vector<std::string>{"template/soup"});
  // Packing again without a change must keep the version, or players would download the same
  // restaurant twice.
  int64_t before = version();
  ASSERT_EQ(Pack(), "");
  EXPECT_EQ(version(), before);
  fs::remove(content + "/screens/Kitchens/Restaurant3/foods/soup.xml");
  ASSERT_EQ(Pack(), "");
  // Taking a file away is a change too, and the version has to go up, not just differ.
  EXPECT_GT(version(), before);
}

// A part takes the user's colour, or its own, also where it defines colours by name; light and shade keep the
// colour and stay within the shape.
TEST_F(PackTest, DrawsWithColouredAndLitParts) {
  Add("palette.json", R"({"sun": "#ffc800", "ink": "#402040"})");
  // This gradient stands in a file of its own, and the picture below uses it by name without
  // naming the file.
  Add("art/parts/shared.svg",
      R"(<svg><linearGradient id="night"><stop stop-color="#000080"/></linearGradient></svg>)");
  // The strip on the left, 4 wide and 8 high, is filled through the part's own gradient, whose
  // single stop makes it one flat colour. The rest, from 4 to 20, has the colour with light and
  // shade.
  Add("art/parts/tile.svg",
      R"svg(<svg color="$sun"><linearGradient id="own"><stop stop-color="$color"/></linearGradient>
      <rect width="4" height="8" fill="url(#own)"/>
      <rect x="4" width="16" height="20" fill="$color" tone="soft"/></svg>)svg");
  // The first tile keeps its own colour, sun; the second is blue and starts at 30. Both bring a
  // gradient called own, which must not be mixed up.
  Add("art/tiles/pair.svg",
      R"svg(<svg xmlns="http://www.w3.org/2000/svg" width="60" height="20"><part src="tile"/>
      <part src="tile" x="30" color="#4080ff"/><rect x="56" width="4" height="4" fill="url(#night)"/></svg>)svg");
  ASSERT_EQ(Pack(), "");
  Sprites::SetFolder(output + "/atlas");
  SpritePtr pair = Sprites::Find("tiles/pair");
  ASSERT_TRUE(pair);
  // Takes a place in the picture and finds it on the page, where the picture starts at source: the
  // row times the width of the page, plus the column.
  auto pixel = [&](int x, int y) {
    return pair->texture->Pixels()[static_cast<size_t>(pair->source.y + y) * pair->texture->width() +
                                   static_cast<size_t>(pair->source.x) + x];
  };
  // Red is the lowest byte and alpha the highest, so #ffc800 reads 0xff00c8ff.
  EXPECT_EQ(pixel(1, 1), 0xff00c8ffu);
  EXPECT_EQ(pixel(31, 1), 0xffff8040u) << "what a part defines is its own in each colour";
  EXPECT_EQ(pixel(58, 1), 0xff800000u);
  // The first tile ends at 20 and the second starts at 30, so this place between them has to be
  // empty: shade does not spill over the edge.
  EXPECT_EQ(pixel(24, 10), 0u);
  // Column 12 of each tile, as 42 is 30 + 12; row 3 is near the top and row 16 near the bottom.
  for (int x : {12, 42}) {
    uint32_t lit = pixel(x, 3), shaded = pixel(x, 16);
    // Red, green and blue in turn; none of them may be brighter in the shade than in the light.
    for (int shift : {0, 8, 16}) EXPECT_GE(lit >> shift & 255, shaded >> shift & 255) << x;
    EXPECT_NE(lit, shaded);
  }
  EXPECT_GT(pixel(42, 16) >> 16 & 255, pixel(42, 16) & 255) << "blue stays blue in the shade";
}

// Their edges are left out, yet they keep their size; each shape is whole, and none touches another.
TEST_F(PackTest, PagesHoldLittleButTheDrawnShapes) {
  constexpr int kMany = 30;
  int area = 0;
  for (int i = 0; i < kMany; ++i) {
    // Widths run from 5 to 44 and heights from 5 to 54; box6, for one, is 7 by 21, as 42 % 40 is 2
    // and 66 % 50 is 16.
    int w = 5 + i * 7 % 40, h = 5 + i * 11 % 50;
    area += w * h;
    Add("art/boxes/box" + std::to_string(i) + ".svg",
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="200" height="200"><rect x="70" y="30" width=")" +
            std::to_string(w) + "\" height=\"" + std::to_string(h) + R"(" fill="#ffffff"/></svg>)");
  }
  ASSERT_EQ(Pack(), "");
  auto atlas = Atlas::Load(output + "/atlas/boxes");
  ASSERT_TRUE(atlas && atlas->sprites().size() == kMany);
  // The pixels of all boxes are looked up on the page of box0, so the test counts on all of them
  // sharing one page.
  const Texture& page = *atlas->Find("box0")->texture;
  // Kept at full size, 30 pictures of 200 by 200 would take 1,200,000 pixels; half as much again
  // as the shapes themselves is the most allowed.
  EXPECT_LT(page.width() * page.height(), area * 1.5);
  for (const auto& [name, sprite] : atlas->sprites()) {
    // Skips the three letters of "box" to get the number back. The sizes have to follow the same
    // formula as above.
    int i = std::atoi(name.c_str() + 3), w = 5 + i * 7 % 40, h = 5 + i * 11 % 50;
    EXPECT_EQ(sprite->size, (Vec2{200, 200}));
    // source is where the corner of the uncut picture would lie, so the shape starts 70 to the
    // right of it and 30 below.
    auto left = static_cast<int>(sprite->source.x) + 70, top = static_cast<int>(sprite->source.y) + 30;
    auto pixel = [&](int x, int y) {
      // A shape may lie at the edge of the page; what is beyond counts as empty.
      bool isInside = x >= 0 && y >= 0 && x < page.width() && y < page.height();
      return isInside ? page.Pixels()[static_cast<size_t>(y * page.width() + x)] : 0;
    };
    // Goes one pixel beyond the shape on each side: inside all has to be white, and the ring
    // around it empty, which a neighbour that touches would break.
    for (int y = -1; y <= h; ++y)
      for (int x = -1; x <= w; ++x)
        ASSERT_EQ(pixel(left + x, top + y), x >= 0 && y >= 0 && x < w && y < h ? 0xffffffff : 0)
            << name << " " << x << " " << y;
  }
}

TEST_F(PackTest, NamesFileAndLineOfAMistake) {
  // A file to write, its faulty text, and what the tool has to say about it, which may be just a
  // part of the message.
  struct Case {
    const char *file, *text, *said;
  };
  // The text said starts with the path inside the content folder and the line. Some mistakes show
  // up elsewhere than in the file written: an empty table_global.json makes the tool ask for
  // table_audio.json.
  const Case cases[] = {
      {"tables/table_x.json", "{\n\"a\": 1,\n}", "tables/table_x.json:3: "},
      {"screens/UIMain.xml", "<Node>\n<Image sprite=\"dott\"/></Node>",
       "screens/UIMain.xml:2: no such sprite: dott"},
      {"screens/UIMain.xml", "<Node>\n\n<Text text=\"paly\"/></Node>",
       "screens/UIMain.xml:3: there is no text for the term paly"},
      {"screens/UIMain.xml", "<Node>\n<Image>", "screens/UIMain.xml:2: "},
      {"screens/UIMain.xml", "<Node>\n<Image colour=\"red\"/></Node>",
       "screens/UIMain.xml:2: no such field: colour"},
      {"screens/UIMain.xml", "<Node>\n<Node base=\"Titled\" titel=\"a b\"/></Node>",
       "screens/UIMain.xml:2: no such field: titel"},
      {"screens/UIMain.xml", "<Node>\n<ScrollRect><Node name=\"contents\"/></ScrollRect></Node>",
       "screens/UIMain.xml:2: ScrollRect asks for a node named content"},
      {"screens/UIMain.xml",
       "<Node>\n<ScrollRect><ScrollRect name=\"row\"><Node name=\"content\"/></ScrollRect>"
       "<Node name=\"content\"/></ScrollRect></Node>",
       "screens/UIMain.xml:2: content of ScrollRect is bound to the content inside row"},
      {"screens/UIMain.xml",
       "<Node>\n<Button><Image sprite=\"dot\" raycast=\"false\"/><Button><Image/></Button></Button></Node>",
       "screens/UIMain.xml:2: nothing of this button takes taps"},
      {"texts/en/more.json", "{\"bye\": \"Bye\",\n\"play\": \"Start\"}",
       "texts/en/more.json:2: play is already given in "},
      {"texts/en/more.json", "{\n\"bye\": \"Bye\"}", "texts/en/more.json:2: bye has no Vietnamese text"},
      {"tables/table_map.json", "[\n{\"rest_id\": 9, \"region_id\": 4}]",
       "tables/table_map.json:2: restaurant 9 has no name: the text rest9"},
      {"tables/table_booster.json", "[{\"name\": \"cost\",\n\"cost\": \"a lot\"}]",
       "tables/table_booster.json:2: cost: not a number: a lot"},
      {"tables/table_booster.json", "[{\"cost\": 3},\n{\"cots\": 3}]",
       "tables/table_booster.json:2: no such field: cots"},
      {"tables/table_booster.json", "[{\"img\": \"dot\"},\n{\"img\": \"dott\"}]",
       "tables/table_booster.json:2: no such sprite: dott"},
      {"tables/table_booster.json", "[{\"name\": \"play\"},\n{\"name\": \"paly\"}]",
       "tables/table_booster.json:2: there is no text for the term paly"},
      {"tables/table_star_gift.json", "{\"random_rewards\": [\n{\"type\": 490}]}",
       "tables/table_star_gift.json:2: no such reward: 490"},
      {"tables/table_audio.json", "[]", "tables/table_audio.json:1: not an object"},
      {"tables/table_iap_small.json", R"({"configs": [{"pack_recommend": [7]}]})",
       "tables/table_iap_small.json:1: no such pack: 7"},
      {"tables/table_global.json", "{}", "tables/table_audio.json:1: is missing"},
      {"screens/UIMain.xml", "<Node>\n<MapButton popup=\"UIMian\"/></Node>",
       "screens/UIMain.xml:2: there is no screen UIMian"},
      {"screens/UIMain.xml", "<Node>\n<MapButton unlock=\"heartMax\"/></Node>",
       "screens/UIMain.xml:2: table_global has no condition heartMax"},
      {"sounds/Beep.sound", "voice\nnotes A4 H4", "sounds/Beep.sound:2: not a note: H4"},
      {"bundles/a.bundle", "# comment\natlas shop", "bundles/a.bundle:2: there is no "},
      {"packages/a.package", "files\nfiles levels/*.json",
       "packages/a.package:2: no file fits levels/*.json"},
      {"art/common/hat.svg", "<svg width=\"4\" height=\"4\">\n<rect tone=\"dim\"/></svg>",
       "art/common/hat.svg:2: no such tone: dim"},
      {"puppets/cook.xml", "<puppet>\n<bone name=\"b\"><sprite name=\"hat\"/></bone></puppet>",
       "puppets/cook.xml:2: no such sprite: hat"},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.said);
    // Holds nothing when the case brings a new file, and that decides below whether to restore or
    // to remove it.
    auto before = Files::Read(content + "/" + one.file);
    Add(one.file, one.text);
    // Again and again, until it is mended.
    for (int i = 0; i < 2; ++i) EXPECT_NE(Pack().find(one.said), std::string::npos);
    // Each case leaves the folder as it found it, or its mistake would also turn up in the cases
    // after it.
    before ? Add(one.file, *before) : Files::Remove(content + "/" + one.file);
  }
  // With all mistakes taken back the tool has to be content again, so a failed run leaves nothing
  // behind that spoils the next.
  EXPECT_EQ(Pack(), "");
}
