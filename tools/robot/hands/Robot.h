#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/object/Node.h"

class CustomerController;
class TouchArea;

// Plays a level through taps, as a middling player does. It learns from the kitchen itself which press leads
// from which state of a dish to which, so it cooks in any restaurant. It looks only at what is seen: the
// dishes in the bubbles and what stands in each place.
class Robot {
 public:
  // Learns the kitchen that is shown; what is locked in this level is left out.
  Robot();

  // Presses what helps most just now; false when there is nothing to do.
  bool Act();

  int Taps() const { return taps_; }
  // What it wanted to press and could not, since something else lies over it; by name.
  const std::set<std::string>& Covered() const { return covered_; }

 private:
  // How a place of a group comes from one state to the next. Without a presser it takes only time.
  struct Step {
    std::string from, to;
    TouchArea* press = nullptr;
    Node* presser = nullptr;  // what is pressed, when it must first be in a certain state itself
    std::vector<std::string> mustBe;
    std::vector<std::pair<std::string, std::string>> changes;  // all that the same press may do to the group
    class ItemProducer* machine = nullptr;                     // what the press starts
  };
  // Places that are filled alike, as the pans of a stove.
  struct Group {
    std::vector<Node*> places;
    std::vector<Step> steps;
    std::set<std::string> served;  // states in which a place is a dish
    std::string rest;              // how a place is before anything is done with it
  };
  // A thing that gives a dish when it is pressed.
  struct Server {
    std::string food;
    TouchArea* press;
    Node* place;        // in a group, when it must be made first
    std::string state;  // in which it is that dish
    class DrinkMachineSingle* machine = nullptr;
    std::vector<Node*> glasses;  // one must be full
  };
  enum class Progress { Pressed, Waits, Stuck };

  void LearnPlaces();
  void LearnSteps();
  void LearnServers();
  Group* GroupOf(const Node* place);
  Group* GroupNamed(const std::string& name);

  std::vector<CustomerController*> Waiting() const;
  bool ServeReady(const std::vector<std::string>& wanted);
  bool ClearAway();
  bool PrepareAhead();
  Progress Make(const std::string& food);
  // While its place is busy, gets ready what will go there, unless that would burn.
  Progress LayOut(Group& group, const std::string& state);
  // Brings a free place of the group nearer to one of these states. `found` is one that is already there.
  Progress Bring(Group& group, const std::set<std::string>& states, Node** found = nullptr, int depth = 0);
  Progress Do(Group& group, const Step& step, Node* place, int depth);
  static std::map<std::string, int> Distances(const Group& group, const std::set<std::string>& states);
  static bool WouldTake(const Group& group, const Step& step, const Node* place);

  bool Press(TouchArea& area, bool twice = false);

  std::map<std::string, Group> groups_;  // by the name of their node
  std::map<const Node*, Group*> groupOf_;
  std::vector<Server> servers_;
  std::set<const Node*> taken_;  // in this look: places that already serve a purpose
  std::set<std::string> seen_;   // dishes that were ordered in this level
  std::set<std::string> covered_;
  int taps_ = 0;
};
