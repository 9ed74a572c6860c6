#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Operations that show, hide or destroy the object. Templates let events of widgets call them.
class UIMethod : public Component {
public:
    void DoHide();
    void DoShow();
    void DoDestroy();
};

} // namespace game
