#include "client/dungeons/TowerScrollScript.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/widgets/Set.h"

namespace game {

void TowerScrollScript::MoveTo(float y) {
    if (!scrollObject) return;
    Vector3 place = scrollObject->transform().localPosition();
    place.y = std::max(MaxY, std::min(MinY, y));
    scrollObject->transform().setLocalPosition(place);
}

void TowerScrollScript::OnDrag(Vector2 delta) {
    if (scrollObject) MoveTo(scrollObject->transform().localPosition().y + delta.y * ScrollFactor);
}

void TowerScrollScript::onFrame() {
    if (!scrollObject) return;
    const float y = scrollObject->transform().localPosition().y;
    setShown(availUpArrow, y > MaxY);
    setShown(availDownArrow, y < MinY);
}

void TowerScrollDrag::OnDrag(Vector2 delta) {
    if (destScrollScript) destScrollScript->object().send("OnDrag", delta);
}

REGISTER(TowerScrollScript, Component) {
    FIELDS(scrollObject, MinY, MaxY, ScrollFactor, availUpArrow, availDownArrow);
    OPERATIONS(OnDrag);
}
REGISTER(TowerScrollDrag, Component) {
    FIELDS(destScrollScript);
    OPERATIONS(OnDrag);
}

} // namespace game
