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

// A step before the picture is taken. Each step comes from one option of the command line: --type, for example, sets
// `text`.
struct Step {
    std::vector<Vector2> touches; // one place for a tap, two for a drag
    double seconds = 0.5; // seconds to wait after the step
    bool lifts = true;
    std::string text; // typed into the text field that an earlier step has tapped
    std::string pressed, told;
    std::string tutorial; // step of a tutorial to show: "Tutor_4:2" is the second step of Tutor_4
    int width = 0, height = 0; // new size of the window; 0: unchanged
};

// What the command line asks for. tools/picture.cpp explains the options.
struct Wish {
    std::string name, file;
    std::string content = "content";
    std::string language, stage, place;
    std::string won; // the last stage that a new player has won, such as "1-2"; empty: a player who owns everything
    int width = 1280, height = 720;
    double at = 0.5; // seconds to wait before the first step
    std::optional<Vector3> from;
    std::vector<Step> steps;
    std::vector<int> party{1100, 3100, 28500}; // IDs of heroes
    bool hasParty = false; // --party was given
    struct Cast {
        int number = 0, slot = 0;
        double before = 0; // seconds before the picture
    };
    std::optional<Cast> cast;
    std::optional<game::ResultScript::eRESULT> result;
    bool lastBlow = false; // stops at the last blow, before the result screen opens
    std::vector<game::EffectType> statuses;
    int64_t friendId = 0; // the friend whose town is visited; 0: none
    bool isMember = false; // the player belongs to a guild
    int measuredUnits = 0;
    double sightSeconds = 0; // how long to measure what the player can see; 0: no measuring
    int row = 1; // in a scene of the story: row of the script at which the picture is taken
    int runs = 0; // automatic repetitions before this battle
    int zone = 1; // part of the stage in which the battle begins, from 1
    int quality = engine::Graphics::highestQuality;
    int seed = 1; // for all random numbers
    int pictures = 1;
    double between = 0.1; // seconds from one picture to the next
    std::string sound;
    std::vector<std::string> heard;
};

// Reads the command line. Throws an ArgumentError that says what is wrong.
Wish readWish(const std::vector<std::string>& words);

} // namespace picture
