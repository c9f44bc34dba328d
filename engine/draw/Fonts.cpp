#include "engine/draw/Fonts.h"

#include <SDL_ttf.h>
#include <utf8proc.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <map>
#include <unordered_map>
#include <vector>

#include "engine/data/DamagedFile.h"
#include "engine/data/Fields.h"
#include "engine/data/Files.h"
#include "engine/draw/Emoji.h"
#include "engine/draw/Letters.h"
#include "engine/draw/Outline.h"
#include "engine/draw/Pixels.h"
#include "engine/time/Calm.h"

namespace {

std::string folder;

// In the order in which they are asked for a letter.
constexpr const char* kBold[] = {"Quicksand-Bold.ttf", "NotoSans-Bold.ttf", "NotoSansArabic-Bold.ttf",
                                 "NotoSansHebrew-Bold.ttf"};
constexpr const char* kPlain[] = {"Quicksand-Medium.ttf", "NotoSans-Regular.ttf",
                                  "NotoSansArabic-Regular.ttf", "NotoSansHebrew-Regular.ttf"};
constexpr const char* kScripts[] = {nullptr, nullptr, "Arab", "Hebr", nullptr};
constexpr int kFontCount = 4;
constexpr int kEmoji = kFontCount;  // stands for none of them

constexpr int kMeasured =
    100;  // pixels; widths at all sizes follow from this one, so that a fit costs no new letters

constexpr size_t kMostLetters = 4000;     // what is longer was not meant to be read on a screen
constexpr float kWidestOutline = 20;      // pixels; growing a shape takes the square of it
constexpr float kMostPixels = 8'000'000;  // of one picture: a large screen full

// Read once for all sizes: each font that is open would else keep the file open too.
const std::string& FontFile(const std::string& path) {
  static std::map<std::string, std::string> files;
  auto [place, isNew] = files.try_emplace(path);
  if (isNew) place->second = Files::Read(path).value_or("");
  return place->second;
}

TTF_Font* OpenNew(int index, bool bold, int pixels) {
  TTF_Font* font = OpenFontFile((bold ? kBold : kPlain)[index], pixels);
  if (!font) return nullptr;
  TTF_SetFontHinting(font, TTF_HINTING_NONE);  // keeps widths in proportion to the size
  if (kScripts[index]) {
    // Without its script's name, the letters of a word would not join.
    TTF_SetFontScriptName(font, kScripts[index]);
    TTF_SetFontDirection(font, TTF_DIRECTION_RTL);
  }
  return font;
}

// Opening one takes as long as drawing some words, and some hundred kilobytes. So there are a few of each
// font, and a new size gets the one that has not been asked for the longest.
TTF_Font* OpenFont(int index, bool bold, int pixels) {
  constexpr size_t kMostSizes = 6;
  struct Sized {
    int pixels;
    TTF_Font* font;
  };
  static std::map<std::pair<int, bool>, std::vector<Sized>> fonts;  // those asked for last come first
  std::vector<Sized>& opened = fonts[{index, bold}];
  auto found =
      std::find_if(opened.begin(), opened.end(), [&](const Sized& one) { return one.pixels == pixels; });
  if (found == opened.end()) {
    if (!opened.empty() && !opened[0].font) return nullptr;  // it could not be read
    if (opened.size() < kMostSizes)
      opened.push_back({pixels, OpenNew(index, bold, pixels)});
    else if (TTF_SetFontSize(opened.back().font, pixels) == 0)
      opened.back().pixels = pixels;
    found = opened.end() - 1;
  }
  std::rotate(opened.begin(), found, found + 1);
  return opened[0].font;
}

// The first of the list that can be read: its height is that of the lines, and it draws what no font has.
int MainFont(bool bold) {
  int index = 0;
  while (index + 1 < kFontCount && !OpenFont(index, bold, kMeasured)) ++index;
  return index;
}

// The first that has the letter.
int FontOf(int32_t letter, bool bold) {
  for (int font = 0; font < kFontCount; ++font)
    if (TTF_Font* tried = OpenFont(font, bold, kMeasured);
        tried && TTF_GlyphIsProvided32(tried, static_cast<Uint32>(letter)))
      return font;
  return Emoji::Has(static_cast<char32_t>(letter)) ? kEmoji : MainFont(bold);
}

bool IsRightToLeft(int32_t letter) {
  const auto* property = utf8proc_get_property(letter);
  return property->bidi_class == UTF8PROC_BIDI_CLASS_R || property->bidi_class == UTF8PROC_BIDI_CLASS_AL;
}
bool HasNoDirection(int32_t letter) {
  const auto* property = utf8proc_get_property(letter);
  return property->bidi_class != UTF8PROC_BIDI_CLASS_L && !IsRightToLeft(letter);
}

struct Letter {
  int32_t code;
  int font;
  Color color;
  bool rtl;
};

// Letters of one font, colour and direction.
struct Run {
  std::string text;
  int font;
  Color color;
  bool rtl;
  int x = 0, width = 0;
};
struct Line {
  std::vector<Run> runs;
  int width = 0;
};
struct Laid {
  std::vector<Line> lines;
  int width = 0, lineHeight = 0, lastHeight = 0;
  bool rtl = false;

