/*
 * Reads screens from text and checks the nodes and components that come out: styles with
 * parameters and a slot, classes that share a short name, and the messages for mistakes. The style
 * test writes its own file and must call SetFolder before Read, while the others need no folder.
 */
#include "engine/canvas/ScreenFile.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "tests/engine/canvas/Widgets.h"

TEST(ScreenFile, WhatAUserWritesGoesIntoTheStylesSlot) {
  EngineTest engine;
  std::string folder = App::Settings().data + "/screens";
  std::filesystem::create_directories(folder + "/styles");
  std::ofstream(folder + "/styles/kit.xml") << R"(<styles>
      <Node define="Frame" label="txtTitle" title="none"><Node name="root"><Node name="inside" slot="true"/></Node>
        <Text name="$label" text="$title"/></Node>
      <Node define="Wide" base="Frame" title="wide"/></styles>)";
  ScreenFile::SetFolder(folder);
  std::unique_ptr<Node> made(ScreenFile::Read(
      R"(<Node><Node base="Wide" name="a" label="txtA"><Text name="own" text="$title"/></Node><Text name="next"/></Node>)",
      "test"));
  ASSERT_TRUE(made->Find("a/root/inside/own"));
  // The label given at the place of use replaces $label. The title is not given there, so it comes
  // from Wide, which overrides the "none" of Frame.
  EXPECT_EQ(made->Find("txtA")->GetComponent<Text>()->text, "wide");
  EXPECT_EQ(made->Find("own")->GetComponent<Text>()->text, "");  // the style's parameters are not the user's
  EXPECT_EQ(made->Find("next")->parent(), made.get());
}

namespace {
namespace Shop {
struct Sign : Component {
  int price = 0;
  FIELDS(Sign, price)
};
}  // namespace Shop
namespace Event {
struct Sign : Component {
  int price = 0;
  Ref<Shop::Sign> other;
  FIELDS(Sign, price, other)
};
}  // namespace Event
COMPONENT(Shop::Sign);
COMPONENT(Event::Sign);
}  // namespace

TEST(ScreenFile, TellsClassesOfOneNameApartByTheirNamespaces) {
  EngineTest engine;
  // Both components on the outer node have a price, so the attribute needs the full class name,
  // while other exists in one of them and does without. The reference must reach the child with
  // price 3, not the neighbour with price 2.
  std::unique_ptr<Node> made(ScreenFile::Read(
      R"(<Event.Sign with="Shop.Sign" Event.Sign.price="1" Shop.Sign.price="2" other="Sign"><Shop.Sign price="3"/></Event.Sign>)",
      "test"));
  EXPECT_EQ(made->GetComponent<Event::Sign>()->price, 1);
  EXPECT_EQ(made->GetComponent<Shop::Sign>()->price, 2);
  EXPECT_EQ(made->GetComponent<Event::Sign>()->other->price, 3);
  // Registering a name twice ends the process, so the check runs in a child process. The message
  // has to name both places.
  EXPECT_EXIT(ComponentRegistry::Add(ComponentTypeOf<Shop::Sign>(), "Second.cpp", 7),
              testing::ExitedWithCode(1),
              "Second.cpp:7: a component named Shop.Sign is already registered at .*ScreenFile_test.cpp:");
}

TEST(ScreenFile, NamesTheLineOfAMistake) {
  EngineTest engine;
  struct {
    const char *text, *what;
  } cases[] = {{"<Node>\n<Imag/></Node>", "test:2: no such component: Imag"},
               {"<Node>\n\n<Image colour=\"red\"/></Node>", "test:3: no such field: colour"},
               {"<Node>\n<Image size=\"big\"/></Node>", "test:2: size: not a number: big"},
               {"<Node style=\"x\">\n</Node>", "test:1: no such style: Node x"}};
  for (const auto& test : cases) {
    try {
      std::unique_ptr<Node> made(ScreenFile::Read(test.text, "test"));
      ADD_FAILURE() << "accepted: " << test.text;
    } catch (const ScreenError& error) {
      EXPECT_STREQ(error.what(), test.what);
    }
  }
}
