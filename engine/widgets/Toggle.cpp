/*
 * Keeps an on/off state, shows the matching object and raises onChange when the state differs from
 * the one last reported. change() alters the state silently and report() announces it, so set()
 * can switch a whole group before any handler runs for the toggle that was chosen.
 */
#include "engine/widgets/Toggle.h"

#include "engine/widgets/Panel.h"

namespace engine {

void Toggle::set(bool wanted) {
    // A toggle in a group can't be switched off this way, only by switching on another one.
    if (wanted == on || (!wanted && !group.empty())) return;
    change(wanted);
    if (on && !group.empty()) {
        auto groupRoot = [](const Toggle& toggle) {
            const Panel* panel = toggle.object().above<Panel>();
            return panel ? &panel->object() : &toggle.object().root();
        };
        Object* own = groupRoot(*this);
        std::vector<Ref<Toggle>> others;
        // The search also reaches into nested panels, whose toggles form groups of their own;
        // comparing the group root leaves them out.
        for (Toggle* other : own->allBelow<Toggle>(Hidden::Include))
            if (other != this && other->group == group && other->on && groupRoot(*other) == own)
                others.push_back(other);
        for (auto& other : others) { // the event handler of one toggle may change or destroy the next
            if (!other || !other->on) continue;
            other->change(false);
            other->report();
        }
    }
    // If a handler above has already switched this toggle back, state and last report agree again
    // and nothing is raised.
    report();
}

void Toggle::change(bool to) {
    if (!reported) reported = on;
    on = to;
}

void Toggle::report() {
    if (reported == on) return;
    reported = on;
    hasReported = true;
    show();
    onChange.raise(*this);
}

void Toggle::setQuietly(bool wanted) {
    on = wanted;
    reported = on;
    hasReported = true;
    show();
}

void Toggle::choose() {
    if (!on) return set(true);
    // An empty `reported` equals neither state, so the report goes out although the toggle was
    // already on.
    reported.reset();
    report();
}

void Toggle::onStarted() {
    if (hasReported) return;
    reported.reset();
    report();
}

void Toggle::OnClick() {
    if (isEnabled()) set(!on);
}

void Toggle::show() {
    with(whenOn, [&](Object& look) { look.show(on); });
    with(whenOff, [&](Object& look) { look.show(!on); });
}

struct Toggle::Fields {
    static constexpr auto value = &Toggle::on;
};

REGISTER(Toggle, Component) {
    FIELDS(group, onChange, whenOn, whenOff);
    to.field("value", Toggle::Fields::value);
    OPERATIONS(OnClick);
}

} // namespace engine
