#include "engine/widgets/ReadingTime.h"

#include <utility>

#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/widgets/Touches.h"

namespace engine {

bool ReadingTime::isOverFor(const Object& object) {
    const ReadingTime* readingTime = object.above<ReadingTime>();
    return !readingTime || !readingTime->isActive() || readingTime->isOver();
}

bool ReadingTime::isOverForAll() {
    for (const ReadingTime& readingTime : componentsOf<ReadingTime>())
        if (!isOverFor(readingTime.object())) return false;
    return true;
}

void ReadingTime::onEnabled() {
    passed = 0;
    tapped.reset();
}

void ReadingTime::onFrame() {
    if (!isOver() && Input::pointerWentDown())
        tapped = !Touches::isHasty() && passed >= reaction ? std::optional(Input::pointer()) : std::nullopt;
    passed += realFrameTime();
    if (isOver() && tapped && !Input::pointerIsDown()) Input::tap(*std::exchange(tapped, std::nullopt));
}

REGISTER(ReadingTime, Component) { FIELDS(seconds, reaction); }

} // namespace engine
