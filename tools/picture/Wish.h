#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/battle/statuses/EffectType.h"
#include "client/battle_ui/result/ResultScript.h"
#include "engine/base/Vector.h"
#include "engine/draw/Graphics.h"

namespace picture {

using engine::Vector2;
using engine::Vector3;

// What is done to the screen before the picture is taken.
struct Step {
    std::vector<Vector2> way; // of the finger: one place is a tap, none a wait
    double seconds = 0.5; // afterwards
    bool lifts = true;
    std::string text; // typed into the field that was touched
    std::string pressed, told; // an object; an operation of the lobby
    std::string lesson; // of the tutorial
    int width = 0, height = 0; // of the window from then on; 0: as before
};

// What the command line asks for. tools/picture.cpp explains the options.
struct Wish {
    std::string name, file;
    std::string content = "content";
    std::string language, stage, place;
    std::string won; // the last stage that a new player has won; empty: the rich account
    int width = 1280, height = 720;
    double at = 0.5; // seconds after it has appeared
    std::optional<Vector3> from;
    std::vector<Step> steps;
    std::vector<int> party{1100, 3100, 28500}; // hero numbers
    bool hasParty = false; // chosen by the caller
    struct Cast {
        int number = 0, slot = 0;
        double before = 0; // seconds
    };
    std::optional<Cast> cast;
    std::optional<game::ResultScript::eRESULT> result;
    bool lastBlow = false; // instead of the result
    std::vector<game::EffectType> statuses;
    int64_t friendId = 0; // whose town is visited
    bool isMember = false; // of a guild
    int units = 0; // to measure
    double seen = 0; // seconds in which the sight is measured
    int row = 1; // of a scene of the story
    int runs = 0; // of a series of battles, before this one
    int zone = 1; // of the stage, where the battle begins
    int quality = engine::Graphics::highestQuality;
    int dice = 1; // the seed of all that is left to chance
    int pictures = 1;
    double between = 0.1; // seconds
    std::string sound;
    std::vector<std::string> heard;
};

// Throws an ArgumentError that says what is wrong.
Wish readWish(const std::vector<std::string>& words);

} // namespace picture
