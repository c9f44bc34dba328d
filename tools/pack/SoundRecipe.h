#pragma once

#include <string>
#include <vector>

// A sound written down as text, a line for each setting; "#" begins a comment.
//
//   length 1.2         seconds; left out: until the last note has faded
//   volume 0.8         of the loudest moment, 0..1
//   tempo 120          beats a minute: notes count in beats, everything else in seconds
//   rate 22050         samples a second, also 44100
//   loop yes           what sounds beyond the length goes on at the beginning, so that it joins without a gap
//   echo 0.25 0.3      again after so many seconds, so loud, and again
//   reverb 0.2 1.5     a room: how much of it, and for how long
//
//   voice bell         voices sound together; the settings below belong to the latest one
//     wave sine        sine, triangle, square, saw, noise, pluck; "square 0.25" sets the pulse's width
//     envelope 0.005 0.1 0.6 0.2    attack, decay, the level then held (0..1), release
//     volume 0.5
//     pan -0.3         -1 left .. 1 right
//     add 2 0.4        a partial more: twice the pitch, 0.4 as loud; as many lines as wanted
//     vibrato 5 0.3    times a second, half tones
//     slide -12 0.2    half tones by which each note glides, and the seconds that it takes
//     detune 0.1       half tones: sounds twice, so far apart
//     lowpass 1800     also highpass and bandpass, in Hz; "lowpass 400 4000" glides over each note
//     notes C5:0.5 [C4 E4 G4]:2 -:1 A5*1.5    pitch:beats, 1 if left out; [..] together; - is silence; *1.5
//     is louder repeat 4 C4:0.5 E4:0.5                  the same notes so many times at 8             the
//     next notes begin at this beat
//
// Pitches: C D E F G A B, with # or b, and an octave (A4 is 440 Hz); or a frequency, as 220hz.
struct SoundRecipe {
  struct Note {
    double start = 0, beats = 1, loudness = 1;
    double pitch = 440;  // Hz
  };
  struct Partial {
    double ratio = 1, loudness = 1;
  };
  enum class Wave { Sine, Triangle, Square, Saw, Noise, Pluck };
  enum class Filter { None, Low, High, Band };
  struct Voice {
    Wave wave = Wave::Sine;
    double width = 0.5;
    double attack = 0.005, decay = 0.1, level = 0.6, release = 0.15;
    double volume = 1, pan = 0, detune = 0;
    double vibratoRate = 0, vibratoDepth = 0, slideBy = 0, slideTime = 0;
    Filter filter = Filter::None;
    double filterFrom = 0, filterTo = 0;
    std::vector<Partial> partials{{}};
    std::vector<Note> notes;
    double next = 0;  // the beat at which the next note begins
  };

  double length = 0, volume = 0.8, tempo = 120;
  int rate = 22050;
  bool loops = false;
  double echoTime = 0, echoLoudness = 0, reverb = 0, reverbTime = 0;
  std::vector<Voice> voices;

  // Throws with file and line of a mistake.
  static SoundRecipe Read(const std::string& file, const std::string& text);

  // A wav file of 16 bits, with two channels if any voice stands to a side.
  std::string Render() const;
};
