#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

class AttendanceSlotScript;

// The attendance book for the first days of a new player. A button of the usual book opens it. The lobby opens it only
// if there is no usual book.
class NewbieAttendanceScript : public Component {
public:
    // Set by the template "NewbieAttendancePanel".
    std::vector<Ref<Object>> clearObjects; // the stamp of each day
    Ref<Label> remainDays; // optional
    std::vector<Ref<AttendanceSlotScript>> gifts; // optional: one for each day
    int giftBook = 0; // ID of the attendance book that contains `gifts`

    void Initialize();
    void InvokeClear();
    void OnClose();
};

} // namespace game
