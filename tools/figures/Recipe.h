#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"

// What a figure is made from: a text of a few lines.
//
//     # A young knight.
//     size=1.7 head=1 build=1              metres; the shares make the head larger, the body broader
//     colors skin=F4C9A0 hair=7A4526 main=3C6FB5 ...
//     face   bright smile                  eyes: bright, calm, fierce, glowing; mouth: smile, grin, fangs, firm
//     hair   short                         short, spiky, long, tails, bob, bun, none
//     wears  tunic belt shoulders cape     see Wardrobe.cpp
//     holds  sword shield
//     variant Red main=B23A3A              the same in other colours: one more picture
struct Recipe {
    enum Strip { Skin, Hair, Main, Second, Trim, Metal, Leather, Dark, White, Glow, Wood, Eyes, StripCount };
    struct Colors {
        engine::Color strip[StripCount];
    };
    static const char* const stripNames[StripCount];

    Recipe(std::string_view text); // FormatError

    float size = 1.7f, head = 1, build = 1;
    Colors colors;
    std::set<std::string> face, hair, wears, holds;
    std::map<std::string, Colors> variants;

    bool has(const std::string& thing) const {
        return face.contains(thing) || hair.contains(thing) || wears.contains(thing) || holds.contains(thing);
    }
};
