#include "client/emulation/LaterAnswer.h"

#include "client/model/UserDataManager.h"
#include "engine/base/Random.h"

namespace game {

LaterAnswer::LaterAnswer(int64_t asked, DateTime since) : since(since) {
    Random luck(static_cast<uint64_t>(asked) ^ static_cast<uint64_t>(since.ticks()));
    when = since.addSeconds(luck.range(60, 300));
    isYes = luck.range(0, 3) > 0;
}

bool LaterAnswer::HasCome() const {
    const DateTime now = UserDataManager::Now();
    return now >= when || now < since; // the clock may have been set back
}

} // namespace game
