#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
} // namespace engine

namespace game {

class AttendancePackageRewardSlot;

// The gifts of an attendance package, one for each day.
class AttendancePackageScript : public Component {
public:
    // Set by the template.
    Ref<Label> EndTimeLabel;
    Ref<Grid> SlotGrid;
    Ref<AttendancePackageRewardSlot> SlotBase; // copied for each day

    void Initialize(PRODUCT_TYPE package);
    void OnClose();

private:
    std::vector<Ref<AttendancePackageRewardSlot>> slots;
};

} // namespace game
