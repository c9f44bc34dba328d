/*
 * Turns a number of seconds into text by filling unit tokens in a format. The formatted variants
 * first pick a format by the size of the value, then hand it to the filling overload. Units are
 * filled from days down, because each one found cuts the next smaller to its range.
 */
#include "engine/data/Names.h"
#include "game/data/GameUtils.h"

// The two-digit token goes before the plain one.
static bool FillUnit(std::string& text, char unit, int64_t value) {
  // For "%ddd" and one day, "%dd" becomes "01" and the last d stays as the letter: "01d".
  std::string token = std::string("%") + unit, number = std::to_string(value);
  return ReplaceAll(text, token + unit, value <= 9 ? "0" + number : number) ||
         ReplaceAll(text, token, number);
}

std::string GameUtils::GetTimeString(std::string format, int seconds) {
  int64_t days = seconds / 86400, hours = seconds / 3600, minutes = seconds / 60, rest = seconds;
  // Widened first, since an int would overflow from 2147484 seconds on.
  int64_t millis = int64_t{seconds} * 1000;
  // A unit counts on past its range unless the next larger one is shown.
  if (FillUnit(format, 'd', days)) hours %= 24;
  if (FillUnit(format, 'h', hours)) minutes %= 60;
  if (FillUnit(format, 'm', minutes)) rest %= 60;
  if (FillUnit(format, 's', rest)) millis %= 1000;
  ReplaceAll(format, "%ms", std::to_string(millis));
  return format;
}

// Units that are zero are left out, and hours count on past a day: 3605 gives "1h5s", 90000 gives
// "25h", 0 an empty text.
std::string GameUtils::GetTimeString(int numberSeconds) {
  std::string text;
  if (int hours = numberSeconds / 3600) text += std::to_string(hours) + "h";
  if (int minutes = numberSeconds % 3600 / 60) text += std::to_string(minutes) + "m";
  if (int seconds = numberSeconds % 60) text += std::to_string(seconds) + "s";
  return text;
}

static std::string ByLength(int seconds, const char* days, const char* hours, const char* minutes,
                            const char* rest) {
  const char* format = seconds > 86399 ? days : seconds >= 3600 ? hours : seconds >= 60 ? minutes : rest;
  return GameUtils::GetTimeString(format, seconds);
}

std::string GameUtils::GetTimeStringFormat(int seconds) {
  return ByLength(seconds, "%ddd %hhh", "%hhh %mmm", "%mmm %sss", "%sss");
}

std::string GameUtils::GetTimeStringFormat2(int seconds) {
  return ByLength(seconds, "%ddd %hhh", "%hhh %mmm %sss", "%mmm %sss", "%sss");
}

std::string GameUtils::GetTimeStringFormat3(int seconds) {
  return ByLength(seconds, "%dd:%hh", "%hh:%mm:%ss", "%mm:%ss", "%ss");
}

std::string GameUtils::GetTimeStringByTimeSpan(double seconds) {
  if (seconds < 1) return "";
  // Exactly a day is still told in hours.
  const char* format = seconds > 86400   ? "%ddd:%hhh"
                       : seconds >= 3600 ? "%hhh:%mmm"
                       : seconds >= 60   ? "%mmm:%sss"
                                         : "%sss";
  // The fraction is cut only here: 59.9 gives "59s", and exactly 86400 gives "24h:00m".
  return GetTimeString(format, static_cast<int>(seconds));
}
