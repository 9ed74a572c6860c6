#include "client/battle_ui/hud/IngameUIResizer.h"

#include <algorithm>
#include <utility>

#include "client/battle/Battle.h"
#include "engine/draw/Graphics.h"
#include "engine/widgets/Anchors.h"

namespace game {

void IngameUIResizer::onStarted() {
    if (Battle::World() == WORLD_TYPE::WORLDBOSS) MakeRoomForWorldBoss();
    FollowScreen();
}

void IngameUIResizer::FollowScreen() {
    const float aspect = static_cast<float>(Graphics::width()) / static_cast<float>(std::max(Graphics::height(), 1));
    const float share = std::min(aspect * minimumAspect.y / minimumAspect.x, 1.0f);
    if (share == shownAt) return;
    const float change = share / std::exchange(shownAt, share);
    for (const auto& group : resizeAnchor)
        with(group, [&](Object& object) {
            object.transform().setLocalScale(object.transform().localScale() * change);
            object.broadcast("OnSizeChange");
        });
}

static void moveEdge(std::optional<Vector2>& edge, float distance) {
    if (edge) edge->y = distance;
}

void IngameUIResizer::MakeRoomForWorldBoss() {
    for (const auto& group : resizeAnchor) {
        if (!group) continue;
        if (group->name() == "SkillPanel") {
            group->transform().setLocalScale({0.7f, 0.7f, 1});
            if (auto* anchors = group->component<Anchors>())
                moveEdge(anchors->lower, static_cast<float>(SkillPanelBottomAnchor));
        } else if (group->name() == "SkillInfoPanel") {
            Object* back = group->find("BG");
            if (auto* anchors = back ? back->component<Anchors>() : nullptr) {
                moveEdge(anchors->left, 80);
                moveEdge(anchors->right, 711);
            }
        }
    }
}

REGISTER(IngameUIResizer, Component) { FIELDS(resizeAnchor, minimumAspect, SkillPanelBottomAnchor); }

} // namespace game
