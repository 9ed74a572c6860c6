#pragma once

namespace game {

const char* medalOf(
    int rank); // the sprite of gold, silver or bronze for the first three of a ranking, else a plain one

} // namespace game
