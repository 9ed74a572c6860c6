#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class ScrollView;
} // namespace engine

namespace game {

class LevelUpRewardListSlotScript;
struct CUserExpData;

// The gifts for new levels. It opens at the next one that the player can get.
// UtilFunctions::CreateLevelUpRewardPanel opens it.
class LevelUpRewardListScript : public Component {
public:
    MEMBER_ENUM(PAGELEVEL, NONE, LEVEL40, LEVEL50) // levels up to 50, and those above

    // Set by templates.
    Ref<Grid> grid;
    Ref<ScrollView> scrollView;
    Ref<LevelUpRewardListSlotScript> baseSlot; // the source of all rows
    Ref<Object> PrevButton, NextButton;

    std::vector<Ref<Object>> RewardSlots;
    bool LevelUpOpen = false; // opened by a new level
    int UserLevel = 0;        // when it was opened

    void Initialize(bool bLevelupOpen);
    PAGELEVEL PageLevel() const { return Page; }
    void setPageLevel(PAGELEVEL page);
    void Refresh();
    void OnNext();
    void OnPrev();
    void OnClose();
    static bool OpensAt(int level); // whether a new level shows the list

private:
    static bool isOn(PAGELEVEL page, const CUserExpData& level);
    void ScrollToNext();
    PAGELEVEL Page = PAGELEVEL::NONE;
};

} // namespace game
