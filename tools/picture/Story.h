#pragma once

#include "tools/picture/Wish.h"

namespace picture {

// Does nothing and returns false unless the name is that of a scene of the story, such as STORY-1-1-PRE.
bool showStory(const Wish& wish);

} // namespace picture
