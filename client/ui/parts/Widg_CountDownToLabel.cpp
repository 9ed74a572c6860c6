/*
 * Counts a label down from start to end. onEnabled shows start and stores the distance to end, and
 * onFrame takes one step from it whenever refreshSpeed seconds have passed.
 */
#include "client/ui/parts/Widg_CountDownToLabel.h"

#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Set.h"

namespace game {

static float since(double start) { return gameTime() - start; }

void Widg_CountDownToLabel::onEnabled() {
    startTime = gameTime();
    remainedTime = start - end;
    setText(labelTarget, textOf(start));
}

void Widg_CountDownToLabel::onFrame() {
    if (remainedTime <= 0 || since(startTime) < refreshSpeed) return;
    startTime = gameTime();
    remainedTime -= refreshSpeed;
    if (remainedTime < refreshSpeed / 1000) remainedTime = 0; // rounding error
    // With start 3, end 0 and refreshSpeed 1, the label shows 3, 2 and 1; the step to 0 returns
    // here and leaves the 1 in place.
    if (remainedTime <= 0) return;
    const float number = end + remainedTime;
    if (isAutoReactive) with(targetObject, [](Object& object) { object.hide(), object.show(); });
    setText(labelTarget, isRound ? textOf(roundToInt(number)) : textOf(number));
}

REGISTER(Widg_CountDownToLabel, Component) {
    FIELDS(labelTarget, start, end, refreshSpeed, isRound, isAutoReactive, targetObject);
}

} // namespace game
