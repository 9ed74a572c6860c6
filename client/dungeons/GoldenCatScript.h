#pragma once

#include "client/dungeons/DungeonListBaseSlot.h"
#include "engine/base/DateTime.h"
#include "engine/core/Task.h"

namespace game {

// The places where the golden cat has been seen, as long as it is there.
class GoldenCatScript : public Component {
public:
    Ref<ScrollView> scrollView;
    Ref<Grid> listGrid;
    Ref<Object> listBase; // a place
    Ref<Object> ending; // hidden while the cat stays for good
    Ref<Label> remainTime; // on it

    void Initialize();
    void OnEnterGoldenCat(DungeonListBaseSlot* slot) { slot->Enter(); }
    void OnClose();
    void UpdateRemainTime();
    static int64_t RemainTicks(int64_t close_ticks);

    void onFrame() override;

    DungeonRows places;
    DateTime closeTime; // of the last place; the minimum while there is none

private:
    Task<> IntializeProcess();

    Running<> loading;
};

} // namespace game
