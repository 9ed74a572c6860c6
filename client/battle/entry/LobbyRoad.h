#pragma once

#include "client/Hook.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/model/PartyScreen.h"

namespace game {

// Functions of the lobby for the screens that lead into a battle. Check isOpen() first: most of the other functions
// need the lobby's scene.
struct LobbyRoad {
    static inline Hook<bool()> isOpen;

    static inline Hook<void(WORLD_TYPE, int act, int stage, DUNGEON_DIFFICULTY)> OpenBattleInfo; // the stage's pop-up
    static inline Hook<void()> CloseBattleInfo;
    static inline Hook<void(const PartyScreen::Request&)> OpenBattleParty;
    static inline Hook<void()> CloseBattleParty;
    static inline Hook<void(bool)> OnNoInput; // true: another panel covers the map and takes all touches

    static inline Hook<EnterStageScript*()> BuildEnterStageScript; // makes the loader for one battle
    static inline Hook<void(Shared<BattleEntry>)> SwitchToScenario; // plays the stage's story, then begins the battle

    // Open the list of heroes, items or runes that is full. The first function is for story mode, the second one for
    // other dungeons.
    static inline Hook<void(SLOT_TYPE full)> DirectToInventory_Dungeon, DirectToInventory_SubDungen;

    static inline Hook<Running<>()> UpdateGuerillaDungeonInfo, UpdateSoulDungeonInfo;
    static inline Hook<void()> OpenArenaOppenentDeck, OpenGuildArenaOppenentDeck;
};

} // namespace game
