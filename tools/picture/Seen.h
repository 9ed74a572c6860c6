#pragma once

namespace picture {

// Lets a battle go on for some seconds, and prints how much of its figures and numbers the player can see.
void measureSight(double seconds);

} // namespace picture
