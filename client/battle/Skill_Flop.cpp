#include "client/battle/Skill_Flop.h"

#include "client/battle/Encore.h"
#include "client/battle/HelpOnTheWay.h"
#include "client/battle/UnitEffects.h"
#include "client/battle/UnitWords.h"
#include "client/battle/Units.h"
#include "engine/widgets/Localization.h"

namespace game {

Vector3 Skill_Flop::DrawPlace() const { return target ? target->LandPosition() : owner->LandPosition(); }

void Skill_Flop::ApplyDamage(PlayerController& unit, Object* impact) {
    hasStruckFriend |= unit.object().tag() != owner->EnemyTag();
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

void Skill_Flop::AimAgain() {
    AutoSelect();
    AttackInfo series = MakeSeries(0);
    series.StartTime = battleTime() + LastWake;
    series.Position = DrawPlace();
    if (LastEffect) Mark(series, *LastEffect, LastWake);
    SetAttackInfo(series);
}

Routine Skill_Flop::Jump() {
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
}

Routine Skill_Flop::SkillAction() {
    constexpr float bounce = 0.6f; // seconds on the ground
    inSkillAction = isOnGround = true;
    hasStruckFriend = false;
    co_await BeginAction();
    co_await WaitForIdle();
    co_await Jump();
    const auto jumpsOn = [&] { return !owner->Boss || isCornered(*owner); };
    for (int jumps = 1; jumpsOn() && !HasHurt() && !HasBounced() && jumps < LastJumps; jumps++) {
        isOnGround = true;
        UnitWords::say(*owner, localized("Text_Battle_FlopAgain"));
        AimAgain();
        for (const float until = battleTime() + bounce; battleTime() < until;) co_await physicsStep();
        co_await Jump();
    }
    if (!HasHurt()) {
        const bool isSorry = StrikesFriends && hasStruckFriend && !WordsBackfired.empty();
        LieDazed(isSorry ? WordsBackfired : "Text_Battle_FlopMissed");
    }
    co_await EndAction();
}

REGISTER(Skill_Flop, Skill_HideTargetAround) { FIELDS(LastJumps, LastWake, LastEffect); }

} // namespace game
