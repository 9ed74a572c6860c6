#include "client/ui/LoadingProgressScript.h"

#include <algorithm>

#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"

namespace game {

void LoadingProgressScript::onEnabled() {
    if (Panel* panel = object().component<Panel>()) panel->setAlpha(0.004f);
    enableTime = realTime();
    LoadingCount++;
    bAlreadyDecCount = false;
}

void LoadingProgressScript::DecCount() {
    if (bAlreadyDecCount) return;
    LoadingCount--;
    bAlreadyDecCount = true;
}

void LoadingProgressScript::SetDestroy() {
    DecCount();
    Panel* panel = object().component<Panel>();
    if (!panel) return object().destroy();
    if (fadesSince >= 0) return;
    fadesSince = realTime();
    alphaBefore = panel->alpha();
    for (Widget* widget : object().allBelow<Widget>())
        widget->touchable = false; // the screen below can be used at once
}

void LoadingProgressScript::onLateFrame() {
    Panel* panel = object().component<Panel>();
    if (!panel) return;
    if (fadesSince < 0) return panel->setAlpha(std::max(0.004f, clamp01((realTime() - enableTime - 1) * 2)));
    const float left = alphaBefore - (realTime() - fadesSince) * 2; // a fully visible sign fades out in half a second
    panel->setAlpha(clamp01(left));
    if (left <= 0) object().destroy();
}

REGISTER(LoadingProgressScript, Component) { OPERATIONS(SetDestroy); }

} // namespace game
