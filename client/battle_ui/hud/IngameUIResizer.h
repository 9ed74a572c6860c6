#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Makes parts of the battle's screen smaller while the window is narrow, and the skill buttons smaller against the
// world boss, where more heroes fight.
class IngameUIResizer : public Component {
public:
    std::vector<Ref<Object>> resizeAnchor; // the parts; each gets the message "OnSizeChange" after a change
    Vector2 minimumAspect{800, 480}; // the parts get smaller if the window is narrower than this ratio
    // In battles against the world boss, the lower edge of the SkillPanel is at this height (screen units).
    int SkillPanelBottomAnchor = -44;

    void onStarted() override;
    void onFrame() override { FollowScreen(); }

private:
    void MakeRoomForWorldBoss();
    void FollowScreen(); // adapts the parts to the window, whose size can change

    float shownAt = 1; // the present scale of the parts
};

} // namespace game
