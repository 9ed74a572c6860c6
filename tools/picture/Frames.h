#pragma once

namespace picture {

// Adds monsters until at least this many units fight, and prints how long frames take.
void measureFrames(int units);

} // namespace picture
