#include "tools/pack/SoundRecipe.h"

#include <fmt/format.h>

#include <cmath>
#include <functional>
#include <map>
#include <sstream>
#include <stdexcept>

namespace {

using Words = std::vector<std::string>;

struct Mistake : std::runtime_error {
  using std::runtime_error::runtime_error;
};

double Number(const std::string& word) {
  size_t used = 0;
  double value = 0;
  try {
    value = std::stod(word, &used);
  } catch (const std::exception&) {
  }
  if (word.empty() || used != word.size() || !std::isfinite(value)) throw Mistake("not a number: " + word);
  return value;
}

double Within(const std::string& word, double least, double most) {
  double value = Number(word);
  if (value < least || value > most)
    throw Mistake(fmt::format("{} is not within {} and {}", word, least, most));
  return value;
}

double Pitch(const std::string& word) {
  if (word.ends_with("hz")) return Within(word.substr(0, word.size() - 2), 10, 20'000);
  static const std::map<char, int> kTones{{'C', 0}, {'D', 2}, {'E', 4}, {'F', 5},
                                          {'G', 7}, {'A', 9}, {'B', 11}};
  auto tone = word.empty() ? kTones.end() : kTones.find(word[0]);
  size_t at = 1;
  int sharp = 0;
  if (word.size() > 2 && (word[1] == '#' || word[1] == 'b')) sharp = word[at++] == '#' ? 1 : -1;
  if (tone == kTones.end() || word.size() != at + 1 || !std::isdigit(static_cast<unsigned char>(word[at])))
    throw Mistake("not a note: " + word);
  return 440 * std::exp2((tone->second + sharp - 9) / 12.0 + (word[at] - '0' - 4));
}

// Splits off what follows a mark, as the length in "C4:2".
std::string TakeAfter(std::string& word, char mark) {
  size_t at = word.rfind(mark);
  if (at == word.npos) return "";
  std::string rest = word.substr(at + 1);
  word.resize(at);
  return rest;
}

void AddNotes(SoundRecipe::Voice& voice, const Words& words, size_t from) {
  for (size_t i = from; i < words.size(); ++i) {
    std::string word = words[i];
    // A chord's blanks have cut it apart.
    while (word.starts_with('[') && word.find(']') == word.npos) {
      if (++i == words.size()) throw Mistake("a chord without its end: " + word);
      word += " " + words[i];
    }
    std::string loudness = TakeAfter(word, '*'), beats = TakeAfter(word, ':');
    SoundRecipe::Note note{voice.next, beats.empty() ? 1 : Within(beats, 0.01, 1000),
                           loudness.empty() ? 1 : Within(loudness, 0, 10)};
    if (word.starts_with('[') && word.ends_with(']')) word = word.substr(1, word.size() - 2);
    std::istringstream pitches(word);
    for (std::string pitch; pitches >> pitch;) {
      if (pitch == "-") continue;
      note.pitch = Pitch(pitch);
      voice.notes.push_back(note);
    }
    voice.next += note.beats;
  }
}

void SetWave(SoundRecipe::Voice& voice, const Words& words) {
  using Wave = SoundRecipe::Wave;
  static const std::map<std::string, Wave> kWaves{{"sine", Wave::Sine},     {"triangle", Wave::Triangle},
                                                  {"square", Wave::Square}, {"saw", Wave::Saw},
                                                  {"noise", Wave::Noise},   {"pluck", Wave::Pluck}};
  auto found = kWaves.find(words[1]);
  if (found == kWaves.end()) throw Mistake("no such wave: " + words[1]);
  voice.wave = found->second;
  if (words.size() > 2) voice.width = Within(words[2], 0.02, 0.98);
}

void SetFilter(SoundRecipe::Voice& voice, const Words& words) {
  using Filter = SoundRecipe::Filter;
  voice.filter = words[0] == "lowpass" ? Filter::Low : words[0] == "highpass" ? Filter::High : Filter::Band;
  voice.filterFrom = Within(words[1], 20, 20'000);
  voice.filterTo = words.size() > 2 ? Within(words[2], 20, 20'000) : voice.filterFrom;
}

struct Setting {
  size_t least, most;  // words after the name
  std::function<void(SoundRecipe&, const Words&)> set;
};

const std::map<std::string, Setting>& WholeSettings() {
  using R = SoundRecipe;
  static const std::map<std::string, Setting> settings{
      {"length", {1, 1, [](R& r, const Words& w) { r.length = Within(w[1], 0.01, 300); }}},
      {"tempo", {1, 1, [](R& r, const Words& w) { r.tempo = Within(w[1], 10, 1000); }}},
      {"rate", {1, 1, [](R& r, const Words& w) { r.rate = static_cast<int>(Within(w[1], 8000, 48'000)); }}},
      {"loop", {1, 1, [](R& r, const Words& w) { r.loops = w[1] == "yes"; }}},
      {"echo",
       {2, 2,
        [](R& r, const Words& w) {
          r.echoTime = Within(w[1], 0.01, 5), r.echoLoudness = Within(w[2], 0, 0.9);
        }}},
      {"reverb",
       {2, 2,
        [](R& r, const Words& w) { r.reverb = Within(w[1], 0, 1), r.reverbTime = Within(w[2], 0.05, 10); }}},
      {"voice", {0, 1, [](R& r, const Words&) { r.voices.emplace_back(); }}},
  };
  return settings;
}

const std::map<std::string, Setting>& VoiceSettings() {
  using R = SoundRecipe;
  static const std::map<std::string, Setting> settings{
      {"wave", {1, 2, [](R& r, const Words& w) { SetWave(r.voices.back(), w); }}},
      {"envelope",
       {4, 4,
        [](R& r, const Words& w) {
          auto& voice = r.voices.back();
          voice.attack = Within(w[1], 0, 60), voice.decay = Within(w[2], 0, 60),
          voice.level = Within(w[3], 0, 1), voice.release = Within(w[4], 0, 60);
        }}},
      {"pan", {1, 1, [](R& r, const Words& w) { r.voices.back().pan = Within(w[1], -1, 1); }}},
      {"add",
       {2, 2,
        [](R& r, const Words& w) {
          r.voices.back().partials.push_back({Within(w[1], 0.01, 64), Within(w[2], 0, 10)});
        }}},
      {"vibrato",
       {2, 2,
        [](R& r, const Words& w) {
          r.voices.back().vibratoRate = Within(w[1], 0, 100),
          r.voices.back().vibratoDepth = Within(w[2], 0, 24);
        }}},
      {"slide",
       {2, 2,
        [](R& r, const Words& w) {
          r.voices.back().slideBy = Within(w[1], -96, 96),
          r.voices.back().slideTime = Within(w[2], 0.001, 60);
        }}},
      {"detune", {1, 1, [](R& r, const Words& w) { r.voices.back().detune = Within(w[1], 0, 12); }}},
      {"lowpass", {1, 2, [](R& r, const Words& w) { SetFilter(r.voices.back(), w); }}},
      {"highpass", {1, 2, [](R& r, const Words& w) { SetFilter(r.voices.back(), w); }}},
      {"bandpass", {1, 2, [](R& r, const Words& w) { SetFilter(r.voices.back(), w); }}},
      {"at", {1, 1, [](R& r, const Words& w) { r.voices.back().next = Within(w[1], 0, 10'000); }}},
      {"notes", {1, 100'000, [](R& r, const Words& w) { AddNotes(r.voices.back(), w, 1); }}},
      {"repeat",
       {2, 100'000,
        [](R& r, const Words& w) {
          for (int i = static_cast<int>(Within(w[1], 1, 1000)); i > 0; --i) AddNotes(r.voices.back(), w, 2);
        }}},
  };
  return settings;
}

void ReadLine(SoundRecipe& recipe, const Words& words) {
  // The whole sound has a volume, and so has each voice.
  if (words[0] == "volume" && words.size() == 2) {
    (recipe.voices.empty() ? recipe.volume : recipe.voices.back().volume) =
        Within(words[1], 0, recipe.voices.empty() ? 1 : 10);
    return;
  }
  const auto* settings = &WholeSettings();
  auto found = settings->find(words[0]);
  if (found == settings->end()) {
    found = VoiceSettings().find(words[0]);
    if (found == VoiceSettings().end()) throw Mistake("no such setting: " + words[0]);
    if (recipe.voices.empty()) throw Mistake(words[0] + " belongs to a voice; there is none yet");
  }
  size_t count = words.size() - 1;
  if (count < found->second.least || count > found->second.most)
    throw Mistake("wrong number of words after " + words[0]);
  found->second.set(recipe, words);
}

}  // namespace

SoundRecipe SoundRecipe::Read(const std::string& file, const std::string& text) {
  SoundRecipe recipe;
  std::istringstream lines(text);
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    ++number;
    // A sharp stands within a note; a comment after a blank or at the beginning.
    for (size_t at = line.find('#'); at != line.npos; at = line.find('#', at + 1)) {
      if (at > 0 && !std::isspace(static_cast<unsigned char>(line[at - 1]))) continue;
      line.resize(at);
      break;
    }
    std::istringstream rest(line);
    Words words;
    for (std::string word; rest >> word;) words.push_back(word);
    if (words.empty()) continue;
    try {
      ReadLine(recipe, words);
    } catch (const Mistake& mistake) {
      throw std::runtime_error(fmt::format("{}:{}: {}", file, number, mistake.what()));
    }
  }
  bool isSilent = true;
  for (const Voice& voice : recipe.voices) isSilent &= voice.notes.empty();
  if (isSilent) throw std::runtime_error(fmt::format("{}:{}: there is no note in it", file, number));
  return recipe;
}