  int Height() const {
    return lines.empty() ? 0 : lineHeight * static_cast<int>(lines.size() - 1) + lastHeight;
  }
};

std::vector<Letter> ReadLetters(std::string_view text, Color base, bool bold) {
  std::vector<Letter> letters;
  Color color = base;
  int lastFont = 0;
  for (size_t at = 0; at < text.size() && letters.size() < kMostLetters;) {
    if (text.compare(at, 7, "<color=") == 0) {
      size_t end = text.find('>', at);
      if (end != text.npos) {
        std::string_view name = text.substr(at + 7, end - at - 7);
        while (!name.empty() && (name.front() == '\'' || name.front() == '"')) name.remove_prefix(1);
        while (!name.empty() && (name.back() == '\'' || name.back() == '"')) name.remove_suffix(1);
        try {
          color = ParseColor(name).WithAlpha(base.a);
        } catch (const std::exception&) {
          color = base;
        }
        at = end + 1;
        continue;
      }
    }
    if (text.compare(at, 8, "</color>") == 0) {
      color = base;
      at += 8;
      continue;
    }
    int32_t code;
    auto length = utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(text.data()) + at,
                                   static_cast<utf8proc_ssize_t>(text.size() - at), &code);
    if (length <= 0) {
      ++at;  // a broken byte is left out
      continue;
    }
    at += static_cast<size_t>(length);
    // A family is several signs with joiners between them, and some signs are letters until they are
    // coloured.
    constexpr int32_t kJoiner = 0x200D, kColored = 0xFE0F;
    bool isPart =
        lastFont == kEmoji && (code == kJoiner || code == kColored || letters.back().code == kJoiner);
    if (code == kColored && !isPart) continue;
    int font = lastFont;
    if (code > ' ' && !isPart) font = FontOf(code, bold);
    if (code <= ' ' && font == kEmoji) font = MainFont(bold);
    lastFont = font;
    letters.push_back({code, font, color, IsRightToLeft(code)});
  }
  // Spaces and signs go with the letter before them, if the one after agrees; else with the text as a whole.
  bool whole = false;
  for (const Letter& letter : letters)
    if (!HasNoDirection(letter.code)) {
      whole = letter.rtl;
      break;
    }
  size_t next = 0;
  for (size_t i = 0; i < letters.size(); ++i) {
    if (!HasNoDirection(letters[i].code)) continue;
    auto* property = utf8proc_get_property(letters[i].code);
    if (property->bidi_class == UTF8PROC_BIDI_CLASS_EN || property->bidi_class == UTF8PROC_BIDI_CLASS_AN)
      continue;
    next = std::max(next, i);
    while (next < letters.size() && HasNoDirection(letters[next].code)) ++next;
    bool before = i ? letters[i - 1].rtl : whole, after = next < letters.size() ? letters[next].rtl : whole;
    letters[i].rtl = before == after ? before : whole;
  }
  return letters;
}

// Finding a size that fits asks for the same words again and again.
std::unordered_map<std::string, int> widths;

