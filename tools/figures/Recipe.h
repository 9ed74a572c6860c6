#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "client/presentation/FacePainting.h"
#include "engine/base/Lines.h"
#include "engine/base/Vector.h"

// What a figure is made from: a text of a few lines.
//
//     # A young knight.
//     size=1.7 head=1 build=1              metres; the shares make the head larger, the body broader
//     legs=1.2 shoulders=1.1 stance=guard  also chest, hips, arms, hands, weapon; see Stances.cpp
//     colors skin=F4C9A0 hair=7A4526 main=3C6FB5 ...
//     face   bright smile                  eyes: bright, calm, fierce, glowing; mouth: smile, grin, fangs, firm
//     hair   short                         short, spiky, long, tails, bob, bun, none
//     wears  tunic belt shoulders cape     see Wardrobe.cpp
//     holds  sword shield
//     variant Red main=B23A3A              the same in other colours: one more picture
//     form Risen plate -cape weapon=1.3    the same figure dressed otherwise: one more model, KnightRisen
struct Recipe : game::FigurePicture { // the strips of its colours
    struct Colors {
        engine::Color strip[StripCount];
    };
    static const char* const stripNames[StripCount];

    explicit Recipe(std::string_view text, const std::string& form = {}); // FormatError

    float size = 1.7f, head = 1, build = 1;
    float legs = 1, chest = 1, shoulders = 1, hips = 1, arms = 1, hands = 1, weapon = 1;
    std::string stance; // how it stands ready; "": at ease
    Colors colors;
    std::set<std::string> face, hair, wears, holds;
    std::map<std::string, Colors> variants;
    std::vector<std::string> forms;

    bool has(const std::string& thing) const {
        return face.contains(thing) || hair.contains(thing) || wears.contains(thing) || holds.contains(thing);
    }

private:
    bool readNumber(const engine::TextLine::Word& word);
    void dress(const engine::TextLine& line);
};
