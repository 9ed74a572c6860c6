#pragma once

#include <vector>

#include "client/dungeons/DungeonListBaseSlot.h"
#include "client/model/DayWatch.h"
#include "engine/core/Task.h"

namespace engine {
class Toggle;
}

namespace game {

// Visiting heroes who can be fought for a few days: a tab for each visitor, and the stages of the chosen one.
class HeroAdventScript : public Component {
public:
    Ref<Object> actToggleTemplate; // copied for each visitor; has labels, and perhaps a picture
    Ref<Grid> actGrid;
    Ref<ScrollView> menuScrollView;
    Ref<Object> SlotBase; // copied for each stage
    Ref<Grid> listGrid;
    Ref<ScrollView> ContentScrollView;
    Ref<Label> dungeonName; // heading above the stages

    void Initialize();
    void OnToggleDungeon(Toggle* tab);
    void OnEnterHeroAdvent(DungeonListBaseSlot* slot) { slot->Enter(); }
    bool CheckHeroAdventDungeon(); // leads back to the lobby and returns false if the visitors have left
    void ToLobby();

    std::vector<Ref<Toggle>> actToggles;
    DungeonRows dungeonListInfos;
    std::vector<WorldDungeonRewardData> openActs; // the stages of all visitors
    bool bInitializeing = false;

    void onFrame() override; // reloads on a new day, since other visitors may have come

private:
    Task<> InitializeProcess();
    std::vector<int> ReadActs();
    void AddToggle(int act);
    void ClearMenus();
    void InitLists(int act);

    DayWatch day;
};

} // namespace game
