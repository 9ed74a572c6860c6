#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A ring under a unit that shows its health, and an arrow over its head.
class CharacterBottomRing final : public Component {
public:
    Ref<Object> ArrowObject;

    void SetHPGage(float share); // 0 to 1
    void ShowSelectionRing(bool on);

    void onStarted() override;
    void onFrame() override;

private:
    Ref<Object> hpObject, selectionRing;
};

} // namespace game
