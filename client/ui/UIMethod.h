#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Shows, hides or destroys its object. Events of templates are bound to it.
class UIMethod : public Component {
public:
    void DoHide();
    void DoShow();
    void DoDestroy();
};

} // namespace game
