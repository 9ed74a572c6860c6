#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

class AttendanceSlotScript;

// Shows the gifts for a new player's first days in the game.
class NewbieAttendanceScript : public Component {
public:
    // Set by the template "NewbieAttendancePanel".
    std::vector<Ref<Object>> clearObjects; // a stamp for each day; shown after the day's gift was received
    Ref<Label> remainDays; // optional
    std::vector<Ref<AttendanceSlotScript>> gifts; // optional: one for each day
    int giftBook = 0; // ID of the attendance book that contains `gifts`

    void Initialize();
    void InvokeClear();
    void OnClose();
};

} // namespace game
