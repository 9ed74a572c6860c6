#include "client/battle_ui/hud/UI_Battle_Start.h"

#include <algorithm>
#include <limits>

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/widgets/Set.h"

namespace game {

void UI_Battle_Start::onStarted() {
    myTime = gameTime();
    for (const auto& part : subs) setShown(part, false);
}

void UI_Battle_Start::onFrame() {
    const float age = gameTime() - myTime;
    for (size_t i = 0; i < std::min(subs.size(), startTimes.size()); i++) {
        if (!subs[i] || age <= startTimes[i]) continue;
        subs[i]->show();
        startTimes[i] = std::numeric_limits<float>::max(); // each part is shown only once
    }
    if (Object* first = subs.empty() ? nullptr : subs[0].get(); first && first->isShown()) {
        first->transform().setPosition(first->transform().position() + Vector3(1, 0, 0));
        if (first->transform().position().x > 50) first->destroy();
    }
    if (age > allDeleteTime) object().destroy();
}

REGISTER(UI_Battle_Start, Component) { FIELDS(subs, startTimes, allDeleteTime); }

} // namespace game
