#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Sets a parameter of a unit's animation controller: to InsideValue while the unit walks to its position, to EndValue
// in the fight.
class GameInsideAnimParam final : public Component {
public:
    std::string ParamName;
    float InsideValue = 0, EndValue = 1;

    void OnStateChange(const std::string& state);

    void onStarted() override;

private:
    void Set(float value);
};

} // namespace game
