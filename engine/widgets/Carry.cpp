/*
 * Turns a long press into dragging a copy. OnPress starts the clock, onFrame calls pickUp when the
 * time is over, and from then on follow moves the copy with the finger. Releasing or disabling
 * ends this through OnPress(false), which destroys the copy.
 */
#include "engine/widgets/Carry.h"

#include <climits>
#include <utility>

#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/UIRoot.h"
#include "engine/widgets/Widget.h"

namespace engine {

constexpr float Lifted = 1.1f; // scale of the copy

void Carry::OnPress(bool down) {
    pressed = down && isEnabled();
    since = realTime();
    if (Object* old = std::exchange(copy, nullptr).get()) old->destroy();
}

void Carry::onFrame() {
    if (!pressed) return;
    if (!copy && realTime() - since >= seconds) pickUp();
    if (copy) follow();
}

void Carry::pickUp() {
    // If the touch cannot be taken over, nothing is tried again until the next press.
    pressed = Touches::carry(object());
    if (!pressed) return;
    const Object& source = picture ? *picture : object();
    const UIRoot* ui = object().above<UIRoot>();
    Object& root = ui ? ui->object() : object().root();
    const Panel* panel = object().above<Panel>();

    Object& above = root.addChild("Carried");
    above.setLayer(panel ? panel->object().layer() : root.layer());
    above.add<Panel>().depth = INT_MAX;
    if (const Object* parent = source.parent()) {
        // Measures how long one unit of the source's parent is in the root. If it is 0.5, the copy
        // gets the scale 0.55.
        Vector3 unit = between(*parent, root).point({1, 0, 0}) - between(*parent, root).point({});
        above.transform().setLocalScale(Vector3::one() * unit.length() * Lifted);
    }
    copy = above;
    Object& shown = clone(source, above);
    shown.transform().setLocalPosition({});
    for (Widget* widget : shown.allBelow<Widget>(Hidden::Include)) widget->touchable = false;
}

void Carry::follow() {
    if (auto finger = Touches::fingerOn(object()))
        copy->transform().setPosition(Touches::worldPoint(*finger, *copy->parent()));
}

REGISTER(Carry, Component) {
    FIELDS(seconds, picture);
    OPERATIONS(OnPress);
}

} // namespace engine
