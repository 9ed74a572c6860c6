#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "tools/sounds/Signal.h"

// A part of the theme: a melody and its chords.
struct Part {
    std::string melody, chords;
};

// A sound or a piece of music as it is written.
struct Piece {
    std::string name;
    std::map<std::string, std::string> values; // of its first line
    std::vector<std::string> lines;

    bool has(const std::string& value) const { return values.contains(value); }
    float number(const std::string& value, float otherwise) const;
    bool isMusic() const { return has("form"); }
};

struct Scores {
    std::map<std::string, Part> parts;
    std::vector<Piece> pieces;

    void read(const std::string& text);
};

std::string openingOf(const Scores& scores, const Piece& piece); // the first four notes of its melody

// Plays a piece. Each take of a sound has another pitch and other noise. `heard` is told of each line by itself, and of
// the room.
using Heard = std::function<void(const std::string& line, const Stereo& sound)>;
Stereo play(const Scores& scores, const Piece& piece, int take, const Heard& heard = {});
