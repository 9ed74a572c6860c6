#pragma once

#include "client/dungeons/DungeonListBaseSlot.h"
#include "engine/base/DateTime.h"
#include "engine/core/Task.h"

namespace game {

// Lists the stages in which the golden cat can be found now, and shows when they close.
class GoldenCatScript : public Component {
public:
    Ref<ScrollView> scrollView;
    Ref<Grid> listGrid;
    Ref<Object> listBase; // copied for each stage
    Ref<Object> ending; // contains remainTime; hidden if the stages never close
    Ref<Label> remainTime;

    void Initialize();
    void OnEnterGoldenCat(DungeonListBaseSlot* slot) { slot->Enter(); }
    void OnClose();
    void UpdateRemainTime();
    static int64_t RemainTicks(int64_t close_ticks);

    void onFrame() override;

    DungeonRows places;
    DateTime closeTime; // when the last open stage closes; DateTime::min(): no stage is open

private:
    Task<> IntializeProcess();

    Running<> loading;
};

} // namespace game
