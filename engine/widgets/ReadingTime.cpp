#include "engine/widgets/ReadingTime.h"
#include "engine/widgets/HastyPress.h"

#include <utility>

#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"

namespace engine {

bool ReadingTime::isOverFor(const Object& object) {
    const ReadingTime* sheet = object.above<ReadingTime>();
    return !sheet || !sheet->isActive() || sheet->isOver();
}

bool ReadingTime::isOverForAll() {
    for (const ReadingTime& sheet : componentsOf<ReadingTime>())
        if (!isOverFor(sheet.object())) return false;
    return true;
}

static double lastPress = -1, pause = 0; // the time before the last press

void ReadingTime::notePress() {
    const double now = realTime();
    pause = now < lastPress ? now : now - lastPress; // the clock may have begun anew
    lastPress = now;
}

bool isHastyPress() {
    constexpr double hasty = 0.45; // taps that follow each other faster belong together
    return pause < hasty;
}

void ReadingTime::onEnabled() {
    passed = 0;
    tapped.reset();
}

// Frame by frame: a clock would also count a frame that takes long because the sheet is being loaded.
void ReadingTime::onFrame() {
    if (!isOver() && Input::pointerWentDown())
        tapped = !isHastyPress() && passed >= reaction ? std::optional(Input::pointer()) : std::nullopt;
    passed += realFrameTime();
    if (isOver() && tapped && !Input::pointerIsDown()) Input::tap(*std::exchange(tapped, std::nullopt));
}

REGISTER(ReadingTime, Component) { FIELDS(seconds, reaction); }

} // namespace engine