int WidthOf(const std::string& text, int font, bool bold, int pixels) {
  if (font == kEmoji) return Emoji::Width(text, pixels);
  static std::string key;
  key.assign({static_cast<char>(font), static_cast<char>(bold)});
  key += text;
  auto known = widths.find(key);
  if (known == widths.end()) {
    if (widths.size() > 4000) widths.clear();
    TTF_Font* opened = OpenFont(font, bold, kMeasured);
    int width = 0;
    if (opened && !text.empty()) TTF_SizeUTF8(opened, text.c_str(), &width, nullptr);
    known = widths.emplace(key, width).first;
  }
  return (known->second * pixels + kMeasured - 1) / kMeasured;
}

void Append(std::string& text, int32_t code) {
  utf8proc_uint8_t bytes[4];
  auto length = utf8proc_encode_char(code, bytes);
  text.append(reinterpret_cast<char*>(bytes), static_cast<size_t>(length));
}

Line MakeLine(const std::vector<Letter>& letters, size_t from, size_t to, bool bold, int pixels, bool rtl) {
  Line line;
  for (size_t i = from; i < to; ++i) {
    const Letter& letter = letters[i];
    if (line.runs.empty() || line.runs.back().font != letter.font ||
        !(line.runs.back().color == letter.color) || line.runs.back().rtl != letter.rtl)
      line.runs.push_back({"", letter.font, letter.color, letter.rtl});
    Append(line.runs.back().text, letter.code);
  }
  // Neighbouring runs that run against the line's direction change places among themselves.
  auto against = [&](const Run& run) { return run.rtl != rtl; };
  for (size_t i = 0; i < line.runs.size(); ++i) {
    size_t end = i;
    while (end < line.runs.size() && against(line.runs[end])) ++end;
    if (end > i + 1)
      std::reverse(line.runs.begin() + static_cast<long>(i), line.runs.begin() + static_cast<long>(end));
    i = std::max(i, end);
  }
  if (rtl) std::reverse(line.runs.begin(), line.runs.end());
  for (Run& run : line.runs) {
    run.x = line.width;
    line.width += run.width = WidthOf(run.text, run.font, bold, pixels);
  }
  return line;
}

int PixelsOf(float size, float zoom) {
  return std::clamp(static_cast<int>(std::lround(size * zoom)), 4, 400);
}

// Where the lines of a short text begin if they are to be about equally long, without one more of them: a
// last word all by itself looks like a slip. Nothing if the text is better left alone.
std::vector<size_t> EvenLines(const std::vector<Letter>& letters, size_t from, size_t to, size_t count,
                              int room, bool bold, int pixels) {
  struct Word {
    size_t from;
    int width;
  };
  std::vector<Word> words;
  for (size_t i = from; i < to;) {
    size_t end = i;
    while (end < to && letters[end].code != ' ') ++end;
    if (end > i) words.push_back({i, MakeLine(letters, i, end, bold, pixels, false).width});
    i = end + 1;
  }
  int space = WidthOf(" ", MainFont(bold), bold, pixels);
  auto broken = [&](int most) {
    std::vector<size_t> starts;
    int width = most + 1;
    for (const Word& word : words) {
      width += space + word.width;
      if (width <= most) continue;
      starts.push_back(word.from);
      width = word.width;
      if (width > most) return std::vector<size_t>{};
    }
    return starts;
  };
  std::vector<size_t> best;
  for (int least = 0; room - least > pixels / 4;) {
    int middle = (least + room) / 2;
    auto starts = broken(middle);
    if (starts.empty() || starts.size() > count) {
      least = middle;
    } else {
      best = std::move(starts);
      room = middle;
    }
  }
  return best;
}

