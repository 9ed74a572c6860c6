#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A sign that the game is busy. It appears after a second; the message "SetDestroy" ends it.
class LoadingProgressScript : public Component {
public:
    static inline int LoadingCount = 0; // busy signs that have not ended; until then, the back key does nothing

    void SetDestroy();

    void onEnabled() override;
    void onLateFrame() override;
    void onDisabled() override { DecCount(); }

private:
    void DecCount();

    double enableTime = 0;
    double leavingSince = -1;
    float alphaBefore = 0;
    bool bAlreadyDecCount = true;
};

} // namespace game
