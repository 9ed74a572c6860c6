#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Lets buttons show, hide or destroy this component's object: object templates name these functions in events.
class UIMethod : public Component {
public:
    void DoHide();
    void DoShow();
    void DoDestroy();
};

} // namespace game