// Lines are broken as they are measured, at twice the size, whatever size they are drawn at: else a word
// would jump to the next line while a label grows.
Laid Lay(const TextLook& look, std::string_view text, float room, Color color, int pixels) {
  Laid laid;
  int brokenAt = PixelsOf(look.size, 2);
  // The largest letters are not measured at twice their size.
  int width = static_cast<int>(std::ceil(room * std::min(2.f, static_cast<float>(brokenAt + 1) / look.size)));
  TTF_Font* main = OpenFont(MainFont(look.bold), look.bold, kMeasured);
  float height = static_cast<float>(main ? TTF_FontHeight(main) : kMeasured) / kMeasured;
  laid.lineHeight = static_cast<int>(height * static_cast<float>(pixels) * look.lineSpacing);
  laid.lastHeight =
      static_cast<int>(height * static_cast<float>(pixels));  // its letters reach down as far as ever
  std::vector<Letter> letters = ReadLetters(text, color, look.bold);
  for (const Letter& letter : letters)
    if (!HasNoDirection(letter.code)) {
      laid.rtl = letter.rtl;
      break;
    }
  auto addLine = [&](size_t from, size_t to) {
    laid.lines.push_back(MakeLine(letters, from, to, look.bold, pixels, laid.rtl));
    laid.width = std::max(laid.width, laid.lines.back().width);
  };
  size_t start = 0;
  for (size_t i = 0; i <= letters.size(); ++i) {
    if (i < letters.size() && letters[i].code != '\n') continue;
    size_t begin = start, before = laid.lines.size();
    int widthBefore = laid.width;
    // Words are taken while they fit; one that is too long by itself is broken where it must be.
    while (width > 0 && start < i) {
      auto fits = [&](size_t to) {
        return MakeLine(letters, start, to, look.bold, brokenAt, laid.rtl).width <= width;
      };
      // Few lines are longer than this; measuring all that is left for each would take for ever.
      size_t end = start, tooFar = std::min(i, start + 64);
      bool isAll = false;
      while (fits(tooFar) && !(isAll = tooFar == i)) {
        end = tooFar;
        tooFar = std::min(i, start + 2 * (tooFar - start));
      }
      if (isAll) break;
      while (end + 1 < tooFar) {
        size_t middle = (end + tooFar) / 2;
        (fits(middle) ? end : tooFar) = middle;
      }
      size_t lastSpace = end;
      while (lastSpace > start && letters[lastSpace].code != ' ') --lastSpace;
      size_t next = lastSpace > start ? lastSpace : std::max(end, start + 1);
      addLine(start, next);
      start = next;
      while (start < i && letters[start].code == ' ') ++start;
    }
    addLine(start, i);
    if (size_t count = laid.lines.size() - before; count == 2 || count == 3) {
      auto starts = EvenLines(letters, begin, i, count, width, look.bold, brokenAt);
      if (!starts.empty()) {
        laid.lines.resize(before);
        laid.width = widthBefore;
      }
      for (size_t k = 0; k < starts.size(); ++k) {
        size_t end = k + 1 < starts.size() ? starts[k + 1] : i;
        while (letters[end - 1].code == ' ') --end;
        addLine(starts[k], end);
      }
    }
    start = i + 1;
  }
  return laid;
}

// A text being drawn: its letters in their colours, and how much of each pixel they cover.
struct Sheet {
  int width, height;
  std::vector<uint32_t> letters;
  Shape shape;

  Sheet(int width, int height)
      : width(width),
        height(height),
        letters(static_cast<size_t>(width) * static_cast<size_t>(height)),
        shape{width, height, std::vector<uint8_t>(letters.size())} {}

  void Stamp(TTF_Font* font, const Run& run, int left, int top) {
    TTF_SetFontDirection(font, run.rtl ? TTF_DIRECTION_RTL : TTF_DIRECTION_LTR);
    // In shades of one colour, which is to say how far each pixel is covered.
    SDL_Surface* drawn = TTF_RenderUTF8_Shaded(font, run.text.c_str(), {255, 255, 255, 255}, {0, 0, 0, 0});
    if (!drawn) return;
    uint32_t color = PackColor(run.color);
    int from = std::max(0, -left), count = std::min(drawn->w, width - left) - from;
    for (int y = std::max(0, -top); count > 0 && y < std::min(drawn->h, height - top); ++y) {
      const uint8_t* covered =
          static_cast<const uint8_t*>(drawn->pixels) + static_cast<ptrdiff_t>(y) * drawn->pitch + from;
      size_t at = RowAt(top + y) + static_cast<size_t>(left + from);
      CoverRow(&letters[at], covered, count, color);
      RaiseRow(&shape.alpha[at], covered, count);
    }
    SDL_FreeSurface(drawn);
  }

