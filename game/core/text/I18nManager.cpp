/*
 * Keeps the translations of one language in memory and binds labels to terms. OnCreate picks the
 * language and Use loads its files, hooks TranslateLabel into Text and announces the change. A
 * label stores its term and values in one marked text, which SetLabelTerm writes with Bind and
 * TranslateLabel takes apart with Unbind whenever the text is to be shown. The language and the
 * table are shared by the whole file, and the language is null until OnCreate has run.
 */
#include "game/core/text/I18nManager.h"

#include <filesystem>
#include <unordered_map>

#include "engine/app/App.h"
#include "engine/canvas/Text.h"
#include "engine/data/DamagedFile.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/data/Names.h"
#include "engine/data/SettingsStore.h"
#include "engine/device/Device.h"
#include "game/core/OfDevice.h"

COMPONENT(I18nManager);

namespace {

constexpr const char* kLanguageKey = "language";
OF_DEVICE(kLanguageKey);
struct Language {
  const char *name, *folder;
};
// The first entry is the one OnCreate falls back to. The names are what is saved as the setting,
// so renaming one would lose the choice of players who have it.
constexpr Language kLanguages[] = {{"English", "en"}, {"Vietnamese", "vi"}};

const Language* language = nullptr;
std::unordered_map<std::string, std::string> translations;

// All files of a language's folder together; each is an object of terms.
void ReadTexts() {
  translations.clear();
  std::error_code error;
  std::string folder = App::Settings().content + "/texts/" + language->folder;
  for (const auto& entry : std::filesystem::directory_iterator(folder, error)) {
    if (entry.path().extension() != ".json") continue;
    // Caught for each file, so a damaged one is told of and the others are still read.
    try {
      Json texts = Json::Parse(Files::Read(entry.path()).value_or(""));
      // emplace keeps the first text of a term. The order of files in a folder is not fixed, so a
      // term should stand in one file only.
      for (auto& [term, text] : texts.Members()) translations.emplace(term, text.AsText());
    } catch (const std::exception& problem) {
      DamagedFile::Tell(entry.path().string() + " : " + problem.what());
    }
  }
}

const std::string* FindTranslation(const std::string& term) {
  auto found = translations.find(term);
  // An empty translation counts as missing, and the term itself is shown.
  return found == translations.end() || found->second.empty() ? nullptr : &found->second;
}

std::string Translated(const std::string& term, const I18nParams& params) {
  const std::string* translation = FindTranslation(term);
  if (!translation) return term;
  std::string text = *translation;
  // The values go in one after another, so a value that itself holds "{[NUM]}" is filled too if
  // NUM comes later in the list.
  for (const auto& [name, value] : params) ReplaceAll(text, "{[" + name + "]}", value);
  I18nManager::fillRuleNumbers(text);
  return text;
}

// A label keeps its term and the values for its places in one text, so that it can be translated again at any
// time: the term, then names and values, with this mark between them.
constexpr char kMark = '\x1f';

// The term "coins" with NUM as 5 becomes "coins", mark, "NUM", mark, "5".
std::string Bind(const std::string& term, const I18nParams& params) {
  std::string bound = term;
  for (const auto& [name, value] : params) {
    bound += kMark + name + kMark;
    // A mark inside a value would shift the pairs when Unbind splits the text, so it is dropped.
    for (char character : value)
      if (character != kMark) bound += character;
  }
  return bound;
}

I18nParams Unbind(const std::string& bound, std::string& term) {
  std::vector<std::string> parts(1);
  for (char character : bound)
    if (character == kMark)
      parts.emplace_back();
    else
      parts.back() += character;
  term = parts[0];
  I18nParams params;
  // Parts are taken in twos after the term; a name left without a value is ignored.
  for (size_t i = 1; i + 1 < parts.size(); i += 2) params.emplace_back(parts[i], parts[i + 1]);
  return params;
}

std::string TranslateLabel(const std::string& bound) {
  if (bound.find(kMark) == bound.npos) return Translated(bound, {});
  std::string term;
  I18nParams params = Unbind(bound, term);
  return Translated(term, params);
}

// The order matters: ReadTexts needs the language set, and the labels may only hear of the change
// once the new table and the translator are in place.
void Use(const Language& chosen) {
  language = &chosen;
  ReadTexts();
  Text::translate = TranslateLabel;
  Text::LanguageChanged();
}

}  // namespace

void I18nManager::OnCreate() {
  SingletonPersistent::OnCreate();
  // A second copy of the singleton must not load the texts again.
  if (instance.Get() != this) return;
  std::string saved = SettingsStore::GetString(kLanguageKey);
  if (saved.empty() && Device::Info().language == SystemLanguage::Vietnamese) saved = "Vietnamese";
  const Language* chosen = &kLanguages[0];
  // A saved name that is not in the list leaves English chosen.
  for (const Language& known : kLanguages)
    if (saved == known.name) chosen = &known;
  Use(*chosen);
}

std::string I18nManager::GetTextI18n(const std::string& term, const I18nParams& paramValues) {
  return Translated(term, paramValues);
}

bool I18nManager::CheckTermExist(const std::string& term) { return translations.contains(term); }

void I18nManager::SetLabelTerm(Text* label, const std::string& newTerm, const I18nParams& paramValues,
                               bool disableBestFit) {
  Present(label);
  if (newTerm.empty() || !CheckTermExist(newTerm)) {
    if (!newTerm.empty()) Log::Error("Term not Existed : " + newTerm);
    label->SetText(newTerm);
    return;
  }
  // Values that are not named now stay as they were.
  std::string oldTerm;
  // The label's present text holds the earlier values. With NUM at 5 and MAX at 9, a call that
  // names only NUM as 6 keeps MAX at 9.
  I18nParams params = Unbind(label->text, oldTerm);
  for (const auto& [name, value] : paramValues) {
    auto same =
        std::find_if(params.begin(), params.end(), [&](const auto& param) { return param.first == name; });
    if (same == params.end())
      params.emplace_back(name, value);
    else
      same->second = value;
  }
  // A label of size 40 may shrink to 24; a smallest size set before is kept.
  if (!disableBestFit && label->minSize <= 0) label->minSize = label->fontSize * 0.6f;
  label->SetTerm(Bind(newTerm, params));
}

std::string I18nManager::GetCurrentLanguage() { return language->name; }

void I18nManager::ChangeLanguage(const std::string& newLanguage) {
  for (const Language& known : kLanguages) {
    if (newLanguage != known.name) continue;
    SettingsStore::SetString(kLanguageKey, newLanguage);
    // Choosing the language already in force saves the choice but reads no files.
    if (language != &known) Use(known);
  }
}
