#include "client/items/GemInformation.h"

#include "engine/core/Class.h"

namespace game {

RECORD(GemInformation) {
    FIELDS(count);
}
RECORD(UserGemInformation) {
    FIELDS(RedGems, BlueGems, GreenGems, YellowGems, GrayGems, RainbowGems);
}

} // namespace game
