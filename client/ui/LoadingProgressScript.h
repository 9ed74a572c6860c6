#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// The busy sign: an icon that shows that the game is working. It appears after a second; "SetDestroy" ends it.
class LoadingProgressScript : public Component {
public:
    static inline int LoadingCount = 0; // busy signs that have not ended; each of them blocks the back key

    void SetDestroy();

    void onEnabled() override;
    void onLateFrame() override;
    void onDisabled() override { DecCount(); }

private:
    void DecCount();

    double enableTime = 0;
    double fadesSince = -1;
    float alphaBefore = 0;
    bool bAlreadyDecCount = true;
};

} // namespace game
