#pragma once

#include <string>
#include <vector>

// A sound written down as text, a line for each setting; "#" begins a comment.
//
//   loudness -20       as the ear has it (LUFS): of the loudest moment, and of the whole for long loops
//   length 1.2         seconds; left out: until the last note has faded
//   tempo 120          beats a minute: notes count in beats, everything else in seconds
//   swing 0.62         where the second half of each beat begins
//   rate 44100         samples a second
//   loop yes           what sounds beyond the length goes on at the beginning, so that it joins without a gap
//   echo 0.25 0.3      again after so many seconds, so loud, and again
//   reverb 0.2 1.5     a room: how much of it, and for how long
//   chords F:4 Gm7:4 C7/E:4        chord:beats, for notes that follow them; more lines go on from there
//
//   voice bell         voices sound together; the settings below belong to the latest one
//     wave sine        sine, triangle, square, saw, noise, pluck, crackle. "square 0.25" sets the pulse's
//     width,
//                      "pluck 0.5" how bright the string is, "crackle 90" how often a second it cracks
//     envelope 0.005 0.1 0.6 0.2    attack, decay, the level then held (0..1), release
//     volume 0.5
//     pan -0.3         -1 left .. 1 right
//     room 0.5         how much of it the reverb hears
//     ring 2           a string, or the first partial, dies away in so many seconds
//     add 2 0.4 0.7    a partial more: twice the pitch, 0.4 as loud, gone after 0.7 s; as many as wanted
//     knock 0.3 2000   the hammer or finger: a short noise at the start, so loud, around so many Hz
//     breath 0.2       noise around the note, as of a flute or a throat
//     vibrato 5 0.3    times a second, half tones
//     tremolo 5 0.3    times a second, and by how much the loudness falls
//     slide -12 0.2    half tones by which each note glides, and the seconds that it takes
//     detune 0.1       half tones: sounds twice, so far apart
//     lowpass 1800     also highpass and bandpass, in Hz; "lowpass 400 4000" glides over each note
//     vowel a o        a mouth that says this, and glides to that: a e i o u m
//     throat 1.2       a smaller head
//     strum 0.02       seconds from one note of a chord to the next
//     loose 0.01       seconds by which notes come early or late, as from a person's hands
//     steady yes       goes through a whole loop, without a beginning or an end
//     near C3          where notes that follow the chords lie
//     notes C5:0.5 [C4 E4 G4]:2 -:1 A5*1.5    pitch:beats, 1 if left out; [..] together; - is silence; *1.5
//                                             is louder
//     repeat 4 C4:0.5 E4:0.5                  the same notes so many times
//     at 8                                    the next notes begin at this beat
//
// Pitches: C D E F G A B, with # or b, and an octave (A4 is 440 Hz); or a frequency, as 220hz; or a step of
// the chord of the moment: 1 to 9, also below its root: -5; > leads into the next chord; x is the whole
// chord.
struct SoundRecipe {
  struct Note {
    double start = 0, beats = 1, loudness = 1;
    double pitch = 440;  // Hz
    int inChord = 0;
  };
  struct Chord {
    double start = 0;
    int bass = 0;            // half tones above C
    std::vector<int> tones;  // half tones above C; the root first
  };
  struct Partial {
    double ratio = 1, loudness = 1, ring = 0;  // without end if 0
  };
  enum class Wave { Sine, Triangle, Square, Saw, Noise, Pluck, Crackle };
  enum class Filter { None, Low, High, Band };
  struct Voice {
    Wave wave = Wave::Sine;
    double width = 0.5;
    double attack = 0.005, decay = 0.1, level = 0.6, release = 0.15;
    double volume = 1, pan = 0, room = 1, detune = 0;
    double vibratoRate = 0, vibratoDepth = 0, tremoloRate = 0, tremoloDepth = 0;
    double slideBy = 0, slideTime = 0;
    double knock = 0, knockAt = 2000, breath = 0;
    double strum = 0, loose = 0;
    Filter filter = Filter::None;
    double filterFrom = 0, filterTo = 0;
    std::string vowels;
    double throat = 1;
    bool isSteady = false;
    std::vector<Partial> partials{{}};
    std::vector<Note> notes;
    double next = 0;  // the beat at which the next note begins
    int near = 60;    // half tones above C-1
  };

  double length = 0, loudness = -20, tempo = 120, swing = 0.5;
  int rate = 44100;
  bool loops = false;
  double echoTime = 0, echoLoudness = 0, reverb = 0, reverbTime = 0;
  std::vector<Chord> chords;
  double chordsEnd = 0;
  std::vector<Voice> voices;

  // Throws with file and line of a mistake.
  static SoundRecipe Read(const std::string& file, const std::string& text);

  // A wav file of 16 bits, with two channels if any voice stands to a side; long loops as Ogg Vorbis.
  std::string Render() const;
  bool IsLong() const { return loops && length > 3; }
};
