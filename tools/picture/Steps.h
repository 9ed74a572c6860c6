#pragma once

#include "tools/picture/Wish.h"

namespace picture {

void run(double seconds);
void take(const Step& step);

} // namespace picture
