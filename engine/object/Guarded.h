#pragma once

// Writes the exception that is being handled to the log, with its place.
void LogException(const char* place);

// Runs a callback of the game; what it throws is logged with its place, and the frame goes on.
template <class F>
void Guarded(const char* place, const F& callback) {
  try {
    callback();
  } catch (...) {
    LogException(place);
  }
}
