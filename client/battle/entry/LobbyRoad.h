#pragma once

#include "client/Hook.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/model/PartyScreen.h"

namespace game {

// What screens on the way into a battle ask of the lobby. Outside it nothing happens, and isOpen answers false.
struct LobbyRoad {
    static inline Hook<bool()> isOpen; // it is the scene that is shown

    static inline Hook<void(WORLD_TYPE, int act, int stage, DUNGEON_DIFFICULTY)> OpenBattleInfo; // the stage's pop-up
    static inline Hook<void()> CloseBattleInfo;
    static inline Hook<void(const PartyScreen::Request&)> OpenBattleParty;
    static inline Hook<void()> CloseBattleParty;
    static inline Hook<void(bool)> OnNoInput; // the map takes no touches

    static inline Hook<EnterStageScript*()> BuildEnterStageScript; // a loader for one battle
    static inline Hook<void(Shared<BattleEntry>)> SwitchToScenario; // plays the story of the stage, then enters it

    // To the list of heroes, items or runes that is full. From the story's map, or from another dungeon.
    static inline Hook<void(SLOT_TYPE full)> DirectToInventory_Dungeon, DirectToInventory_SubDungen;

    static inline Hook<Running<>()> UpdateGuerillaDungeonInfo, UpdateSoulDungeonInfo; // after tries were bought
    static inline Hook<void()> OpenArenaOppenentDeck, OpenGuildArenaOppenentDeck;
};

} // namespace game
