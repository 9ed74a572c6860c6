#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Makes groups of the battle's screen smaller while the screen is narrow, and those of skills where many heroes fight.
class IngameUIResizer : public Component {
public:
    std::vector<Ref<Object>> resizeAnchor; // the groups; each gets the message "OnSizeChange"
    Vector2 minimumAspect{800, 480}; // the narrowest screen on which they keep their size
    int SkillPanelBottomAnchor = -44; // for the world boss

    void onStarted() override;
    void onFrame() override { FollowScreen(); }

private:
    void MakeRoomForWorldBoss();
    void FollowScreen(); // the player can change the window during the battle

    float shownAt = 1; // the share of their size that the groups have now
};

} // namespace game
