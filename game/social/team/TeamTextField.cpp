/*
 * Cleans a team's name or description while it is typed, and judges names. OnText mends one kind
 * of thing per call: unwanted letters, then spaces at the start, then double spaces. SetText
 * brings it back for the next, and onChecked is called only when nothing is left to mend. Taking
 * out a letter may leave two spaces together, which a later call then finds.
 */
#include "game/social/team/TeamTextField.h"

#include <algorithm>

#include "engine/data/Unicode.h"
#include "game/data/tables/TableSocial.h"
#include "game/social/SocialManager.h"

namespace Social {

COMPONENT(TeamTextField);

InputField& TeamTextField::field() const { return Present(GetComponent<InputField>()); }

void TeamTextField::OnCreate() {
  const TableSocial& limits = *SocialManager::TableConfigs;
  field().limit = isName ? limits.teamNameMaxLength : limits.teamDescMaxLength;
  field().onChange.Add({this, &TeamTextField::OnText});
  field().onFocus.Add({this, &TeamTextField::OnFocus});
}

// A description is prose.
static bool IsPunctuation(char32_t character) {
  return std::u32string_view(U"!()[]").find(character) != std::u32string_view::npos;
}

// As the server counts: nobody sees a space at the end.
static int LengthOfName(std::string name) {
  while (name.ends_with(' ')) name.pop_back();
  return InputField::LengthOf(name);
}

void TeamTextField::OnText(const std::string& value) {
  std::vector<char32_t> letters = Unicode::Decode(value);
  auto isUnwanted = [this](char32_t letter) {
    return SocialManager::IsInvalidCharacter(letter) && (isName || !IsPunctuation(letter));
  };
  // Each of these steps sets the text anew, and so comes back here with the next one.
  if (std::erase_if(letters, isUnwanted)) return SetText(Unicode::Encode(letters));
  if (value.starts_with(' ')) {
    SocialManager::ShowErrorNotice("Social/create_team_typing_error_notice");
    // In a text of nothing but spaces the search gives npos, which min turns into the size, so
    // substr returns an empty text and doesn't throw.
    return SetText(value.substr(std::min(value.find_first_not_of(' '), value.size())));
  }
  if (size_t pair = value.find("  "); pair != value.npos) {
    SocialManager::ShowErrorNotice("Social/create_team_typing_error_notice");
    std::string single = value;
    // One pass may not be enough: three spaces in a row become two, since the search goes on
    // behind the erased place. The call that SetText causes then makes them one.
    for (; pair != single.npos; pair = single.find("  ", pair + 1)) single.erase(pair, 1);
    return SetText(single);
  }
  onChecked();
}

void TeamTextField::OnFocus(bool isFocused) {
  if (field().placeholder) field().placeholder->node().SetActive(!isFocused && text().empty());
}

bool TeamTextField::IsValidName() const {
  const TableSocial& limits = *SocialManager::TableConfigs;
  // Spaces at the end don't count, so three letters and two spaces have length 3.
  int length = LengthOfName(text());
  return !text().empty() && length >= limits.teamNameMinLength && length <= limits.teamNameMaxLength &&
         !SocialManager::HasSpecialChars(text());
}

void TeamTextField::TellWhatIsMissing(const char* emptyKey, const char* shortKey) const {
  // Returns here so that an empty name gets one notice and not the one for short names too.
  if (text().empty()) return SocialManager::ShowErrorNotice(emptyKey);
  if (LengthOfName(text()) < SocialManager::TableConfigs->teamNameMinLength)
    SocialManager::ShowErrorNotice(shortKey);
}

}  // namespace Social
