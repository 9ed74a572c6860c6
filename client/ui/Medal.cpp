/*
 * Maps a rank to a sprite name; zero and negative ranks take the default, too.
 */
#include "client/ui/Medal.h"

namespace game {

const char* medalOf(int rank) {
    switch (rank) {
        case 1: return "medal.gold";
        case 2: return "medal.silver";
        case 3: return "medal.bronze";
        default: return "medal";
    }
}

} // namespace game
