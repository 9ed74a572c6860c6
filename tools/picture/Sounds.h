#pragma once

#include "tools/picture/Wish.h"

namespace picture {

void listen(const Wish& wish); // call it before the game starts: music that plays already cannot be recorded
void beginSound(); // drops what was recorded before
void writeSound(const std::string& file); // does nothing without --sound
void printSounds(); // the ten that were played most often

} // namespace picture
