#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// The sign that something runs. It shows only after a second. "SetDestroy" ends it.
class LoadingProgressScript : public Component {
public:
    static inline int LoadingCount = 0; // while above 0, the back key does nothing

    void SetDestroy();

    void onEnabled() override;
    void onLateFrame() override;
    void onDisabled() override { DecCount(); }

private:
    void DecCount();

    float enableTime = 0;
    float leavingSince = -1;
    float alphaBefore = 0;
    bool bAlreadyDecCount = true;
};

} // namespace game
