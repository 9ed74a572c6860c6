#include "client/dungeons/TowerView.h"

#include <cmath>
#include <numbers>

#include "client/presentation/UtilScene.h"

namespace game {

Object& TowerView::AddDoor(int floor) {
    Object& copy = *UtilFunctions::MakeClone(door.get());
    copy.setName("Door" + std::to_string(floor));
    const float turn = IsLeft(floor) ? angle : -angle, radians = turn * std::numbers::pi_v<float> / 180;
    copy.transform().setLocalPosition(
        {-std::sin(radians) * radius, static_cast<float>(floor - 1) * floorHeight, -std::cos(radians) * radius});
    copy.transform().setLocalRotation(Quaternion::euler(0, turn, 0));
    copy.show();
    return copy;
}

void TowerView::onLateFrame() {
    if (!stairs) return;
    const float height = stairs->transform().localPosition().y, repeats = 2 * floorHeight;
    if (wall) wall->transform().setLocalPosition({0, height - std::ceil(height / repeats) * repeats, 0});
    if (far) far->transform().setLocalPosition({0, 0.06f * height, 0});
}

REGISTER(TowerView, LobbyPlace) { FIELDS(stairs, door, wall, far, floorHeight, radius, angle); }

} // namespace game
