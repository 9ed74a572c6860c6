#pragma once

#include "tools/picture/Wish.h"

namespace picture {

// Records all sounds if the wish has --sound. Call it before the game starts, since music that plays already cannot be
// recorded.
void listen(const Wish& wish);
void beginSound(); // drops what was recorded before
void writeSound(const std::string& file); // does nothing without --sound
void printSounds(); // the ten sounds that were played most often

} // namespace picture