  void Stamp(const Emoji& emoji, int left, int top) {
    int from = std::max(0, -left), count = std::min(emoji.width, width - left) - from;
    std::vector<uint8_t> covered(static_cast<size_t>(std::max(0, count)));
    for (int y = std::max(0, -top); count > 0 && y < std::min(emoji.height, height - top); ++y) {
      const uint32_t* pixels = &emoji.pixels[static_cast<size_t>(y * emoji.width + from)];
      size_t at = RowAt(top + y) + static_cast<size_t>(left + from);
      BlendRow(&letters[at], pixels, count);
      std::transform(pixels, pixels + count, covered.begin(), [](uint32_t pixel) { return pixel >> 24; });
      RaiseRow(&shape.alpha[at], covered.data(), count);
    }
  }

  // Lays the letters over their outline, and that over its shadow. The font library's own outlines take many
  // times as long.
  void Underlay(const TextLook& look, float zoom) {
    uint32_t outline = PackColor(look.outline), shadow = PackColor(look.shadow);
    if (outline) shape = shape.Grown(std::min(look.outlineWidth * zoom, kWidestOutline));
    int shiftX = static_cast<int>(std::lround(look.shadowOffset.x * zoom)),
        shiftY = static_cast<int>(std::lround(-look.shadowOffset.y * zoom));
    int shadowed = width - std::abs(shiftX);  // of each row; the rest falls off
    std::vector<uint32_t> below(static_cast<size_t>(width));
    for (int y = 0; y < height; ++y) {
      std::fill(below.begin(), below.end(), 0);
      if (int from = y - shiftY; shadow && from >= 0 && from < height && shadowed > 0)
        CoverRow(&below[static_cast<size_t>(std::max(0, shiftX))],
                 &shape.alpha[RowAt(from) + static_cast<size_t>(std::max(0, -shiftX))], shadowed, shadow);
      if (outline) CoverRow(below.data(), &shape.alpha[RowAt(y)], width, outline);
      BlendRow(below.data(), &letters[RowAt(y)], width);
      std::copy(below.begin(), below.end(), &letters[RowAt(y)]);
    }
  }
  size_t RowAt(int y) const { return static_cast<size_t>(y) * static_cast<size_t>(width); }
};

std::unordered_map<std::string, std::shared_ptr<const Fonts::Picture>> pictures;
std::unordered_map<std::string, Vec2> measured;  // screens that open again ask the same again

// Counts how long new texts keep a frame.
class Working {
 public:
  static bool IsTooMuch() {
    if (depth > 0) return false;
    if (std::exchange(frame, Time::FrameCount()) != Time::FrameCount()) {
      spent = {};
      // One that had much to do before brings none, but two in a row would be too long a wait.
      isFull = isResting = IsFrameLong() && !isResting;
    }
    double seconds = std::chrono::duration<double>(spent).count();
    isFull = isFull || seconds > NewInThisFrame() || (seconds > 0 && IsFrameLong());
    return isFull;
  }
  Working() { ++depth; }
  ~Working() {
    if (--depth == 0) spent += Clock::now() - begun_;
  }

 private:
  using Clock = std::chrono::steady_clock;
  static inline Clock::duration spent{};
  static inline int64_t frame = -1;
  static inline int depth = 0;
  static inline bool isResting = false, isFull = false;
  Clock::time_point begun_ = Clock::now();
};

}  // namespace

bool FontsHave(char32_t letter) {
  bool hasAny = false;
  for (int index = 0; index < kFontCount; ++index) {
    TTF_Font* font = OpenFont(index, true, kMeasured);
    hasAny = hasAny || font;
    if (font && TTF_GlyphIsProvided32(font, static_cast<Uint32>(letter))) return true;
  }
  return !hasAny || Emoji::Has(letter);
}

bool Fonts::AreBusy() { return Working::IsTooMuch(); }
TTF_Font* OpenFontFile(const std::string& file, int pixels) {
  if (!TTF_WasInit()) TTF_Init();
  std::string path = folder + "/" + file;
  const std::string& bytes = FontFile(path);
  TTF_Font* font =
      TTF_OpenFontRW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1, pixels);
  if (!font) DamagedFile::Tell(path);
  return font;
}
void Fonts::SetFolder(const std::string& path) {
  folder = path;
  widths.clear();
}
void Fonts::Clear() {
  pictures.clear();
  measured.clear();
}

