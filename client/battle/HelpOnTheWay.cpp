#include "client/battle/HelpOnTheWay.h"

#include <utility>

#include "client/battle/BlowStopping.h"
#include "client/battle/Skill.h"
#include "client/battle/StandingOrder.h"
#include "client/battle/Units.h"

namespace game {

namespace {

class HelpOnTheWay : public Component {
public:
    void Begin(Skill& touched) {
        skill = touched;
        touchedAt = battleTime();
        struckFor = 0;
    }
    bool IsOpen() const { return !!skill; }

    void onPhysicsStep() override {
        if (!skill) return;
        constexpr float longest = 6, flight = 1; // seconds
        const bool hasStruck = skill->castAt >= touchedAt && skill->hasStruck;
        const bool isForHim = skill->target == unitOf(&object()) && skill->owner != skill->target;
        if (hasStruck) struckFor += stepLength();
        const bool isLost = !skill->owner || skill->owner->IsDead() || battleTime() > touchedAt + longest;
        if (isLost || struckFor > (isForHim ? flight : 0)) skill = nullptr;
    }

private:
    Ref<Skill> skill;
    float touchedAt = 0; // battle time
    float struckFor = 0; // seconds since the first blow: what is thrown has to arrive
};

REGISTER(HelpOnTheWay, Component) {}

} // namespace

void awaitHelp(Skill& skill) {
    skill.owner->object().need<HelpOnTheWay>().Begin(skill);
    PlayerController* target = skill.target.get();
    if (target && (target->object().tag() == skill.object().tag() || canStop(skill, *target)))
        target->object().need<HelpOnTheWay>().Begin(skill);
}

static bool isOpen(const PlayerController& unit) {
    const auto* help = unit.object().component<HelpOnTheWay>();
    return help && help->IsOpen();
}
bool awaitsHelp(const PlayerController& hero) { return isLed(hero) && isOpen(hero); }
bool awaitsAnswer(const PlayerController& foe) { return !isLed(foe) && isOpen(foe); }

} // namespace game
