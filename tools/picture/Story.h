#pragma once

#include "tools/picture/Wish.h"

namespace picture {

// Plays a scene of the story, such as STORY-1-1-PRE, up to row wish.row of its script. Returns false if wish.name is no
// scene of the story.
bool showStory(const Wish& wish);

} // namespace picture
