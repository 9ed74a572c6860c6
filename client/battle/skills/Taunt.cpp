#include "client/battle/skills/Taunt.h"

#include <utility>

#include "client/battle/Units.h"
#include "client/battle/units/StatusRules.h"
#include "client/battle/units/StoryFight.h"

namespace game {

static constexpr float lasts = 6; // seconds, as long as Bram's taunt reflects damage

namespace {

class Taunted : public Component {
public:
    void Begin(PlayerController& by) {
        PlayerController& foe = *unitOf(&object());
        if (!taunter) before = foe.selectedTarget ? foe.selectedTarget : foe.attackTarget;
        taunter = by;
        until = battleTime() + lasts;
    }

    void onPhysicsStep() override {
        if (!taunter || battleTime() < until) return;
        PlayerController& foe = *unitOf(&object());
        const Ref<Object> turned = std::exchange(taunter, nullptr)->object();
        if (foe.AggroTarget() != turned.get()) return; // another unit has taunted this enemy since
        foe.LastAggroValue = 0;
        foe.LastAggroTime = 0;
        constexpr float near = 3; // metres: the enemy goes no further to return to its former target
        const bool isBeside =
            isAlive(before) && distance(unitOf(before.get())->LandPosition(), foe.LandPosition()) < near;
        const Ref<Object> next = isBeside ? before : nullptr;
        if (foe.selectedTarget == turned) foe.selectedTarget = next;
        if (foe.attackTarget == turned && next) foe.attackTarget = next;
    }

private:
    Ref<PlayerController> taunter;
    Ref<Object> before;
    float until = 0; // battle time
};

REGISTER(Taunted, Component) {}

} // namespace

void turnTo(PlayerController& taunter, PlayerController& foe) {
    if (isStoryHero(taunter)) foe.object().need<Taunted>().Begin(taunter);
}

void holdShield(PlayerController& taunter) {
    constexpr float spared = 0.5f; // share of each blow's damage
    if (isStoryHero(taunter)) protect(taunter, spared, lasts);
}

} // namespace game
