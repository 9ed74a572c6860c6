#include "client/battle/skills/Skill_Flop.h"

#include <algorithm>

#include "client/battle/Units.h"
#include "client/battle/blows/HelpOnTheWay.h"
#include "client/battle/signs/UnitEffects.h"
#include "client/battle/signs/UnitWords.h"
#include "engine/widgets/Localization.h"

namespace game {

Vector3 Skill_Flop::DrawPlace() const { return target ? target->LandPosition() : owner->LandPosition(); }

void Skill_Flop::ApplyDamage(PlayerController& unit, Object* impact) {
    hasStruckFriend |= unit.object().tag() != owner->EnemyTag();
    Skill_HideTargetAround::ApplyDamage(unit, impact);
}

void Skill_Flop::Show(bool isThere) {
    if (figure) figure->destroy();
    if (auto* looks = object().component<UnitEffects>()) looks->ShowMesh(isThere);
    isThere ? owner->UnInvisible() : owner->OnInvisible(100);
}

bool Skill_Flop::IsAboutToJump() const { return inSkillAction && isOnGround; }

static constexpr float fall = 0.4f; // seconds before the landing in which the caster is seen falling

bool Skill_Flop::IsLanding() const {
    const bool isInAir = inSkillAction && owner->IsInvisible() && !AttackInfos.empty();
    return isInAir && AttackInfos.front().StartTime - battleTime() <= fall;
}

// Whether the heroes can only wait for the landing: nobody stands in the circle, and there is no other monster to
// fight. False for a boss, since the player uses the time to heal.
bool Skill_Flop::KeepsAllWaiting() const {
    bool isAlone = !owner->Boss, isEmpty = true;
    eachUnit(owner->MemberTag(), [&](const PlayerController& friendly) {
        isAlone &= &friendly == owner.get() || friendly.IsDead() || friendly.IsInvisible();
    });
    eachUnit(owner->EnemyTag(), [&](const PlayerController& enemy) {
        isEmpty &= enemy.IsDead() || !IsInRadius(enemy, AttackInfos.front().Position, {});
    });
    return isAlone && isEmpty;
}

void Skill_Flop::ComeDown() {
    constexpr float hurry = 3; // while the heroes can only wait, the flight passes 1 + `hurry` times as fast
    AttackInfo& blow = AttackInfos.front();
    if (!IsLanding() && KeepsAllWaiting())
        blow.StartTime = std::max(blow.StartTime - hurry * stepLength(), battleTime() + fall);
    if (!IsLanding() || figure || !FallingFigure || !blow.mark) return;
    figure = clone(*FallingFigure, *blow.mark);
    figure->transform().setRotation(owner->transform().rotation());
    figure->transform().setLocalScale(owner->transform().localScale() / blow.mark->transform().localScale().x);
}

bool Skill_Flop::WaitsInSight() const { return isDelayed || (IsAboutToJump() && waitsWithBlow(*owner)); }

void Skill_Flop::OnSkillCancel() {
    isDelayed = false;
    Skill_HideTargetAround::OnSkillCancel();
    Show(true);
}

void Skill_Flop::AimAgain() {
    AutoSelect();
    AttackInfo series = MakeSeries(0);
    series.StartTime = battleTime() + LastWake;
    series.Position = DrawPlace();
    if (GlobalEffect) Mark(series, *GlobalEffect, LastWake);
    SetAttackInfo(series);
}

Routine Skill_Flop::Jump() {
    while (waitsWithBlow(*owner)) {
        isDelayed = true;
        for (AttackInfo& series : AttackInfos) series.StartTime += stepLength();
        co_await physicsStep();
    }
    isDelayed = isOnGround = false;
    Show(false);
    const Vector3 place = AttackInfos.empty() ? owner->LandPosition() : AttackInfos.front().Position;
    const Ref<Object> mark = AttackInfos.empty() ? nullptr : AttackInfos.front().mark;
    while (!AttackInfos.empty()) {
        ComeDown();
        co_await physicsStep();
    }
    if (mark) mark->send("PlzDestroy"); // the landing can come before the mark ends by itself
    owner->LimitMove(place);
    Show(true);
}

Routine Skill_Flop::SkillAction() {
    constexpr float bounce = 0.6f; // seconds on the ground between two jumps
    inSkillAction = isOnGround = true;
    hasStruckFriend = false;
    co_await BeginAction();
    co_await WaitForIdle();
    co_await Jump();
    const auto jumpsOn = [&] { return !owner->Boss || owner->IsCornered(); };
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

REGISTER(Skill_Flop, Skill_HideTargetAround) { FIELDS(LastJumps, LastWake, FallingFigure); }

} // namespace game
