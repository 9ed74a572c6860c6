#include "client/battle/skills/BombController.h"

#include <algorithm>
#include <cmath>

#include "client/battle/Units.h"
#include "client/model/Tutorial.h"
#include "client/presentation/Effect_ExplosionWarningRound.h"
#include "client/presentation/SoundManager.h"
#include "engine/core/Steps.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/motion/Collider.h"
#include "engine/sound/SoundClip.h"

namespace game {

static constexpr float stillSpeed = 0.1f;

// ---- The throw ----

void BombController::Carry(const HitInfo& hit) {
    hitInfo = hit;
    hitInfo.Projectile = object();
    noTarget = false;
    if (hit.Attacker) side = hit.Attacker->object().tag();
}

void BombController::SetTarget(HitInfo hit) {
    Carry(hit);
    if (hit.Victim) Throw(centreOf(hit.Victim->object()));
}
void BombController::SetTarget(Vector3 point) {
    noTarget = true;
    Throw(point);
}
void BombController::SetTarget(const HitInfo& hit, Vector3 point) {
    Carry(hit);
    Throw(point);
}
void BombController::SetNotify(Object* handler) { notifyHandler = handler; }

void BombController::Throw(Vector3 to) {
    velocity = (to - transform().position()) / t + Vector3::up() * (0.5f * Gravity * t);
}

void BombController::onCreated() { liveInSteps(object()); }
void BombController::onStarted() {
    transform().setRotation(Quaternion::euler(-90, 0, 0));
    initialScale = transform().localScale();
}

// ---- The flight ----

void BombController::onPhysicsStep() {
    if (transform().position().y > centerOffset || velocity.length() > stillSpeed) Fly();
    else Burn();
}

void BombController::Fly() {
    velocity.y -= Gravity * stepLength();
    Vector3 next = transform().position() + velocity * stepLength();
    if (next.y < centerOffset && velocity.y <= 0) {
        if (InstantBomb) return ExplodeAtOnce();
        velocity = velocity * Vector3{0.5f, -0.5f, 0.5f};
        SoundManager::Instance().PlaySound(BounceSound, transform().position());
        next.y = centerOffset;
    }
    if (velocity.length() <= stillSpeed) Rest();
    auto known = [](float value) { return std::isnan(value) ? 0 : value; };
    transform().setPosition({known(next.x), known(next.y), known(next.z)});
    transform().turn(Vector3::up(), -200 * stepLength());
}

void BombController::Rest() {
    StartHitTime = battleTime();
    if (marker || !areaMarker) return;
    Object& shown =
        clone(*areaMarker, transform().position() - Vector3{0, 0.01f, 0}, areaMarker->transform().localRotation());
    shown.transform().setLocalScale(shown.transform().localScale() * attackRange);
    if (auto* warning = shown.component<Effect_ExplosionWarningRound>()) warning->lifeTime = LifeTime;
    marker = shown;
    Tutorial::SendTutorialMessage("EVENT_BOMB_SKILL_START");
}

// ---- The fuse ----

void BombController::Glow(Color color) const {
    for (auto* renderer : object().allBelow<ObjectRenderer>())
        for (auto* material : renderer->ownMaterials()) material->set("_AdditiveColor", color);
}

// Called while the bomb lies still: it gets redder, blinks in its last half second, and explodes.
void BombController::Burn() {
    const float burnt = battleTime() - StartHitTime;
    if (burnt > LifeTime) return Explosion({.countsHeight = true});
    if (burnt < LifeTime - 0.5f) {
        const float red = 0.5f * burnt / (LifeTime - 0.5f);
        return Glow({red, 0, 0, red});
    }
    const bool isBright = std::fmod(burnt, 0.1f) < 0.05f;
    transform().setLocalScale(initialScale * (isBright ? 1.2f : 1));
    Glow(isBright ? Color{0.5f, 0.5f, 0.5f, 0.5f} : Color{0.5f, 0, 0, 0.5f});
}

// ---- The explosion ----

void BombController::ExplodeAtOnce() {
    const bool isAtTarget = condition == eBombCondition::NONE;
    Explosion({.isTargetOnly = isAtTarget, .countsHeight = isAtTarget});
}

void BombController::Explosion(Reach reach) {
    if (!noTarget && (!hitInfo.Victim || !reach.isTargetOnly)) Blast(reach.countsHeight);
    if (notifyHandler) notifyHandler->send("NotifyImpactProjectile", &object());
    if (explosion) {
        const Transform& source = explosion->transform();
        clone(*explosion, transform().position() + source.localPosition(), source.localRotation());
    }
    object().hide();
    object().destroyAfter(0.5f);
    Tutorial::SendTutorialMessage("EVENT_BOMB_SKILL_BOMB");
}

void BombController::Blast(bool countsHeight) {
    const Vector3 centre = transform().position();
    auto reach = [&](Name tag, Name message, bool isAttack) {
        for (Object& unit : objectsWithTag(tag)) {
            Vector3 to = unit.transform().position() - centre;
            if (isAttack && !countsHeight) to.y = 0;
            PlayerController* victim = unitOf(&unit);
            if (to.length() >= attackRange || (isAttack && victim && victim->IsInvisible())) continue;
            HitInfo hit = hitInfo;
            hit.Victim = victim;
            unit.send(message, hit);
        }
    };
    const bool isHero = side == names::Player;
    reach(isHero ? names::Monster : names::Player, "OnHit", true);
    reach(isHero ? names::Player : names::Monster, "OnAllyHit", false);
}

// ---- Contacts ----

void BombController::onContactEnter(Collider& other) {
    const Ref<PlayerController> unit = hitInfo.Victim;
    if (noTarget || !unit || &other.ownerObject() != &unit->object() || unit->IsDead() || !hitInfo.Attacker) return;
    if (!InstantBomb) return BounceOff(*unit);
    ExplodeAtOnce();
    if (!unit) return;
    // With INSTANT_NOT_HEIGHT, the explosion has already hit this unit, so it takes the damage twice.
    const bool isAlly = unit->object().tag() == side;
    unit->object().send(isAlly ? Name("OnAllyHit") : Name("OnHit"), hitInfo);
}

void BombController::BounceOff(PlayerController& unit) {
    if (velocity.length() <= stillSpeed) return;
    const bool isStopped = unit.StateName() == "Defense" || unit.StateName() == "HitDefense";
    const float factor = isStopped ? -0.5f : -0.1f;
    velocity = velocity * Vector3{factor, 1, factor};
    SoundManager::Instance().PlaySound(BounceSound, transform().position());
    HitInfo touch(hitInfo.Attacker, unit, 0);
    touch.bNoDamageInfo = true;
    unit.object().send("OnHit", touch);
}

REGISTER(BombController, Component) {
    FIELDS(centerOffset, LifeTime, attackRange, Gravity, t, InstantBomb, condition, explosion, areaMarker, BounceSound);
    OVERLOAD(SetTarget, void, HitInfo);
    OVERLOAD(SetTarget, void, Vector3);
    OPERATIONS(SetNotify);
}

} // namespace game
