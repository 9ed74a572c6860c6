#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
class ProgressBar;
} // namespace engine

namespace game {

class AttendanceSlotScript;
class ComboAttendanceScript;

// The attendance book: a gift for each day on which the player comes. The lobby opens it and waits until it is hidden.
class AttendanceScript : public Component {
public:
    // Set by the template "AttendancePanel".
    std::vector<Ref<AttendanceSlotScript>> slots; // one for each day
    Ref<Grid> SlotViewGrid;
    Ref<Label> AccumDay, TitleLabel;
    Ref<ComboAttendanceScript> comboAttendanceScript;
    Ref<ProgressBar> progress; // optional: shows how many days of the book are done
    Ref<AttendanceSlotScript> lastSlot; // optional: shows the final gift of the attendance book
    Ref<Object> firstDaysButton; // optional: opens the attendance gifts for new players

    void Initialize();
    void RefreshList();
    void OnClose();
    void OnFirstDays();
    void ShowContinueReward() {}
};

} // namespace game
