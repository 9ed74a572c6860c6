#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// The tweens on its object open it when it is shown, and run backwards before ClosePanel hides it.
class PanelUtil : public Component {
public:
    void ClosePanel();
    void onEnabled() override;

private:
    Task<> HideAfter(float seconds);
};

} // namespace game
