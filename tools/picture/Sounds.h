#pragma once

#include "tools/picture/Wish.h"

namespace picture {

void beginSound(const Wish& wish); // records from here on, if the wish names a file
void writeSound(const std::string& file);
void printSounds(); // those that were played most often

} // namespace picture
