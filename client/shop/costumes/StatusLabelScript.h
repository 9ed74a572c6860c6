#pragma once

#include <string>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

// What a costume adds to one stat of its hero.
class StatusLabelScript : public Component {
public:
    MEMBER_ENUM(STATTYPE, ATK, DEF, HP, ATKSPEED, MOVESPEED, ATKRANGE, ATKCOUNT, CRIRATE, CRIDMGRATE, ACCURACYRATE,
                RESISTRATE, RECOVERYRATE)

    // Set by the template.
    Ref<Label> StatusLabel, ValueLabel;

    void Initialize(STATTYPE type, double value);
};

} // namespace game
