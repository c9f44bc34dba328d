#pragma once

// Whether one of the game's fonts has the letter. Others are drawn as empty boxes.
bool FontsHave(char32_t letter);
