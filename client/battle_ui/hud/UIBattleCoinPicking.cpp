/*
 * Compares the place of each object tagged "Item" on the screen with all fingers in each physics
 * step, and picks the coins in reach.
 */
#include "client/battle_ui/hud/UIBattleCoinPicking.h"

#include <algorithm>
#include <vector>

#include "client/battle/dangers/CoinController.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"

namespace game {

// On a screen 1000 pixels high, a coin is picked at less than 75 pixels.
static constexpr float reach = 0.075f; // largest distance from the finger to a coin, as a share of the screen's height

void UIBattleCoinPicking::onPhysicsStep() {
    const Camera* camera = Camera::main();
    if (!camera || !Input::pointerIsDown()) return;
    // The pointer may also be among the touches; a double entry does no harm, since one finger in
    // reach is enough.
    std::vector<Vector2> fingers{Input::pointer()};
    for (const Touch& touch : Input::touches()) fingers.push_back(touch.position);
    for (Object& coin : objectsWithTag("Item")) {
        const Vector2 place = camera->worldToScreen(coin.transform().position()).xy();
        const bool isPicked = std::ranges::any_of(fingers, [&](Vector2 finger) {
            return (finger - place).length() / static_cast<float>(camera->pixelHeight()) < reach;
        });
        if (auto* controller = isPicked ? coin.component<CoinController>() : nullptr) controller->Picked();
    }
}

REGISTER(UIBattleCoinPicking, Component) {}

} // namespace game
