#pragma once

namespace picture {

// Lets at least as many units fight, and prints how long frames take.
void measureFrames(int units);

} // namespace picture
