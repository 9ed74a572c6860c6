// The lobby's functions for the story's map, and for the panels that show an act's missions and drops.
#include "client/assets/UtilAssets.h"
#include "client/lobby/ActKey.h"
#include "client/lobby/WorldMapScript.h"
#include "client/story/ChapterRewardScript.h"
#include "client/story/WorldInfoScript.h"
#include "client/ui/Screens.h"
#include "client/ui/UILoadManager.h"

namespace game {

Object* WorldMapScript::GetWorldMap() { return Panel("World"); }
WorldInfoScript* WorldMapScript::GetWorldInfo() { return Panel<WorldInfoScript>("WorldUI"); }

void WorldMapScript::OpenChapterReward(WORLD_TYPE world, int act, DUNGEON_DIFFICULTY difficult) {
    OpenScreen<ChapterRewardScript>("ChapterMission", ActKey{world, act, difficult});
}

void WorldMapScript::OpenWorldDropInfo() {
    const WorldInfoScript* info = GetWorldInfo();
    if (!info || !IsThere("WorldDropInfo")) return;
    if (Object* panel = OpenPanel("WorldDropInfo"))
        panel->send("Initialize", ActKey{info->WORLD(), info->ACT(), info->DIFFICULT()});
    if (Object* map = GetWorldMap()) map->broadcast("OnNoInput", true);
}

void WorldMapScript::CloseWorldDropInfo() {
    if (Object* panel = MadePanel("WorldDropInfo")) UILoadManager::Instance().Close(*panel);
    if (Object* map = MadePanel("World")) map->broadcast("OnNoInput", false);
    if (PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager()) panels->Release("WorldDropInfo");
}

} // namespace game
