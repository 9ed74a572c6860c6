#pragma once

#include <string>

#include "tools/sounds/Signal.h"

// Echo, loudness and sound files.

// Adds the echo of `sent` in a room where a sound fades within these seconds. In a loop, the end of the echo is heard
// at the beginning.
void addRoom(Stereo& sound, const Stereo& sent, float seconds, bool loops);
void compress(Stereo& sound, bool loops); // makes loud parts a little softer

// Returns the loudness by ITU-R BS.1770 in LUFS: of the whole sound if `whole`, otherwise of its loudest 0.4 seconds.
float loudnessOf(const Stereo& sound, bool mono, bool whole);
float peakOf(const Stereo& sound); // in dB
// Brings the sound to the loudness `wanted`, in LUFS. The second function also keeps all peaks below `highestPeak` dB.
void makeAsLoudAs(float wanted, Stereo& sound, bool mono, bool whole);
void makeAsLoudAs(float wanted, Stereo& sound, bool mono, bool whole, float highestPeak);

std::string encode(const Stereo& sound, bool mono); // as Ogg Vorbis
Stereo decode(const std::string& file, bool& mono);
