#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Toggle;
}

namespace game {

// The tab of a festival day. The object of `Toggle` has the day's number as its name, for example "3".
class FestivalEventDayToggleScript : public Component {
public:
    Ref<engine::Toggle> Toggle;
    Ref<Object> LockObj, NewIcon;

    void Init(bool isOpen);
    void SetNewIcon(bool open);
    int Day() const;
};

} // namespace game
