// Screens, puppets and records that come from outside and mean harm, or are merely damaged.

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <unistd.h>

#include <ctime>
#include <filesystem>
#include <ranges>
#include <regex>
#include <set>

#include "engine/canvas/ScreenFile.h"
#include "engine/canvas/Stage.h"
#include "engine/canvas/Text.h"
#include "engine/data/Files.h"
#include "engine/data/OrderedMap.h"
#include "engine/draw/Renderer.h"
#include "engine/effects/PuppetData.h"
#include "tests/Play.h"

namespace {

long MostMegabytes() {
  rusage used{};
  getrusage(RUSAGE_SELF, &used);
  return used.ru_maxrss / 1024;
}

std::string Repeated(int times, const std::string& text) {
  std::string all;
  for (int i = 0; i < times; ++i) all += text;
  return all;
}
std::string Nested(const std::string& tag, int depth) {
  return Repeated(depth, "<" + tag + " name=\"a\">") + Repeated(depth, "</" + tag + ">");
}

// Opens a screen, and draws it for a while.
void Show(const std::string& text) {
  std::unique_ptr<Node> screen(ScreenFile::Read(text, "outside"));
  World::Instantiate(*screen, &World::SceneRoot());
  Painter painter;
  SoftRenderer renderer;
  for (int i = 0; i < 3; ++i) {
    App::Step(0.1);
    Stage::Draw(painter);
    renderer.Render(painter, {0, 0, 0, 1});
  }
}
void ReadPuppet(const std::string& text) { PuppetData::Read(text, "outside"); }
void ReadRecords(const std::string& text) {
  EXPECT_EQ((FromJson<OrderedMap<std::string, int>>(text).Count()), 200'000);
}

}  // namespace

// Each is answered at once and without much memory: refused with its place, or cut down to what a screen can
// need.
TEST(Outside, HarmfulScreensAreAnsweredAtOnce) {
  struct Case {
    const char* what;
    void (*take)(const std::string&);
    std::string text;
    const char* refusal = "";
  };
  std::string keys;
  for (int i = 0; i < 200'000; ++i) keys += (i ? ",\"" : "\"") + std::to_string(i) + "\":1";
  const std::string words = Repeated(10'000, "word "), shadow = "shadow=\"#000000\" outline=\"#000000\" ";
  const Case cases[] = {
      {"nested nodes", Show, Nested("Node", 20'000), "outside:1: nested too deeply"},
      {"endless nodes", Show, "<Node>" + Repeated(200'000, "<Node/>") + "</Node>",
       "outside:1: too many nodes"},
      {"nested bones", ReadPuppet, "<puppet>" + Nested("bone", 20'000) + "</puppet>",
       "outside:1: too many bones"},
      {"200,000 keys", ReadRecords, "{" + keys + "}"},
      {"a long label", Show, "<Text size=\"800 400\" minSize=\"10\" text=\"" + words + "\"/>"},
      {"a long line", Show, "<Text wrap=\"false\" fontSize=\"1e9\" text=\"" + words + "\"/>"},
      {"signs without a direction", Show, "<Text text=\"" + Repeated(50'000, "!") + "\"/>"},
      {"a burst", Show, "<Particles burst=\"2000000000\"/>"},
      {"a rate", Show, "<Particles rate=\"1e12\"/>"},
      {"lines far apart", Show, "<Text lineSpacing=\"1e7\" text=\"a b\"/>"},
      {"a wide outline", Show, "<Text " + shadow + "outlineWidth=\"20000\" text=\"a\"/>"},
      {"a far shadow", Show, "<Text " + shadow + "shadowOffset=\"1e9 1e9\" text=\"a\"/>"},
      {"a huge label", Show, "<Text scale=\"1e9\" size=\"1e9 1e9\" text=\"a\"/>"},
      {"cells of no size", Show, "<GridLayout cell=\"0 0\" size=\"1e9 1e9\"><Node/><Node/></GridLayout>"},
      {"no number", Show, "<Text fontSize=\"nan\" text=\"a\"/>", "outside:1: fontSize: not a number: nan"},
  };
#ifdef __SANITIZE_ADDRESS__
  constexpr long kMegabytes = 400;  // it keeps what was freed, to find who uses it still
  constexpr double kSeconds = 8;    // and looks at each access
#else
  constexpr long kMegabytes = 100;
  constexpr double kSeconds = 5;  // a busy machine takes two for what is done in half a one
#endif
  for (const Case& one : cases) {
    SCOPED_TRACE(one.what);
    Play play;
    play.RunEngine([&] {
      alarm(60);  // for one that never ends
      long before = MostMegabytes();
      std::clock_t start = std::clock();  // of work: others may be busy too
      std::string refusal;
      try {
        one.take(one.text);
      } catch (const std::exception& error) {
        refusal = error.what();
      }
      EXPECT_EQ(refusal, one.refusal);
      EXPECT_LT(static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC, kSeconds);
      EXPECT_LT(MostMegabytes() - before, kMegabytes);
    });
  }
}

TEST(Outside, OfRepeatedKeysTheLastCountsInTheFirstsPlace) {
  for (int others : {1, 100}) {  // large objects are looked through in another way
    std::string more;
    for (int i = 0; i < others; ++i) more += ",\"k" + std::to_string(i) + "\":0";
    Json read = Json::Parse("{\"a\":{\"x\":1},\"b\":1" + more + ",\"a\":2,\"a\":3}");
    EXPECT_EQ(read.Write(), "{\"a\":3,\"b\":1" + more + "}");
  }
}

// Whatever a downloaded screen lacks ends the callbacks that ask for it, and nothing else: every screen of
// the game, without anything in it.
TEST(Outside, ScreensThatLackTheirElementsDoNotEndTheGame) {
  std::string folder = ContentFolder() + "/screens/";
  std::set<std::string> tags{"<LoadingController><Image name=\"imgFillAmount\"/></LoadingController>"};
  const std::regex firstTag("<([A-Za-z.]+)");
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    std::string text = Files::Read(entry.path()).value_or("");
    std::smatch tag;
    if (std::regex_search(text, tag, firstTag) && ComponentRegistry::Find(tag.str(1)))
      tags.insert("<" + tag.str(1) + " with=\"Canvas\"/>");
  }
  ASSERT_GT(tags.size(), 30u);
  // Several in a run of the game, which takes longer to start than they do.
  for (auto tag = tags.begin(); tag != tags.end();) {
    auto first = tag;
    tag = std::next(tag, std::min<ptrdiff_t>(16, std::distance(tag, tags.end())));
    Play play;
    play.Run([&] {
      for (const std::string& text : std::ranges::subrange(first, tag)) {
        std::fprintf(stderr, "%s\n", text.c_str());  // the last one ended the game
        std::unique_ptr<Node> screen(ScreenFile::Read(text, "outside"));
        Ref<Node> made = World::Instantiate(*screen, &World::PersistentRoot());
        Driver::Wait(2);
        World::Destroy(made);
        Driver::Wait(0.5);
      }
    });
  }
}
