#pragma once

#include <string>
#include <vector>

#include "client/dungeons/DungeonListBaseSlot.h"
#include "engine/core/Task.h"

namespace game {

// Lists the stages of an act at the highest difficulty, on the panel over the story's map. When the player chooses
// another act there, the list shows the stages of that act.
class HellDungeonScript : public Component {
public:
    Ref<Label> TitleLabel;
    Ref<ScrollView> contentScrollView;
    Ref<Grid> listGrid;
    Ref<Object> ListBase; // the row that is copied for each stage

    void Initialize(int act);
    void OnEnterPropDungeon(DungeonListBaseSlot* slot) { slot->Enter(); }
    void OnClose();
    void onEnabled() override { start(InitializeProcess()); }

    int SelectAct = 0;
    DungeonRows dungeonListInfos;
    // Despite the name, these are all stages at the highest difficulty, even locked ones.
    std::vector<WorldDungeonRewardData> openActs;

private:
    Task<> InitializeProcess();
    void DungeonDataRefresh();
    void ShowAct(int act);
    void DungeonListRefresh();
    void ScrollToNext();
};

} // namespace game
