/*
 * Turns the time since the last Reset into a fill from 0 to 1, and adds the frame's time only
 * afterwards, so that the first frame shows the very beginning.
 */
#include "client/ui/parts/WidgFillAmountAuto.h"

#include <cmath>

#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/widgets/Sprite.h"

namespace game {

void WidgFillAmountAuto::onFrame() {
    Sprite* sprite = object().component<Sprite>();
    if (!sprite || totalTimeLength < 0) return;
    const float passed = bLoop && totalTimeLength > 0 ? std::fmod(currentDT, totalTimeLength) : currentDT;
    // A length of 0 counts as finished at once. With a length of 2 and bLoop, 5 seconds give fmod
    // 1 and a fill of 0.5.
    const float t = totalTimeLength > 0 ? clamp01(passed / totalTimeLength) : 1;
    sprite->fill = bReverse ? 1 - t : t;
    currentDT += frameTime();
}

REGISTER(WidgFillAmountAuto, Component) {
    FIELDS(totalTimeLength, bReverse, bLoop);
    OPERATIONS(Reset);
}

} // namespace game
