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

// The attendance book. The lobby opens it and waits until it is hidden.
class AttendanceScript : public Component {
public:
    // Set by the template "AttendancePanel".
    std::vector<Ref<AttendanceSlotScript>> slots; // by day
    Ref<Grid> SlotViewGrid;
    Ref<Label> AccumDay, TitleLabel;
    Ref<ComboAttendanceScript> comboAttendanceScript;
    Ref<ProgressBar> progress; // optional: how much of the book is done
    Ref<AttendanceSlotScript> lastSlot; // optional: what waits on the last day
    Ref<Object> firstDaysButton; // optional: to the newcomers' book

    void Initialize();
    void RefreshList();
    void OnClose();
    void OnFirstDays();
    void ShowContinueReward() {}
};

} // namespace game
