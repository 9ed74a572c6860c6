#pragma once

#include <string>

#include "client/battle/EnterStageScript.h"
#include "client/model/LobbyMenu.h"
#include "client/model/PartyScreen.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

// The lobby: who the player is, what he owns, and the ways to everything else.
class WorldMapScript : public Component {
public:
    using ECurrentMenu = game::ECurrentMenu;
    static inline ECurrentMenu& currentMenu = LobbyMenu::current;

    // Filled by the scene.
    Ref<Label> nameLabel, levelLabel, goldLabel, cashLabel, keyLabel;

    void OnOption();

    // ---- The way into a battle (WorldMapRoad.cpp): stage, party, loader ----

    void OpenBattleInfo(WORLD_TYPE world, int Act, int Stage, DUNGEON_DIFFICULTY difficulty,
                        const std::string& DungenNewDiffculty = {});
    void CloseBattleInfo();
    void OpenBattleParty(const PartyScreen::Request& request);
    void CloseBattleParty();
    static EnterStageScript* BuildEnterStageScript(); // a new one for each battle
    void SwitchToScenario(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult,
                          Shared<EnterStageScript::CScenarioPartyInfo> scenarioPartyInfo); // then into the battle

    void onStarted() override;
};

namespace UtilFunctions {
WorldMapScript* GetWorldMapScript(); // null outside the lobby
}

} // namespace game
