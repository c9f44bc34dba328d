/*
 * Describes tutorials as data: where each one belongs, the conditions under which it shows, and
 * its ordered steps. A TutorialData owns its TutorialStep list, and the table hands out the list
 * of tutorials through Content(). Switches are ints instead of bools, and the defaults decide what
 * a step does when it leaves a setting out.
 */
#pragma once

#include <string>
#include <vector>

#include "game/data/tables/TableBase.h"

// Numbered from 0 in this order, MAP being 0 and DECO_PLAY 8. Inserting a name in the middle would
// change the meaning of numbers already in use.
enum class TUTORIAL_LOCATION {
  MAP,
  LEVEL_GOAL,
  UPGRADE,
  DECO,
  STAR_GIFT_BOX,
  WIN,
  ACHIEVEMENT,
  GAMELOSE,
  DECO_PLAY
};

// One step of a tutorial: up to three lit places, a hand and a speech bubble.
struct TutorialStep {
  std::string start_tut_action;
  int allow_tap_bg = 0;
  std::string obj_focus;
  int w_focus = 0;
  // On by default, like is_circle2 and is_circle3, so a step must set 0 to go without it.
  int is_circle = 1;
  int h_focus = 0;
  // The second and third places are off by default, and their sizes start at -1, which tells an
  // unset size from the 0 that the first place starts with.
  int enable_focus2 = 0;
  int w_focus2 = -1;
  int h_focus2 = -1;
  std::string obj_focus2;
  int is_circle2 = 1;
  std::string action_name2;
  int enable_focus3 = 0;
  int w_focus3 = -1;
  int h_focus3 = -1;
  std::string obj_focus3;
  int is_circle3 = 1;
  std::string action_name3;
  int content = 0;
  float delay_focus = 0;
  float delay_show = 0;
  int enable_overlay = 0;
  int show_bubble = 0;
  int hand_dir = 0;
  int is_hand = 0;
  std::string action_name;
  std::string bg_action_name;
  std::string key_multi;
  float pos_bubbleX = 0;
  float pos_bubbleY = 0;
  int show_tap = 0;
  // Starts at 1, unlike show_tap and show_bubble, so leaving it out keeps it on.
  int show_blur = 1;
  int delay_show_blur = 0;
  int use_ipad_pos = 0;
  float pos_bubbleX_ipad = 0;
  float pos_bubbleY_ipad = 0;
  // A plain int, so nothing here checks that the number is one of FaceType.
  int face_type = 0;  // FaceType
  int face_dir = 0;   // FaceDirection
  int auto_next_step = 0;
  int force_save_key = 0;
  int check_hold = 0;
  std::string action_start;
  // Names each member once more; a new setting has to be added here as well as above.
  FIELDS(TutorialStep, start_tut_action, allow_tap_bg, obj_focus, w_focus, is_circle, h_focus, enable_focus2,
         w_focus2, h_focus2, obj_focus2, is_circle2, action_name2, enable_focus3, w_focus3, h_focus3,
         obj_focus3, is_circle3, action_name3, content, delay_focus, delay_show, enable_overlay, show_bubble,
         hand_dir, is_hand, action_name, bg_action_name, key_multi, pos_bubbleX, pos_bubbleY, show_tap,
         show_blur, delay_show_blur, use_ipad_pos, pos_bubbleX_ipad, pos_bubbleY_ipad, face_type, face_dir,
         auto_next_step, force_save_key, check_hold, action_start)
};

// A tutorial of the screens around the levels, and what triggers it.
struct TutorialData {
  int id = 0;
  std::string save_key;
  std::string save_key2;
  int res_id = 0;
  int region_id = 0;
  int res_id2 = 0;
  int level_show2 = 0;
  // Without a value this is MAP, the entry numbered 0.
  TUTORIAL_LOCATION location{};
  int level_show = 0;
  int check_unlock = 0;
  int check_type = 0;
  int end_tut_action = 0;
  std::vector<TutorialStep> steps;
  FIELDS(TutorialData, id, save_key, save_key2, res_id, region_id, res_id2, level_show2, location, level_show,
         check_unlock, check_type, end_tut_action, steps)
};

struct TableTutorialMap : ConfigTable<TableTutorialMap> {
  static constexpr const char* FILE_NAME = "table_tutorial_map.json";
  int unlockAt = 0;
  std::vector<TutorialData> configs;
  auto& Content() { return configs; }
};
