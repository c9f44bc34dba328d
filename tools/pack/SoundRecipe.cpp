/*
 * Reads the text of a sound recipe into a SoundRecipe. Read strips comments and splits each line
 * into words, and ReadLine finds the first word in one of two tables, checks the number of words
 * and runs the setting's function. Settings of a voice change the voice begun last, so the order
 * of lines matters. Notes are put at voice.next, which moves on with each of them, and those
 * written as steps are looked up in the chords read so far. Errors are thrown as Mistake, to which
 * Read adds file and line.
 */
#include "tools/pack/SoundRecipe.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <sstream>
#include <stdexcept>
#include <string_view>

namespace {

using Words = std::vector<std::string>;

// A type of its own, so that Read adds a place only to errors in the recipe and lets others
// through unchanged.
struct Mistake : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// The whole word must be a number: "1.5x" stops after 3 of 4 characters and is refused. When stod
// throws, used stays 0 and the same check catches it. An empty word would pass that check and
// "inf" is a number to stod, so both are tested apart.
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

// Both limits are allowed. The comparisons can be relied on because Number lets no NaN through.
double Within(const std::string& word, double least, double most) {
  double value = Number(word);
  if (value < least || value > most)
    throw Mistake(fmt::format("{} is not within {} and {}", word, least, most));
  return value;
}

// Takes "440hz", or a letter, perhaps a sign, and one digit for the octave. A4 gives 440; Bb3 is
// 11 - 1 - 9 = 1 half tone above A and one octave down, so 440 * 2^(1/12 - 1), about 233.
double Pitch(const std::string& word) {
  if (word.ends_with("hz")) return Within(word.substr(0, word.size() - 2), 10, 20'000);
  static const std::map<char, int> kTones{{'C', 0}, {'D', 2}, {'E', 4}, {'F', 5},
                                          {'G', 7}, {'A', 9}, {'B', 11}};
  auto tone = word.empty() ? kTones.end() : kTones.find(word[0]);
  size_t at = 1;
  int sharp = 0;
  // Moves at on to the digit only if there is a sign. A word of two characters is left alone, so
  // "C#" fails below for want of an octave.
  if (word.size() > 2 && (word[1] == '#' || word[1] == 'b')) sharp = word[at++] == '#' ? 1 : -1;
  if (tone == kTones.end() || word.size() != at + 1 || !std::isdigit(static_cast<unsigned char>(word[at])))
    throw Mistake("not a note: " + word);
  return 440 * std::exp2((tone->second + sharp - 9) / 12.0 + (word[at] - '0' - 4));
}

// Half tones above C, and what follows the letter and its sign.
int Tone(std::string_view& word) {
  // From A to G, as the index is the letter's distance from A.
  static constexpr int kTones[] = {9, 11, 0, 2, 4, 5, 7};
  if (word.empty() || word[0] < 'A' || word[0] > 'G') throw Mistake("not a chord: " + std::string(word));
  int tone = kTones[word[0] - 'A'];
  word.remove_prefix(1);
  if (word.starts_with('#') || word.starts_with('b')) {
    // A flat adds 11 instead of taking 1 away, so the sum is never negative: Cb is 0 + 11 = 11,
    // and B# is 12, which becomes 0.
    tone += word[0] == '#' ? 1 : 11;
    word.remove_prefix(1);
  }
  return tone % 12;
}

// Tone eats the root from the front of word, and what stands before a slash names the kind.
// "Am7/G" has root 9, kind "m7", tones 9, 12, 16, 19 and bass 7. Tones may pass 11, because
// Nearest folds them into an octave later.
SoundRecipe::Chord ReadChord(std::string_view word) {
  static const std::map<std::string_view, std::vector<int>> kKinds{
      {"", {0, 4, 7}},          {"m", {0, 3, 7}},        {"7", {0, 4, 7, 10}},    {"m7", {0, 3, 7, 10}},
      {"maj7", {0, 4, 7, 11}},  {"6", {0, 4, 7, 9}},     {"m6", {0, 3, 7, 9}},    {"dim", {0, 3, 6, 9}},
      {"sus", {0, 5, 7}},       {"7sus", {0, 5, 7, 10}}, {"m7b5", {0, 3, 6, 10}}, {"aug", {0, 4, 8}},
      {"9", {0, 4, 7, 10, 14}}, {"add9", {0, 4, 7, 14}}};
  std::string whole(word);
  SoundRecipe::Chord chord;
  int root = Tone(word);
  size_t slash = word.find('/');
  auto kind = kKinds.find(word.substr(0, slash));
  if (kind == kKinds.end()) throw Mistake("not a chord: " + whole);
  for (int tone : kind->second) chord.tones.push_back(root + tone);
  chord.bass = root;
  if (slash != word.npos) {
    word.remove_prefix(slash + 1);
    chord.bass = Tone(word);
    if (!word.empty()) throw Mistake("not a chord: " + whole);
  }
  return chord;
}

// The octave of a tone that lies nearest.
int Nearest(int tone, int near) { return near - 6 + ((tone - near + 6) % 12 + 12) % 12; }

// Tones are counted in half tones with A4 as 69, so C4 is 60.
double PitchOf(int tone) { return 440 * std::exp2((tone - 69) / 12.0); }

// "5", "-5", "x" or ">", as pitches; nothing for any other word.
std::vector<double> Follow(const SoundRecipe& recipe, const SoundRecipe::Voice& voice,
                           const std::string& word) {
  // A word that is no step returns nothing here, and AddNotes then reads it as a note's name.
  bool isBelow = word.size() == 2 && word[0] == '-';
  char step = word.size() == 1 ? word[0] : isBelow ? word[1] : ' ';
  if (step != 'x' && step != '>' && (step < '1' || step > '9')) return {};
  // Chords have to be read before the notes that follow them, and must reach at least to where the
  // note starts.
  if (voice.next >= recipe.chordsEnd) throw Mistake("there is no chord for " + word);
  // Searches back from the last chord for the one sounding at voice.next. The small allowance is
  // for rounding: 0.1 added ten times ends just short of 1 and would otherwise find the chord
  // before.
  size_t now = recipe.chords.size() - 1;
  while (recipe.chords[now].start > voice.next + 1e-6) --now;
  const auto& chord = recipe.chords[now];
  const auto& tones = chord.tones;
  // Each tone goes to the octave within 6 below and 5 above near. C major with near at 60 gives
  // 60, 64 and 55, sorted to 55, 60, 64, so the lowest is not always the root.
  if (step == 'x') {
    std::vector<double> pitches;
    for (int tone : tones) pitches.push_back(PitchOf(Nearest(tone, voice.near)));
    std::ranges::sort(pitches);
    return pitches;
  }
  if (step == '>') {
    // A half tone below the bass of the chord to come. After the last chord the first one follows,
    // as in a loop.
    const auto& next = recipe.chords[(now + 1) % recipe.chords.size()];
    return {PitchOf(Nearest(next.bass, voice.near) - 1)};
  }
  // The first step is the bass, so over "C/G" it plays G; the other steps count from the root C.
  if (step == '1') return {PitchOf(Nearest(chord.bass, voice.near) - (isBelow ? 12 : 0))};
  auto above = [&](size_t which, int otherwise) {
    return which < tones.size() ? tones[which] - tones[0] : otherwise;
  };
  // Indexed by the step's digit; 0 and 1 never get here. Steps 3, 5 and 7 are taken from the
  // chord, the others are fixed: over "Cm7" they are 3, 7 and 10 half tones. A chord of three
  // tones has no seventh, so 7 gives the octave, 12.
  const int steps[] = {0, 0, 2, above(1, 4), 5, above(2, 7), 9, above(3, 12), 12, 14};
  return {PitchOf(Nearest(tones[0], voice.near) + steps[step - '0'] - (isBelow ? 12 : 0))};
}

// "C:4 Am:2 G" lasts 4, 2 and 1 beats. Each chord starts where the one before ended, also across
// several lines.
void AddChords(SoundRecipe& recipe, const Words& words) {
  for (size_t i = 1; i < words.size(); ++i) {
    size_t at = words[i].rfind(':');
    auto chord = ReadChord(std::string_view(words[i]).substr(0, at));
    chord.start = recipe.chordsEnd;
    recipe.chordsEnd += at == std::string::npos ? 1 : Within(words[i].substr(at + 1), 0.01, 1000);
    recipe.chords.push_back(chord);
  }
}

// Splits off what follows a mark, as the length in "C4:2".
std::string TakeAfter(std::string& word, char mark) {
  // Without the mark the word stays as it is and the result is empty, which callers take as "not
  // given".
  size_t at = word.rfind(mark);
  if (at == word.npos) return "";
  std::string rest = word.substr(at + 1);
  word.resize(at);
  return rest;
}

// Each word is a note, a rest or a chord in brackets, with its beats and loudness behind it: "[C4
// E4]:2*0.5". The index from skips the setting's name, and for repeat also its count.
void AddNotes(SoundRecipe& recipe, const Words& words, size_t from) {
  auto& voice = recipe.voices.back();
  for (size_t i = from; i < words.size(); ++i) {
    std::string word = words[i];
    // A chord's blanks have cut it apart.
    while (word.starts_with('[') && word.find(']') == word.npos) {
      // Moves the outer loop's index as well, so the joined words are not read again.
      if (++i == words.size()) throw Mistake("a chord without its end: " + word);
      word += " " + words[i];
    }
    // Loudness is taken first because it stands last: "C4:2*0.5" leaves "C4:2", then "C4". The
    // other way round, "0.5:2" would be refused as a number.
    std::string loudness = TakeAfter(word, '*'), beats = TakeAfter(word, ':');
    SoundRecipe::Note note{voice.next, beats.empty() ? 1 : Within(beats, 0.01, 1000),
                           loudness.empty() ? 1 : Within(loudness, 0, 10)};
    if (word.starts_with('[') && word.ends_with(']')) word = word.substr(1, word.size() - 2);
    std::istringstream pitches(word);
    for (std::string pitch; pitches >> pitch;) {
      // A rest adds no note, but its beats still pass below.
      if (pitch == "-") continue;
      std::vector<double> found = Follow(recipe, voice, pitch);
      if (found.empty()) found.push_back(Pitch(pitch));
      for (double one : found) {
        note.pitch = one;
        voice.notes.push_back(note);
        // Tones of one chord share their start and length; this count tells them apart.
        ++note.inChord;
      }
    }
    // Once for each word, not for each tone, so a chord takes its time only once.
    voice.next += note.beats;
  }
}

void SetWave(SoundRecipe::Voice& voice, const Words& words) {
  using Wave = SoundRecipe::Wave;
  static const std::map<std::string, Wave> kWaves{
      {"sine", Wave::Sine},   {"triangle", Wave::Triangle}, {"square", Wave::Square},  {"saw", Wave::Saw},
      {"noise", Wave::Noise}, {"pluck", Wave::Pluck},       {"crackle", Wave::Crackle}};
  auto found = kWaves.find(words[1]);
  if (found == kWaves.end()) throw Mistake("no such wave: " + words[1]);
  voice.wave = found->second;
  // Crackle uses width on another scale, from 1 to 5000, so it gets its own default before a given
  // value replaces it.
  if (voice.wave == Wave::Crackle) voice.width = 60;
  if (words.size() > 2)
    voice.width = voice.wave == Wave::Crackle ? Within(words[2], 1, 5000) : Within(words[2], 0.02, 0.98);
}

void SetFilter(SoundRecipe::Voice& voice, const Words& words) {
  using Filter = SoundRecipe::Filter;
  // Three settings share this function, and the name itself picks the kind. With one frequency the
  // filter starts and ends at the same place.
  voice.filter = words[0] == "lowpass" ? Filter::Low : words[0] == "highpass" ? Filter::High : Filter::Band;
  voice.filterFrom = Within(words[1], 20, 20'000);
  voice.filterTo = words.size() > 2 ? Within(words[2], 20, 20'000) : voice.filterFrom;
}

// The functions index their words without checking, relying on ReadLine to have compared the count
// with least and most. The name is word 0, so the values begin at 1.
struct Setting {
  size_t least, most;  // words after the name
  std::function<void(SoundRecipe&, const Words&)> set;
};

// Settings of the whole sound, which need no voice. For "loop" every word but "yes" means no, and
// the word after "voice" is not used.
const std::map<std::string, Setting>& WholeSettings() {
  using R = SoundRecipe;
  static const std::map<std::string, Setting> settings{
      {"length", {1, 1, [](R& r, const Words& w) { r.length = Within(w[1], 0.01, 300); }}},
      {"tempo", {1, 1, [](R& r, const Words& w) { r.tempo = Within(w[1], 10, 1000); }}},
      {"swing", {1, 1, [](R& r, const Words& w) { r.swing = Within(w[1], 0.5, 0.75); }}},
      {"loudness", {1, 1, [](R& r, const Words& w) { r.loudness = Within(w[1], -50, -8); }}},
      {"chords", {1, 100'000, AddChords}},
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

void SetVowels(SoundRecipe& recipe, const Words& words) {
  auto& vowels = recipe.voices.back().vowels;
  for (size_t i = 1; i < words.size(); ++i) {
    // The length is tested too, since find alone would accept "ae" as part of the list.
    if (words[i].size() != 1 || std::string("aeioum").find(words[i]) == std::string::npos)
      throw Mistake("not a vowel: " + words[i]);
    vowels += words[i];
  }
}

// A setting that is one number.
#define NUMBER(name, least, most)                                                          \
  {                                                                                        \
#name, {                                                                               \
      1, 1, [](R& r, const Words& w) { r.voices.back().name = Within(w[1], least, most); } \
    }                                                                                      \
  }

// These use voices.back(), so ReadLine makes sure first that a voice exists. NUMBER takes one name
// for both the recipe's word and the field: NUMBER(pan, -1, 1) makes "pan" set the voice's pan.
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
      {"add",
       {2, 3,
        [](R& r, const Words& w) {
          // Every "add" line appends one more partial; without a third word its ring is 0.
          r.voices.back().partials.push_back(
              {Within(w[1], 0.01, 64), Within(w[2], 0, 10), w.size() > 3 ? Within(w[3], 0.01, 60) : 0});
        }}},
      {"ring",
       {1, 1, [](R& r, const Words& w) { r.voices.back().partials[0].ring = Within(w[1], 0.01, 60); }}},
      {"knock",
       {1, 2,
        [](R& r, const Words& w) {
          r.voices.back().knock = Within(w[1], 0, 10);
          // With one word only, knockAt keeps the value it had.
          if (w.size() > 2) r.voices.back().knockAt = Within(w[2], 20, 20'000);
        }}},
      {"tremolo",
       {2, 2,
        [](R& r, const Words& w) {
          r.voices.back().tremoloRate = Within(w[1], 0, 100),
          r.voices.back().tremoloDepth = Within(w[2], 0, 1);
        }}},
      {"vowel", {1, 2, SetVowels}},
      {"steady", {1, 1, [](R& r, const Words& w) { r.voices.back().isSteady = w[1] == "yes"; }}},
      {"near",
       {1, 1,
        [](R& r, const Words& w) {
          // Turns the pitch back into a tone number, rounded to the nearest half tone: C4 gives
          // 60, and 300hz gives 62.37, so 62.
          r.voices.back().near = static_cast<int>(std::lround(69 + 12 * std::log2(Pitch(w[1]) / 440)));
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
      NUMBER(detune, 0, 12),
      NUMBER(volume, 0, 10),
      NUMBER(pan, -1, 1),
      NUMBER(room, 0, 4),
      NUMBER(breath, 0, 10),
      NUMBER(throat, 0.3, 3),
      NUMBER(strum, 0, 1),
      NUMBER(loose, 0, 1),
      {"lowpass", {1, 2, [](R& r, const Words& w) { SetFilter(r.voices.back(), w); }}},
      {"highpass", {1, 2, [](R& r, const Words& w) { SetFilter(r.voices.back(), w); }}},
      {"bandpass", {1, 2, [](R& r, const Words& w) { SetFilter(r.voices.back(), w); }}},
      {"at", {1, 1, [](R& r, const Words& w) { r.voices.back().next = Within(w[1], 0, 10'000); }}},
      {"notes", {1, 100'000, [](R& r, const Words& w) { AddNotes(r, w, 1); }}},
      {"repeat",
       {2, 100'000,
        [](R& r, const Words& w) {
          // "repeat 3 C4 E4" adds six notes. They are read anew each time, with voice.next moved
          // on, so steps follow the chords of each round. A fraction in the count is dropped.
          for (int i = static_cast<int>(Within(w[1], 1, 1000)); i > 0; --i) AddNotes(r, w, 2);
        }}},
  };
  return settings;
}

// The tables are searched one after the other, so a name in both would mean the whole sound. An
// unknown name is reported before a missing voice.
void ReadLine(SoundRecipe& recipe, const Words& words) {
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
      // "C#4 # high" is cut at the second sharp only, because the first has no blank before it.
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
  // Checked after the last line, since length and loop may come in either order. No single line is
  // to blame, so it names the first.
  if (recipe.loops && recipe.length <= 0) throw std::runtime_error(file + ":1: a loop needs its length");
  // Stays true when there are no voices, or when they hold nothing but rests.
  bool isSilent = true;
  for (const Voice& voice : recipe.voices) isSilent &= voice.notes.empty();
  if (isSilent) throw std::runtime_error(fmt::format("{}:{}: there is no note in it", file, number));
  return recipe;
}
