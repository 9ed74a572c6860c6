#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Toggle;
}

namespace game {

// The tab of a day of the festival. Its toggle's object has the number of the day as its name.
class FestivalEventDayToggleScript : public Component {
public:
    Ref<engine::Toggle> Toggle;
    Ref<Object> LockObj, NewIcon;

    void Init(bool isOpen);
    void SetNewIcon(bool open);
    int Day() const;
};

} // namespace game