Vec2 Fonts::Measure(const TextLook& look, std::string_view text, float width) {
  struct {
    float size, lineSpacing, width, bold;
  } kind{look.size, look.lineSpacing, width, look.bold ? 1.f : 0.f};
  static std::string key;  // so that asking takes no memory
  key.assign(reinterpret_cast<const char*>(&kind), sizeof(kind));
  key += text;
  if (auto found = measured.find(key); found != measured.end()) return found->second;
  if (measured.size() > 2000) measured.clear();
  Working working;
  // Measured at twice the size, so that rounding to whole pixels hardly shows.
  Laid laid = Lay(look, text, width, {}, PixelsOf(look.size, 2));
  return measured[key] = Vec2{static_cast<float>(laid.width), static_cast<float>(laid.Height())} * 0.5f;
}

std::shared_ptr<const Fonts::Picture> Fonts::Draw(const TextLook& look, std::string_view text, float width,
                                                  Color color, float zoom) {
  int pixels = PixelsOf(look.size, zoom);
  struct {
    Color color, outline, shadow;
    float outlineWidth, shadowX, shadowY, width;
    int pixels, bold, align;
  } kind{color,
         look.outline,
         look.shadow,
         look.outlineWidth * zoom,
         look.shadowOffset.x * zoom,
         look.shadowOffset.y * zoom,
         width,
         pixels,
         look.bold,
         look.align};
  static std::string asked;  // so that asking again takes no memory
  asked.assign(reinterpret_cast<const char*>(&kind), sizeof(kind));
  asked += text;
  if (auto found = pictures.find(asked); found != pictures.end()) return found->second;
  if (AreBusy()) return nullptr;
  Working working;
  std::string key = asked;
  // What no label holds any more is let go once there is much of it.
  if (pictures.size() > 500)
    std::erase_if(pictures, [](const auto& entry) { return entry.second.use_count() == 1; });

  Laid laid = Lay(look, text, width, color, pixels);
  int outline = look.outline.a > 0 ? static_cast<int>(std::ceil(look.outlineWidth * zoom)) : 0;
  bool hasShadow = look.shadow.a > 0;
  int shadowX = static_cast<int>(std::lround(look.shadowOffset.x * zoom)),
      shadowY = static_cast<int>(std::lround(-look.shadowOffset.y * zoom));
  int margin = outline + (hasShadow ? std::max(std::abs(shadowX), std::abs(shadowY)) : 0) + 1;
  for (const Line& line : laid.lines)
    for (const Run& run : line.runs)
      if (kScripts[run.font])
        margin = std::max(margin, laid.lineHeight / 3);  // these letters reach further down
  int w = laid.width + 2 * margin, h = laid.Height() + 2 * margin;
  float area = static_cast<float>(w) * static_cast<float>(h);
  if (area > kMostPixels && pixels > PixelsOf(0, 0))  // drawn smaller, and stretched
    return pictures[std::move(key)] =
               Draw(look, text, width, color, zoom * std::min(0.8f, std::sqrt(kMostPixels / area)));
  Sheet sheet(w, h);
  int y = margin;
  for (const Line& line : laid.lines) {
    int side = laid.rtl ? 2 - look.align : look.align;
    int x = margin + (laid.width - line.width) * side / 2;
    for (const Run& run : line.runs) {
      TTF_Font* main = OpenFont(MainFont(look.bold), look.bold, pixels);
      if (run.font == kEmoji) {
        Emoji emoji = Emoji::Draw(run.text, pixels);
        sheet.Stamp(emoji, x + run.x, y + (main ? TTF_FontAscent(main) : 0) - emoji.ascent);
        continue;
      }
      TTF_Font* font = OpenFont(run.font, look.bold, pixels);
      if (font && main && !run.text.empty())
        sheet.Stamp(font, run, x + run.x, y + TTF_FontAscent(main) - TTF_FontAscent(font));
    }
    y += laid.lineHeight;
  }
  if (outline > 0 || hasShadow) sheet.Underlay(look, zoom);
  auto picture = std::make_shared<Picture>();
  picture->texture = Texture::Passing(w, h, std::move(sheet.letters));
  picture->size = Vec2{static_cast<float>(w - 2 * margin), static_cast<float>(h - 2 * margin)} * (1 / zoom);
  picture->margin = static_cast<float>(margin) / zoom;
  pictures.emplace(std::move(key), picture);
  return picture;
}
