#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Makes parts of the battle's screen smaller if the window is narrow. In battles against the world boss, also makes
// room for more heroes.
class IngameUIResizer : public Component {
public:
    std::vector<Ref<Object>> resizeAnchor; // the resized parts; they get the message "OnSizeChange"
    Vector2 minimumAspect{800, 480}; // the parts get smaller if the window is narrower than this ratio
    // Offset of the SkillPanel's lower edge in battles against the world boss, in screen units.
    int SkillPanelBottomAnchor = -44;

    void onStarted() override;
    void onFrame() override { FollowScreen(); }

private:
    void MakeRoomForWorldBoss();
    void FollowScreen(); // adapts the parts to the window, whose size can change

    float shownAt = 1; // the present scale of the parts
};

} // namespace game
