#pragma once

#include <vector>

#include "client/dungeons/DungeonListBaseSlot.h"
#include "client/model/DayWatch.h"
#include "engine/core/Task.h"

namespace engine {
class Toggle;
}

namespace game {

// The panel for fights against visiting heroes. Each hero stays for a few days and has a tab with his stages.
class HeroAdventScript : public Component {
public:
    Ref<Object> actToggleTemplate; // copied for each visiting hero
    Ref<Grid> actGrid;
    Ref<ScrollView> menuScrollView;
    Ref<Object> SlotBase; // copied for each stage
    Ref<Grid> listGrid;
    Ref<ScrollView> ContentScrollView;
    Ref<Label> dungeonName; // heading above the stages

    void Initialize();
    void OnToggleDungeon(Toggle* tab);
    void OnEnterHeroAdvent(DungeonListBaseSlot* slot) { slot->Enter(); }
    bool CheckHeroAdventDungeon(); // if all visiting heroes have left, closes this panel and returns false
    void ToLobby();

    std::vector<Ref<Toggle>> actToggles;
    DungeonRows dungeonListInfos;
    std::vector<WorldDungeonRewardData> openActs; // all stages of the acts that are open
    bool bInitializeing = false;

    void onFrame() override; // reloads on a new day, since other heroes may be visiting

private:
    Task<> InitializeProcess();
    std::vector<int> ReadActs();
    void AddToggle(int act);
    void ClearMenus();
    void InitLists(int act);

    DayWatch day;
};

} // namespace game
