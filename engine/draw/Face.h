#pragma once

#include <cstdint>
#include <string>

struct FT_FaceRec_;
struct hb_font_t;

namespace engine {

// One face of a font file. Faces stay open, since text layouts keep pointers to them.
struct Face {
    std::string bytes; // the font file, if fromBytes() has made the face
    FT_FaceRec_* outlines = nullptr;
    hb_font_t* shaping = nullptr; // for the widths and positions of letters, in font units
    float unitsPerEm = 1000;
    float size = 1;  // scale that gives the letters of all faces the same height
    float lift = 0;  // vertical shift that centres letters in a line, in em
    uint32_t number = 0;

    uint32_t glyph(char32_t character) const; // 0: the face does not have this character

    // Opens a font file by its name; "Noto.ttc#1" is the second face of a collection. `ideographs` is the height of
    // Chinese and Korean characters, in em. Returns null, with a warning in the log, if there is no such font.
    static Face* open(const std::string& file, float ideographs);
    static Face* fromBytes(std::string bytes); // null if the bytes are not a font
    static Face& missing(); // a face without any characters
};

} // namespace engine
