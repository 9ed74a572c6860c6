#include "engine/widgets/Follow.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/widgets/Touches.h"

namespace engine {

constexpr float Away = 100000; // local x position that is outside of every screen

void Follow::onEnabled() { active.push_back(this); }
void Follow::onDisabled() { std::erase(active, this); }

void Follow::placeAll() {
    for (Follow* one : active) {
        one->onScreen = one->place();
        if (!one->onScreen) one->transform().setLocalPosition({Away, 0, 0});
    }
}

bool Follow::place() {
    const Camera* camera = Camera::main();
    const Object* parent = object().parent();
    if (!camera || !parent || !target || !(target->isActive() || evenHidden)) return false;
    Vector3 point = camera->worldToScreen(target->transform().position() + Vector3{0, height, 0});
    constexpr float margin = 0.25f; // share of the screen: a widget can be seen while its middle is just outside
    auto wide = static_cast<float>(Graphics::width()), high = static_cast<float>(Graphics::height());
    if (point.z <= 0 || point.x < -margin * wide || point.x > (1 + margin) * wide || point.y < -margin * high ||
        point.y > (1 + margin) * high)
        return false;
    transform().setPosition(Touches::worldPoint(point.xy(), *parent));
    return true;
}

REGISTER(Follow, Component) { FIELDS(target, height, evenHidden); }

} // namespace engine
