/*
 * Notes on a unit the skill that it waits for. The await functions open this record on the caster,
 * the target or foes, each with the stage that the skill has reached. A physics step closes it
 * once that stage is over, the caster is dead or gone, or six seconds have passed. awaitsHelp and
 * awaitsAnswer read the same record, one for led units and the other for the rest.
 */
#include "client/battle/HelpOnTheWay.h"

#include <utility>

#include "client/battle/BattleDisplay.h"
#include "client/battle/BlowStopping.h"
#include "client/battle/Skill.h"
#include "client/battle/StandingOrder.h"
#include "client/battle/Units.h"

namespace game {

namespace {

class HelpOnTheWay : public Component {
public:
    enum class Stage { Loads, Aims, Comes };

    // A unit waits for one skill at a time: a later call replaces the earlier skill and stage, and
    // restarts the clock.
    void Begin(Skill& touched, Stage now) {
        skill = touched;
        stage = now;
        touchedAt = battleTime();
        struckFor = 0;
    }
    bool IsOpen() const { return !!skill; }

    void onPhysicsStep() override {
        if (!skill) return;
        constexpr float longest = 6; // seconds
        const bool isLost = !skill->owner || skill->owner->IsDead() || battleTime() > touchedAt + longest;
        // isLost has to be tested first, since IsOver uses the owner without a check.
        if (isLost || IsOver()) skill = nullptr;
    }

private:
    bool IsOver() {
        constexpr float moment = 0.2f, flight = 1; // seconds
        if (stage == Stage::Loads) return battleTime() > touchedAt + moment && skill->EnoughCost();
        if (stage == Stage::Aims) {
            const BattleDisplay* screen = skill->owner->hud.get();
            return !screen || screen->CurrentSkillObject.get() != &skill->object();
        }
        // A cast from before the touch does not count.
        const bool hasStruck = skill->castAt >= touchedAt && skill->hasStruck;
        const bool isForHim = skill->target == unitOf(&object()) && skill->owner != skill->target;
        if (hasStruck) struckFor += stepLength();
        // With steps of 0.25 seconds, struckFor runs 0.25, 0.5, 0.75, 1, 1.25: the caster is free
        // at the first, a target other than him only at the fifth.
        return struckFor > (isForHim ? flight : 0);
    }

    Ref<Skill> skill;
    Stage stage{};
    float touchedAt = 0; // battle time
    float struckFor = 0; // seconds since the first blow: what is thrown has to arrive
};

REGISTER(HelpOnTheWay, Component) {}

using Stage = HelpOnTheWay::Stage;

void begin(PlayerController& unit, Skill& skill, Stage stage) {
    unit.object().need<HelpOnTheWay>().Begin(skill, stage);
}

// All whose blow it would stop.
void holdFoes(Skill& skill, Stage stage) {
    if (!isLed(*skill.owner)) return;
    eachUnit(skill.owner->EnemyTag(), [&](PlayerController& foe) {
        if (wouldStop(skill, foe)) begin(foe, skill, stage);
    });
}

} // namespace

void awaitCharge(Skill& skill) { holdFoes(skill, Stage::Loads); }
void awaitChoice(Skill& skill) { holdFoes(skill, Stage::Aims); }

void awaitHelp(Skill& skill) {
    begin(*skill.owner, skill, Stage::Comes);
    PlayerController* target = skill.target.get();
    if (target && (target->object().tag() == skill.object().tag() || canStop(skill, *target)))
        begin(*target, skill, Stage::Comes);
    // Here the target is not the only one: other foes whom the blow would stop wait too.
    if (!canAim(skill)) holdFoes(skill, Stage::Comes);
}

static bool isOpen(const PlayerController& unit) {
    const auto* help = unit.object().component<HelpOnTheWay>();
    return help && help->IsOpen();
}
bool awaitsHelp(const PlayerController& hero) { return isLed(hero) && isOpen(hero); }
bool awaitsAnswer(const PlayerController& foe) { return !isLed(foe) && isOpen(foe); }

} // namespace game
