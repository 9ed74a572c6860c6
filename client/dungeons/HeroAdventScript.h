#pragma once

#include <vector>

#include "client/dungeons/DungeonListBaseSlot.h"
#include "client/model/DayWatch.h"
#include "engine/core/Task.h"

namespace engine {
class Toggle;
}

namespace game {

// Heroes from afar who can be fought for a few days: who is there, and the stages of one of them.
class HeroAdventScript : public Component {
public:
    Ref<Object> actToggleTemplate; // a toggle for each visitor, with labels and perhaps a picture
    Ref<Grid> actGrid;
    Ref<ScrollView> menuScrollView;
    Ref<Object> SlotBase; // a stage
    Ref<Grid> listGrid;
    Ref<ScrollView> ContentScrollView;
    Ref<Label> dungeonName; // above the stages

    void Initialize();
    void OnToggleDungeon(Toggle* tab);
    void OnEnterHeroAdvent(DungeonListBaseSlot* slot) { slot->Enter(); }
    bool CheckHeroAdventDungeon(); // false: the visitors have left, and so does the player
    void ToLobby();

    std::vector<Ref<Toggle>> actToggles;
    DungeonRows dungeonListInfos;
    std::vector<WorldDungeonRewardData> openActs; // the stages of all visitors
    bool bInitializeing = false;

    void onFrame() override; // on a new day there may be others

private:
    Task<> InitializeProcess();
    std::vector<int> ReadActs();
    void AddToggle(int act);
    void ClearMenus();
    void InitLists(int act);

    DayWatch day;
};

} // namespace game
