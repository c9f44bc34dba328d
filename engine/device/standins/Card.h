#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/object/Node.h"

// A screen of the phone, not of the game, over everything else: a file of the folder Device among the
// screens.
class Card {
 public:
  Card() = default;
  // Texts by the names of their nodes.
  Card(const std::string& screen, const std::vector<std::pair<std::string, std::string>>& texts);

  void SetText(const std::string& name, const std::string& text) const;
  void SetTerm(const std::string& name, const std::string& term) const;  // in the player's language
  void Show(const std::string& name, bool shown) const;
  void OnTap(const std::string& button, std::function<void()> action) const;
  void Close();
  bool IsOpen() const { return static_cast<bool>(root_); }
  Node* root() const { return root_.Get(); }

  // A line at the top of the screen for some seconds; it is in nobody's way. The title may be a term.
  static void Banner(const std::string& title, const std::string& text);

 private:
  Ref<Node> root_;
};

// Calls back after a while on the real clock.
void After(double seconds, std::function<void()> action);
