#pragma once

#include "tools/picture/Wish.h"

namespace picture {

void listen(const Wish& wish); // before the game starts, because music that plays already cannot be recorded
void beginSound(); // the recording starts here
void writeSound(const std::string& file); // if the wish names one
void printSounds(); // those that were played most often

} // namespace picture
