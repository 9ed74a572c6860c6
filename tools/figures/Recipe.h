#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "client/presentation/FacePainting.h"
#include "engine/base/Lines.h"
#include "engine/base/Vector.h"

// The recipe of a figure. Here is an example, with explanations at the right:
//
//     # A young knight.
//     size=1.7 head=1 build=1              height in metres, size of the head, width of the body; 1 is normal
//     legs=1.2 shoulders=1.1 stance=guard  also chest, hips, arms, hands, weapon; Stances.cpp has the stances
//     colors skin=F4C9A0 hair=7A4526 main=3C6FB5 ...
//     face   bright smile                  eyes: bright, calm, fierce, glowing; mouth: smile, grin, fangs, firm
//     hair   short                         short, spiky, long, tails, bob, bun, none
//     wears  tunic belt shoulders cape     Wardrobe.h lists all clothes and things to hold
//     holds  sword shield
//     variant Red main=B23A3A              the same figure in other colours: another picture, Knight_Red.png
//     form Risen plate -cape weapon=1.3    another model, KnightRisen.glb: with plate, without the cape
struct Recipe : game::FigurePicture { // FigurePicture names the colours: Recipe::Skin, Recipe::Hair and so on
    struct Colors {
        engine::Color strip[StripCount];
    };
    static const char* const stripNames[StripCount];

    // Reads a recipe. `form` names the other clothes to put on, such as "Risen"; empty: the usual clothes. Throws a
    // FormatError if the text is invalid.
    explicit Recipe(std::string_view text, const std::string& form = {});

    float size = 1.7f, head = 1, build = 1;
    float legs = 1, chest = 1, shoulders = 1, hips = 1, arms = 1, hands = 1, weapon = 1;
    std::string stance; // the figure's stance in a fight, a name in Stances.cpp; empty: as in the clip "Idle"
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
