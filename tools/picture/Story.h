#pragma once

#include "tools/picture/Wish.h"

namespace picture {

// Plays a scene of the story, such as STORY-1-1-PRE, up to the wished row. Returns false, and does nothing, if the wish
// names no such scene.
bool showStory(const Wish& wish);

} // namespace picture
