#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Shows, hides or destroys its object. Object templates name these operations in the events of buttons.
class UIMethod : public Component {
public:
    void DoHide();
    void DoShow();
    void DoDestroy();
};

} // namespace game
