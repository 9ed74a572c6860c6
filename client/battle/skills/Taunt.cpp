#include "client/battle/skills/Taunt.h"

#include <utility>

#include "client/battle/Units.h"
#include "client/battle/units/StatusRules.h"
#include "client/battle/units/StoryFight.h"

namespace game {

static constexpr float tauntTime = 6; // seconds

namespace {

class Taunted : public Component {
public:
    void Begin(PlayerController& by) {
        PlayerController& enemy = *unitOf(&object());
        if (!taunter) formerTarget = enemy.selectedTarget ? enemy.selectedTarget : enemy.attackTarget;
        taunter = by;
        until = battleTime() + tauntTime;
    }

    void onPhysicsStep() override {
        if (!taunter || battleTime() < until) return;
        PlayerController& enemy = *unitOf(&object());
        const Ref<Object> taunterObject = std::exchange(taunter, nullptr)->object();
        if (enemy.AggroTarget() != taunterObject.get()) return; // another unit has taunted this enemy since
        enemy.LastAggroValue = 0;
        enemy.LastAggroTime = 0;
        constexpr float near = 3; // metres: the enemy only returns to a former target that is nearer than this
        const bool isBeside =
            isAlive(formerTarget) && distance(unitOf(formerTarget.get())->LandPosition(), enemy.LandPosition()) < near;
        const Ref<Object> next = isBeside ? formerTarget : nullptr;
        if (enemy.selectedTarget == taunterObject) enemy.selectedTarget = next;
        if (enemy.attackTarget == taunterObject && next) enemy.attackTarget = next;
    }

private:
    Ref<PlayerController> taunter;
    Ref<Object> formerTarget;
    float until = 0; // battle time
};

REGISTER(Taunted, Component) {}

} // namespace

void beginTaunt(PlayerController& taunter, PlayerController& enemy) {
    if (isStoryHero(taunter)) enemy.object().need<Taunted>().Begin(taunter);
}

void holdShield(PlayerController& taunter) {
    constexpr float spared = 0.5f; // share of each hit's damage that the taunter doesn't take
    if (isStoryHero(taunter)) protect(taunter, spared, tauntTime);
}

} // namespace game
