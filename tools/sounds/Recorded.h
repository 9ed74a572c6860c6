#pragma once

#include <string>
#include <vector>

#include "tools/sounds/Signal.h"

// Instruments that a musician has played, note by note: fluidsynth joins the notes of a sound font. Both are needed only
// to write sounds, not to build or play the game.

struct Played { // a note of a line, in seconds
    float begin, length;
    int tone; // C4 is 60
    float strength; // 0 to 1
};

struct Recorded {
    struct Voice {
        int bank, program; // of the sound font; bank 128 has drums
        float early = 0; // seconds that it needs to be heard
        float decibels = 0;
        int key = 0; // of the drum; 0: the tone of the note
    };
    std::vector<Voice> voices; // play together
    float room; // how much of it is heard in the room
    bool sings = false; // long notes swell, and notes that follow each other touch
    float longest = 0; // notes are not held longer; 0: as written
};

const Recorded* recordedNamed(const std::string& name); // null if it is computed
// `pitch` multiplies the frequency. Throws if fluidsynth or its sound font is missing.
Stereo playRecorded(const Recorded& instrument, const std::vector<Played>& notes, float pitch);
