#pragma once

#include <string>
#include <vector>

#include "tools/sounds/Signal.h"

// Instruments that were recorded note by note, in a sound font. The program fluidsynth plays them. Only the tool that
// writes the sounds needs the font and fluidsynth; the game and its build don't.

struct Played { // a note; times in seconds
    float begin, length;
    int tone; // in half tones; C4 is 60
    float strength; // 0 to 1
};

struct Recorded {
    struct Voice {
        int bank, program; // of the sound font; bank 128 has drums
        float early = 0; // seconds by which its notes begin earlier, since they swell slowly
        float decibels = 0;
        int key = 0; // MIDI key that selects the drum; 0: the note's own tone
    };
    std::vector<Voice> voices; // play together
    float echo; // how strongly the room echoes the instrument, from 0 to 1
    bool sings = false; // long notes swell, and each lasts until the next one begins
    float longest = 0; // seconds after which a note ends at the latest; 0: no limit
};

const Recorded* recordedNamed(const std::string& name); // null: no recorded instrument has this name
// `pitch` multiplies the frequency. Throws if fluidsynth or its sound font is missing.
Stereo playRecorded(const Recorded& instrument, const std::vector<Played>& notes, float pitch);
