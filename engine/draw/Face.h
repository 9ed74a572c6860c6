#pragma once

#include <cstdint>
#include <string>

struct FT_FaceRec_;
struct hb_font_t;

namespace engine {

// One face of a font file, for the sources of this folder. Faces are opened once and stay.
struct Face {
    std::string bytes; // of a font that came with content
    FT_FaceRec_* outlines = nullptr;
    hb_font_t* shaping = nullptr; // in the units of the face
    float unitsPerEm = 1000;
    float size = 1;  // letters of some faces fill more of their em than others: this evens them out
    float lift = 0;  // and this brings them to the middle of a line, in em
    uint32_t number = 0;

    uint32_t glyph(char32_t character) const; // 0: it has none

    static Face* open(const std::string& file);      // none when there is no such font; logged once
    static Face* fromBytes(std::string bytes);       // none when it is no font
    static Face& missing();                          // draws boxes
};

} // namespace engine
