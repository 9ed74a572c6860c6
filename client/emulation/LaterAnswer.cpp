#include "client/emulation/LaterAnswer.h"

#include "engine/base/Random.h"

namespace game {

LaterAnswer::LaterAnswer(int64_t asked, DateTime since) {
    Random luck(static_cast<uint64_t>(asked) ^ static_cast<uint64_t>(since.ticks()));
    when = since.addSeconds(luck.range(60, 300));
    isYes = luck.range(0, 3) > 0;
}

} // namespace game
