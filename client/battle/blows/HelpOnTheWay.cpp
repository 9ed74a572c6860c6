#include "client/battle/blows/HelpOnTheWay.h"

#include <algorithm>
#include <vector>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/signs/BattleDisplay.h"

namespace game {

namespace {

class HelpOnTheWay : public Component {
public:
    enum class Stage { Charges, Aims, Comes };

    void Begin(Skill& skill, Stage stage) {
        std::erase_if(awaited, [&](const Help& help) { return help.skill.get() == &skill; });
        awaited.push_back({skill, stage, battleTime()});
    }
    void End(const Skill& skill) {
        std::erase_if(awaited, [&](const Help& help) {
            return help.skill.get() == &skill && help.stage == Stage::Comes && skill.castAt >= help.since;
        });
    }
    bool IsAwaitingAny() const { return !awaited.empty(); }
    template <class Test>
    bool IsComing(Test isMeant) const { // an interrupted cast doesn't count any more
        return std::ranges::any_of(awaited, [&](const Help& help) {
            if (help.stage != Stage::Comes || !help.skill || help.skill->owner->IsKeptFromSkills()) return false;
            const bool hasBegun = help.skill->castAt >= help.since;
            return (!hasBegun || help.skill->IsPlaying() || help.skill->hasStruck) && isMeant(*help.skill);
        });
    }
    bool HasCure() const {
        return std::ranges::any_of(awaited, [](const Help& help) {
            return help.stage == Stage::Comes && help.skill && help.skill->HasStatus(EffectType::RemoveDebuff);
        });
    }

    void onPhysicsStep() override {
        std::erase_if(awaited, [this](Help& help) {
            constexpr float longest = 6; // maximum seconds of each stage
            const bool isLost =
                !help.skill || !help.skill->owner || help.skill->owner->IsDead() || battleTime() > help.since + longest;
            return isLost || IsOver(help);
        });
    }

private:
    struct Help {
        Ref<Skill> skill;
        Stage stage{};
        float since = 0; // battle time at which this stage began
        float struckFor = 0; // seconds since the skill has struck
    };

    bool IsOver(Help& help) {
        constexpr float shortest = 0.2f; // minimum seconds of the stage Charges
        constexpr float flight = 1.5f; // seconds until a shot has reached the unit
        const Skill& skill = *help.skill;
        if (help.stage == Stage::Charges) return battleTime() > help.since + shortest && skill.EnoughCost();
        if (help.stage == Stage::Aims) {
            const BattleDisplay* screen = skill.owner->hud.get();
            return !screen || screen->CurrentSkillObject() != &skill.object();
        }
        const bool hasStruck = skill.castAt >= help.since && skill.hasStruck;
        const bool isForHim = skill.target == unitOf(&object()) && skill.owner != skill.target;
        if (hasStruck) help.struckFor += stepLength();
        return help.struckFor > (isForHim ? flight : 0);
    }

    std::vector<Help> awaited;
};

REGISTER(HelpOnTheWay, Component) {}

using Stage = HelpOnTheWay::Stage;

void begin(PlayerController& unit, Skill& skill, Stage stage) {
    unit.object().need<HelpOnTheWay>().Begin(skill, stage);
}

// If the skill would stop an enemy's blow, makes this enemy delay the blow.
void holdFoes(Skill& skill, Stage stage) {
    if (!isLed(*skill.owner)) return;
    eachUnit(skill.owner->EnemyTag(), [&](PlayerController& foe) {
        if (wouldStop(skill, foe) || (isAboutToJump(foe) && canStopBlows(skill))) begin(foe, skill, stage);
    });
}

} // namespace

void giveTimeToCharge(Skill& skill) { holdFoes(skill, Stage::Charges); }
void giveTimeToAim(Skill& skill) { holdFoes(skill, Stage::Aims); }

void giveTimeToCast(Skill& skill) {
    begin(*skill.owner, skill, Stage::Comes);
    PlayerController* target = skill.target.get();
    if (target && (target->object().tag() == skill.object().tag() || canStopBlows(skill)))
        begin(*target, skill, Stage::Comes);
    if (!canAim(skill)) holdFoes(skill, Stage::Comes);
    if (curesAll(skill))
        eachUnit(skill.owner->MemberTag(), [&](PlayerController& friendly) { begin(friendly, skill, Stage::Comes); });
}

void endWait(const Skill& skill, PlayerController& foe) {
    if (auto* help = foe.object().component<HelpOnTheWay>()) help->End(skill);
}

static const HelpOnTheWay* awaitedBy(const PlayerController& unit) {
    return Battle::World() == WORLD_TYPE::DUNGEON ? unit.object().component<HelpOnTheWay>() : nullptr;
}
static bool awaitsSkill(const PlayerController& unit) {
    const auto* help = awaitedBy(unit);
    return help && help->IsAwaitingAny();
}
bool PlayerController::IsKeptAlive() const { return isLed(*this) && awaitsSkill(*this); }
bool PlayerController::AwaitsCure() const {
    const auto* help = isLed(*this) ? awaitedBy(*this) : nullptr;
    return help && help->HasCure();
}
bool waitsWithBlow(const PlayerController& foe) { return !isLed(foe) && awaitsSkill(foe); }
bool isBeingStopped(const PlayerController& foe) {
    const auto* help = isLed(foe) ? nullptr : foe.object().component<HelpOnTheWay>();
    return help && announcesBlow(foe) && help->IsComing([](auto&) { return true; });
}
bool isBeingHealed(const PlayerController& hero) {
    const auto* help = isLed(hero) ? hero.object().component<HelpOnTheWay>() : nullptr;
    return help && help->IsComing([&](const Skill& skill) {
        const bool heals = skill.Target() == Skill::TargetType::Team && skill.AmountBase != Skill::AmountBaseType::None;
        return heals && (skill.TargetCount != 1 || skill.target == &hero);
    });
}

} // namespace game
