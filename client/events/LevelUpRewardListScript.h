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

// The list of the gifts for new levels, opened by UtilFunctions::CreateLevelUpRewardPanel. It is scrolled to the next
// gift that the player can get.
class LevelUpRewardListScript : public Component {
public:
    MEMBER_ENUM(PAGELEVEL, NONE, LEVEL40, LEVEL50) // NONE: all levels; LEVEL40: up to 50; LEVEL50: above 50

    // Set by templates.
    Ref<Grid> grid;
    Ref<ScrollView> scrollView;
    Ref<LevelUpRewardListSlotScript> baseSlot; // copied for each row
    Ref<Object> PrevButton, NextButton;

    std::vector<Ref<Object>> RewardSlots;
    bool LevelUpOpen = false; // the list was opened because of a new level
    int UserLevel = 0;        // the player's level when the list was opened

    void Initialize(bool bLevelupOpen);
    PAGELEVEL PageLevel() const { return Page; }
    void setPageLevel(PAGELEVEL page);
    void Refresh();
    void OnNext();
    void OnPrev();
    void OnClose();
    static bool OpensAt(int level); // whether the list opens when the player reaches this level

private:
    static bool isOn(PAGELEVEL page, const CUserExpData& level);
    void ScrollToNext();
    PAGELEVEL Page = PAGELEVEL::NONE;
};

} // namespace game
