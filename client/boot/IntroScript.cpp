#include "client/boot/IntroScript.h"

#include "client/model/StageEntry.h"
#include "client/settings/PlayerPrefsScript.h"
#include "engine/core/World.h"

namespace game {

void IntroScript::onStarted() {
    Object* panel = findObject(StageEntry::panel);
    if (panel && StageEntry::DoScenario(panel, WORLD_TYPE::DUNGEON, scenarioAct, scenarioStage,
                                        DUNGEON_DIFFICULTY::EASY, SCENE_TYPE::PRE))
        PlayerPrefsScript::SetInt("Played_Intro", 1);
}

REGISTER(IntroScript, Component) { FIELDS(scenarioAct, scenarioStage); }

} // namespace game
