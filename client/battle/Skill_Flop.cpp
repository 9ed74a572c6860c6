#include "client/battle/Skill_Flop.h"

#include <utility>

#include "client/battle/HelpOnTheWay.h"
#include "client/battle/StatusRules.h"
#include "client/battle/UnitEffects.h"
#include "client/battle/UnitWords.h"
#include "client/battle/Units.h"
#include "engine/widgets/Localization.h"

namespace game {

Vector3 Skill_Flop::DrawPlace() const { return target ? target->LandPosition() : owner->LandPosition(); }

void Skill_Flop::ApplyDamage(PlayerController& unit, Object* impact) {
    (unit.object().tag() == owner->EnemyTag() ? hasStruck : hasStruckFriend) = true;
    Skill_HideTargetAround::ApplyDamage(unit, impact);
}

void Skill_Flop::Show(bool isThere) {
    if (auto* looks = object().component<UnitEffects>()) looks->ShowMesh(isThere);
    isThere ? owner->UnInvisible() : owner->OnInvisible(100);
}

bool Skill_Flop::IsAboutToJump() const { return inSkillAction && isOnGround; }

bool Skill_Flop::IsLanding() const {
    constexpr float fall = 0.5f; // seconds
    const bool isInAir = inSkillAction && owner->IsInvisible() && !AttackInfos.empty();
    return isInAir && AttackInfos.front().StartTime - battleTime() < fall;
}

bool Skill_Flop::WaitsInSight() const { return isAwaited || (IsAboutToJump() && awaitsAnswer(*owner)); }

void Skill_Flop::OnSkillCancel() {
    isAwaited = false;
    Skill_HideTargetAround::OnSkillCancel();
    Show(true);
}

Routine Skill_Flop::SkillAction() {
    inSkillAction = isOnGround = true;
    hasStruck = hasStruckFriend = false;
    co_await BeginAction();
    co_await WaitForIdle();
    while (awaitsAnswer(*owner)) {
        isAwaited = true;
        for (AttackInfo& series : AttackInfos) series.StartTime += stepLength();
        co_await physicsStep();
    }
    isAwaited = isOnGround = false;
    Show(false);
    const Vector3 place = AttackInfos.empty() ? owner->LandPosition() : AttackInfos.front().Position;
    while (!AttackInfos.empty()) co_await physicsStep();
    owner->LimitMove(place);
    Show(true);
    if (!hasStruck) {
        const int immunity = std::exchange(owner->ImmuneFlags, 0); // nothing protects it from itself
        owner->ActiveStatus(owner, EffectType::Stun, 1, DazedTime, 0, certain, true, false);
        owner->ImmuneFlags = immunity;
        const bool isSorry = StrikesFriends && hasStruckFriend && !WordsBackfired.empty();
        UnitWords::say(*owner, localized(isSorry ? WordsBackfired : "Text_Battle_FlopMissed"));
    }
    co_await EndAction();
}

REGISTER(Skill_Flop, Skill_HideTargetAround) { FIELDS(DazedTime); }

} // namespace game
