#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// For bindings.
class UIMethod : public Component {
public:
    void DoHide();
    void DoShow();
    void DoDestroy();
};

} // namespace game
