#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "tools/sounds/Signal.h"

// A melody and its chords. Pieces of music are made of such parts.
struct Part {
    std::string melody, chords;
};

// A sound or a piece of music, as written in content/scores.
struct Piece {
    std::string name;
    std::map<std::string, std::string> values; // from its first line, for example bpm=148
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

std::string openingOf(const Scores& scores, const Piece& piece); // the names of the first four notes of its melody

// Called with the sound of each instrument of a piece. In the last call, `line` is "room" and `sound` is the echo of
// all instruments.
using Heard = std::function<void(const std::string& line, const Stereo& sound)>;
// Returns the sound of a piece. `take` chooses a variant with slightly different pitch and noise.
Stereo play(const Scores& scores, const Piece& piece, int take, const Heard& heard = {});
