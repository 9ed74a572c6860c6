#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// Plays the tweens on its object when it is shown. ClosePanel plays them backwards, then hides the object.
class PanelUtil : public Component {
public:
    void ClosePanel();
    void onEnabled() override;

private:
    Task<> HideAfter(float seconds);
};

} // namespace game
