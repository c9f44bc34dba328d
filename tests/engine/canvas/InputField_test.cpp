/*
 * Checks how an input field edits, limits and reports its text. The fixture logs change, submit
 * and end of editing into one string, so the tests see the order of the calls as well as their
 * content. A field takes typing only while it has the focus, which a tap, Activate or the tab key
 * gives it.
 */
#include "engine/canvas/InputField.h"

#include <gtest/gtest.h>

#include "tests/engine/canvas/Widgets.h"

namespace {

struct Fixture : testing::Test {
  std::string log;
  EngineTest engine;
  Ref<InputField> field;

  Fixture() {
    Node& screen = ShowScreen(R"(<InputField name="field" with="Image" size="300 60">
        <Text name="text" size="280 50" align="start" wrap="false"/><Text name="placeholder" size="280 50" text="Your name"/></InputField>)");
    field = screen.Find("field")->GetComponent<InputField>();
    field->onChange.Add([this](const std::string& text) { log += "[" + text + "]"; });
    field->onEndEdit.Add([this](const std::string& text) { log += "end:" + text; });
    field->onSubmit.Add([this](const std::string& text) { log += "submit:" + text + " "; });
  }
};
using InputFieldTest = Fixture;

}  // namespace

TEST_F(InputFieldTest, TakesWhatIsTypedWhereTheCaretStands) {
  EXPECT_TRUE(Driver::IsShown("placeholder"));
  // Without a focused field there is nowhere for the text to go, and the driver reports that.
  EXPECT_THROW(Driver::Type("x"), DriverError);
  Driver::Tap("field");
  Driver::Type("Phở");
  EXPECT_FALSE(Driver::IsShown("placeholder"));
  // The caret steps back over the last letter, so backspace takes the "h" before it and "c" goes
  // in there.
  Input::PressKey(Input::Key::Left);
  Input::PressKey(Input::Key::Backspace);
  Driver::Type("c");
  EXPECT_EQ(field->value, "Pcở");
  EXPECT_EQ(Driver::TextOf("field/text"), "Pcở");
  log.clear();
  Input::PressKey(Input::Key::Enter);
  EXPECT_EQ(log, "submit:Pcở end:Pcở");
  EXPECT_FALSE(field->IsFocused());
}

TEST(InputFields, WhatIsTypedAfterTabIsTheNextFields) {
  EngineTest engine;
  Node& form = ShowScreen(R"(<Node>
      <InputField name="name" with="Image" size="300 60"><Text name="text" size="280 50"/></InputField>
      <InputField name="password" with="Image" at="0 -90" size="300 60" secret="true"><Text name="text" size="280 50"/></InputField>
    </Node>)");
  Driver::Tap("name");
  Driver::Type("Ann");
  Driver::PressKey("tab");
  Driver::Type("secret");
  Driver::PressKey("tab");  // there is no third one
  EXPECT_EQ(form.Find("name")->GetComponent<InputField>()->value, "Ann");
  EXPECT_EQ(form.Find("password")->GetComponent<InputField>()->value, "secret");
}

TEST_F(InputFieldTest, CountsAsTheServerDoesAndNeverCutsALetter) {
  field->limit = 5;
  field->SetText("ab😀😀");  // an emoji counts twice
  // Two letters and one emoji make 4 of 5. The second emoji would make 6 and is dropped whole, not
  // halved.
  EXPECT_EQ(field->value, "ab😀");
  field->Activate();
  Input::PressKey(Input::Key::Home);
  Driver::Type("xyz");
  // One unit was left, so "x" fits and the rest is refused.
  EXPECT_EQ(field->value, "xab😀");
  field->limit = 0;
  field->numeric = true;
  field->SetText("-1a2-3");
  // A minus is kept only in front; letters go.
  EXPECT_EQ(field->value, "-123");
}

TEST_F(InputFieldTest, ListenersMayRewriteTheTextAndHearOnlyOfDifferences) {
  field->onChange.Add([this](const std::string& text) {
    if (text.starts_with(" ")) field->SetText(text.substr(1));
  });
  field->Activate();
  Driver::Type(" a");
  // The fixture's listener was added first and logs the text before it is rewritten. The inner
  // SetText then calls both again with "a", which no longer begins with a space, so it ends there.
  EXPECT_EQ(log, "[ a][a]");
  field->SetText("a");
  EXPECT_EQ(log, "[ a][a]");
  field->node().SetActive(false);
  EXPECT_EQ(log, "[ a][a]end:a");
}
