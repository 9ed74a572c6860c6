#include "engine/widgets/ReadingTime.h"

#include "engine/core/Time.h"
#include "engine/core/World.h"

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

// Frame by frame: a clock would also count a frame that takes long because the sheet is being loaded.
void ReadingTime::onFrame() { passed += realFrameTime(); }

REGISTER(ReadingTime, Component) { FIELDS(seconds); }

} // namespace engine
