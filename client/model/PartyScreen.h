#pragma once

#include <vector>

#include "client/Hook.h"
#include "client/data/Enumerations.h"
#include "client/records/Callback.h"

namespace engine {
class Object;
}

namespace game {

class Party;
struct WorldDungeonRewardData;

// Opens the screen on which the player forms a party, for code that does not know its class PartyScript:
//     if (Object* screen = PartyScreen::Open({.world = world, .act = 1, .stage = 3})) …
//     if (PartyScreen::IsReady(*screen)) screen->send("OnEnterDungeon");   // enters with the party that is shown
// The screen appears above all others and closes itself, so keep a Ref if you need it later.
struct PartyScreen {
    static constexpr const char* panel = "PartySetupPanel";

    // Called instead of beginning the battle. The party is null if the player has left the screen.
    using EnterFunc = Callback<Shared<Party>>;

    struct Request {
        WORLD_TYPE world{};
        int act = 0, stage = 0;
        DUNGEON_DIFFICULTY difficulty{};
        EnterFunc function_enter;
        Shared<std::vector<int64_t>> ignore_ids; // IDs of heroes who have fought already, for example in this raid
        // Heroes who fight in the player's other parties, and heroes who are banned from this battle.
        std::vector<int> used_vnums, banned_vnums;
        bool bNoCost = false;
        bool bIgnoreFriendScenario = false; // no heroes of friends, and no guests of the story
        bool bIgnoreAutoBattle = false; // shows the screen even while battles repeat automatically
        bool setsOut = false; // enters with the saved party at once; the screen is shown only if that fails
    };
    static inline Hook<Object*(const Request& request)> Open; // returns null if the screen cannot open
    static inline Hook<bool(const Object& screen)> IsReady; // the screen's data is loaded, and its party can enter
    // Whether the screen can be skipped: no other hero could join the saved party, and no tutorial needs the screen.
    static inline Hook<bool(const WorldDungeonRewardData& stage)> IsSettled;
    static void GiveBack(); // call this if `function_enter` begins no battle: the screen becomes usable again
};

} // namespace game
