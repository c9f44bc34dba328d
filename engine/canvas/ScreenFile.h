#pragma once

#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/Node.h"

// A mistake in a screen file, with its place.
struct ScreenError : std::runtime_error {
  ScreenError(const std::string& file, int line, const std::string& what);
  std::string file;
  int line;
};

// Templates written as text. A tag is a component, its attributes are the component's fields or the node's
// own:
//   name, at "x y", size "w h", anchor ("center", "top-left", "fill", "x y", "x0 y0 x1 y1"), pivot "x y",
//   margin "left bottom right top" (for "fill"), scale, turn (degrees), active, with "OtherComponent ...".
// "Component.field" names a field of one component. A component of a namespace may have a tag such as
// "EventHT.UILeader". A field that is a reference takes a node's name; without an attribute it is bound to
// the node below that has the field's own name, which only an OptionalRef does without. style="green" on a
// tag, and base="Popup", take over an element that a file of the folder "styles" defines:
//   <Button define="green" text="OK" ...> ... <Text text="$text"/> ... <Node slot="true"/> </Button>
// Its root's attributes are also parameters for what stands below it, and the user's own elements go into its
// slot.
class ScreenFile {
 public:
  static void SetFolder(const std::string& folder);

  // The template at a path such as "Prefabs/UI/Map/UIShop"; read once. None when there is no such file;
  // throws ScreenError for one with a mistake.
  static const Node* Find(const std::string& path);
  // The names of the templates in a folder, in order.
  static std::vector<std::string> List(const std::string& path);
  // A new copy under a parent; none, with a line in the log, when the template is missing or wrong.
  static Node* Create(const std::string& path, Node* parent);
  // Reads a template from a text of the same form, such as one that was downloaded.
  static Node* Read(const std::string& text, const std::string& file);
  static void Forget();

  // Told of each node as it is made, with its line; the pack tool checks names through it.
  static inline std::function<void(Node& node, const std::string& file, int line)> onNode;
  // Told of attributes that nothing reads and references that no node answers. The game passes over most.
  static inline std::function<void(const std::string& file, int line, const std::string& what)> onMistake;
};
