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

// The screen on which the player forms a party, for the folders below it:
//     if (Object* screen = PartyScreen::Open({.world = world, .act = 1, .stage = 3})) …
//     if (PartyScreen::IsReady(*screen)) screen->send("OnEnterDungeon");   // enters with the party that is shown
// It lies above all else and closes itself. Who holds it longer keeps a Ref.
struct PartyScreen {
    static constexpr const char* panel = "PartySetupPanel";

    // Gets the party instead of the battle loader. Null: the player has left the screen.
    using EnterFunc = Callback<Shared<Party>>;

    struct Request {
        WORLD_TYPE world{};
        int act = 0, stage = 0;
        DUNGEON_DIFFICULTY difficulty{};
        EnterFunc function_enter;
        Shared<std::vector<int64_t>> ignore_ids; // heroes that may not join
        std::vector<int> used_vnums, banned_vnums; // kinds that fight elsewhere, or are banned from this battle
        bool bNoCost = false;
        bool bIgnoreFriendScenario = false; // neither friends' heroes nor guests of the story
        bool bIgnoreAutoBattle = false; // false: it stays hidden outside the lobby while the battle repeats itself
        bool setsOut = false; // begins with the saved party, and is only shown if something speaks against the battle
    };
    static inline Hook<Object*(const Request& request)> Open; // null if it cannot be had
    static inline Hook<bool(const Object& screen)> IsReady; // everything is fetched
    // It would have nothing to ask: whoever could fight in this stage is in its saved party, and no lesson waits there.
    static inline Hook<bool(const WorldDungeonRewardData& stage)> IsSettled;
    static void GiveBack(); // whoever got the party calls this if no battle begins: the player can set out again
};

} // namespace game
