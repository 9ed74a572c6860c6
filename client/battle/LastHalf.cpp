#include "client/battle/LastHalf.h"

#include <algorithm>

#include "client/battle/StoryFight.h"
#include "client/battle/Units.h"
#include "engine/base/Number.h"

namespace game {

namespace {

constexpr float lasts = 4; // seconds
constexpr float most = 0.17f; // of his full health, by one blow
constexpr float inReturn = 1.17f;
constexpr float remains = 0.08f; // of a hero who walked into a great blow in good health

class LastHalf : public Component {
public:
    float begun = 0; // battle time at which he had half of his health last
};

REGISTER(LastHalf, Component) {}

} // namespace

int blowInStory(PlayerController& hero, int damage, bool isDamageOverTime) {
    if (!isStoryHero(hero)) return damage;
    if (!isDamageOverTime && !SeenBlow::isFalling) damage = share(damage, inReturn);
    const int full = hero.characterInfo->HPMaximum, half = full / 2, before = hero.HP();
    if (before - damage >= half) return damage;
    auto& second = hero.object().need<LastHalf>();
    if (before >= half) second.begun = battleTime();
    const float left = std::max(0.0f, 1 - (battleTime() - second.begun) / lasts);
    int least = std::max(std::min(before, half) - share(full, most), share(full, (0.5f - most) * left));
    if (SeenBlow::isFalling) least = before >= half ? share(full, remains) : 0;
    return std::min(damage, std::max(0, before - least));
}

} // namespace game
