#pragma once

#include "client/dungeons/DungeonListBaseSlot.h"
#include "engine/base/DateTime.h"
#include "engine/core/Task.h"

namespace game {

// Lists the places where the golden cat can be found now, and shows when it leaves.
class GoldenCatScript : public Component {
public:
    Ref<ScrollView> scrollView;
    Ref<Grid> listGrid;
    Ref<Object> listBase; // copied for each place
    Ref<Object> ending; // the box around remainTime; hidden if the cat stays for good
    Ref<Label> remainTime;

    void Initialize();
    void OnEnterGoldenCat(DungeonListBaseSlot* slot) { slot->Enter(); }
    void OnClose();
    void UpdateRemainTime();
    static int64_t RemainTicks(int64_t close_ticks);

    void onFrame() override;

    DungeonRows places;
    DateTime closeTime; // when the cat leaves the last place; the minimum date if there is no place

private:
    Task<> IntializeProcess();

    Running<> loading;
};

} // namespace game
