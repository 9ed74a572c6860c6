#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

class AttendanceSlotScript;

// The first days of a new player. The lobby opens it before the attendance book and waits until it is hidden.
class NewbieAttendanceScript : public Component {
public:
    // Set by the template "NewbieAttendancePanel".
    std::vector<Ref<Object>> clearObjects; // the stamp of each day
    Ref<Label> remainDays; // optional
    std::vector<Ref<AttendanceSlotScript>> gifts; // optional: filled from a book of the table
    int giftBook = 0;

    void Initialize();
    void InvokeClear();
    void OnClose();
};

} // namespace game
