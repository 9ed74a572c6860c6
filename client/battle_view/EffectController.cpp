#include "client/battle_view/EffectController.h"

#include <algorithm>
#include <cmath>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/units/Leaderless.h"
#include "client/battle_view/CameraController.h"
#include "client/battle_view/Hero_HideParts.h"
#include "client/battle_view/Posture.h"
#include "client/battle_view/SkillArc.h"
#include "client/places/PlaceGround.h"
#include "client/presentation/CharacterShadow.h"
#include "client/presentation/EffectPlayStop.h"
#include "client/presentation/EnvironmentScript.h"
#include "client/presentation/GroundMark.h"
#include "client/presentation/LineEffect.h"
#include "client/presentation/ParticleTerminator.h"
#include "client/presentation/UtilScene.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Flashes.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/TrailRenderer.h"
#include "engine/motion/CapsuleCollider.h"
#include "engine/motion/DrawnAside.h"
#include "engine/sound/SoundClip.h"

namespace game {

// ---- Set-up ----

void EffectController::onStarted() {
    characterCapsule = object().component<CapsuleCollider>();
    if (characterCapsule) CenterOffset = characterCapsule->centre;
    PC = object().component<PlayerController>();
    if (!stateEffect) {
        log::warning("stateEffect is Null: {0}", object().name());
    } else {
        Object& icons = clone(*stateEffect);
        icons.setParent(object(), Place::Local);
        characterStateEffect = icons.component<EffectCharacterState>();
    }
    for (const char* bone : {"Bip001 Spine2", "Bip001 Spine1", "Bip001"})
        if (!centerObject) centerObject = UtilFunctions::FindChild(&object(), bone, false);
    StartShading();
    for (auto& entry : attachedEffects)
        instanceEffects.emplace_back(entry.effectObject && !entry.dyanmic ? PlaceCopy(entry) : nullptr);
}

void EffectController::onFrame() {
    UpdateStatusMaterial();
    EndEffectsOfOldStates();
    if (Graphics::mode() != Graphics::Mode::None) Shade();
}

// Keeps the shadow and the rings of a unit on the ground while the unit is in the air. Dead units are left out: they
// are far below the ground.
void EffectController::onLateFrame() {
    constexpr float above = 0.02f; // metres
    const Vector3 feet = transform().position();
    const float height = Battle::Current() && feet.y > 0 ? feet.y - PlaceGround::highestAt(feet) : 0;
    if (std::exchange(heightAboveGround, height) == 0 && height == 0) return;
    for (Object& child : object().children()) {
        if (!child.component<GroundMark>()) continue;
        Vector3 place = child.transform().localPosition();
        place.y = above - height / transform().scale().y;
        child.transform().setLocalPosition(place);
    }
}

void EffectController::OnDestroy() {
    for (auto& effect : instanceEffects)
        if (effect) effect->destroy();
    instanceEffects.clear();
    ActiveEffectHash.clear();
}
void EffectController::onDestroyed() { OnDestroy(); }

// ---- Places ----

Vector3 EffectController::CenterPosition() const {
    return centerObject ? centerObject->transform().position() : transform().position() + CenterOffset;
}
Vector3 EffectController::Height() const { return transform().position() + Vector3{0, PC ? PC->skinHeight : 0, 0}; }

Object* EffectController::HitEffect(int nType) const {
    const auto index = static_cast<size_t>(nType);
    return nType >= 0 && index < hitEffects.size() ? hitEffects[index].get() : nullptr;
}

void EffectController::ShowMesh(bool show) {
    for (auto* shadow : object().allBelow<CharacterShadow>()) shadow->setEnabled(show);
    for (auto* shadow : object().allBelow<GroundMark>(Hidden::Include)) shadow->setEnabled(show);
    for (auto* list : {&skinnedMeshes, &meshes})
        for (auto& renderer : list->shown)
            if (renderer) renderer->setEnabled(show);
}

// ---- Attached effects ----

void EffectController::PlaceAt(Object& copy, const AttachedEffect& entry) {
    const Transform& source = entry.effectObject->transform();
    copy.setParent(entry.parentObject ? *entry.parentObject : object());
    copy.transform().setLocalPosition(source.localPosition());
    copy.transform().setLocalRotation(source.localRotation());
    copy.transform().setLocalScale(source.localScale());
    if (entry.world) copy.setParent(nullptr);
}

Object* EffectController::PlaceCopy(const AttachedEffect& entry) {
    Object& copy = clone(*entry.effectObject);
    copy.show(entry.enable);
    PlaceAt(copy, entry);
    if (!copy.name().starts_with("Mark_")) return &copy;
    const Name tag = object().tag(); // the template has a child "P" for heroes and a child "M" for monsters
    if (Object* part = copy.find("P", Hidden::Include)) part->show(tag == names::Player);
    if (Object* part = copy.find("M", Hidden::Include)) part->show(tag == names::Monster);
    return &copy;
}

void EffectController::EffectOn(int index) {
    const auto place = static_cast<size_t>(index);
    if (index < 0 || ActiveEffectHash.contains(index)) return;
    if (place >= instanceEffects.size() || place >= attachedEffects.size()) return;
    const AttachedEffect& entry = attachedEffects[place];
    if (!entry.effectObject) return;
    Ref<Object> copy = entry.dyanmic ? nullptr : instanceEffects[place].get();
    if (!copy) copy = PlaceCopy(entry);
    if (!entry.dyanmic) instanceEffects[place] = copy;
    if (entry.world) PlaceAt(*copy, entry);
    copy->show();
    if (auto* life = copy->component<ParticleTerminator>()) life->Play();
    if (auto* particles = copy->component<ParticleSystem>()) particles->play();
    if (auto* fade = copy->component<EffectPlayStop>()) fade->Play();
    if (!PC || !copy) return;
    if (const Object* target = PC->attackTarget.get())
        if (const auto* other = target->component<EffectController>())
            copy->send("SetTarget", other->centerObject.get());
    if (!entry.dyanmic && !PC->StateName().empty()) ActiveEffectHash.set(index, PC->StateName());
}

void EffectController::EffectOff(int index) {
    if (!ActiveEffectHash.contains(index)) return;
    ActiveEffectHash.remove(index);
    const Ref<Object> copy = instanceEffects[static_cast<size_t>(index)];
    if (!copy) return;
    bool endsByItself = false;
    auto end = [&](auto* part, auto how) {
        if (!part) return;
        endsByItself = true;
        how(*part);
    };
    end(copy->component<ParticleTerminator>(), [](auto& life) { life.isAutoDestruct = false, life.PlzDestroy(); });
    end(copy->component<ParticleSystem>(), [](auto& particles) { particles.stop(); });
    end(copy->component<TrailRenderer>(), [](auto& trail) { trail.object().hide(); });
    end(copy->component<EffectPlayStop>(), [](auto& fade) { fade.Stop(); });
    end(copy->component<LineEffect>(), [](auto& line) { line.Stop(); });
    if (!endsByItself) copy->hide();
}

// Ends effects that began in an earlier state, whose animation was interrupted before it could end them.
void EffectController::EndEffectsOfOldStates() {
    if (!PC || ActiveEffectHash.empty()) return;
    std::vector<int> old;
    for (auto& [index, state] : ActiveEffectHash)
        if (state != PC->StateName()) old.push_back(index);
    for (int index : old) EffectOff(index);
}

void EffectController::PlayEffect(Object* effect) {
    if (!effect) return;
    const Transform& source = effect->transform();
    clone(*effect, transform().position() + DrawnAside::wayOf(object()) + source.localPosition(),
          transform().rotation() * source.localRotation());
}

// Copies the effects of the hero's own model to this costume, each to the bone of the same name.
void EffectController::ApplyCostumeEffectData(const UnitEffects& model) {
    const auto* source = dynamic_cast<const EffectController*>(&model);
    if (!source) return;
    const EffectController& base = *source;
    if (attachedEffects.size() != base.attachedEffects.size()) {
        log::error("[ApplyCostumeEffectData] name : {0} and name : {1} are different!.", object().name(),
                   base.object().name());
        attachedEffects.assign(base.attachedEffects.size(), {});
    }
    for (size_t i = 0; i < attachedEffects.size(); i++) {
        if (attachedEffects[i].bNoChangeCosutme) continue;
        attachedEffects[i] = base.attachedEffects[i];
        const Object* parent = attachedEffects[i].parentObject.get();
        if (Object* own = parent ? UtilFunctions::FindChild(&object(), parent->name()) : nullptr)
            attachedEffects[i].parentObject = own;
    }
}

// ---- Camera and time ----

void EffectController::CameraShake(float strength) {
    if (Camera* camera = Camera::main()) camera->object().send("SetShake", strength);
}
void EffectController::OnShake(const std::string& text) {
    auto* camera = CameraController::Main();
    if (const auto pair = readPair(text); pair && camera) camera->SetShakeIntensity(pair->x, pair->y);
}
void EffectController::OnSlomo(const std::string& text) {
    if (const auto pair = readPair(text); pair && Battle::Current()) Battle::Current()->SetSlomo(pair->x, pair->y);
}
void EffectController::OnLastHit() {
    Battle* battle = Battle::Current();
    if (!battle) return;
    // OnLastHit is sent for the last hit of a zone, and also for each death that HitAndVanish shows.
    const bool isLast = battle->lastHitPlayer.get() == &object();
    if (!isLast && object().component<Leaderless>()) return; // the monster ran away, so nobody has struck it
    battle->SetSlomo(0.2f, 1);
    auto* camera = CameraController::Main();
    if (auto* unit = unitOf(&object()); camera && unit && isLast && Battle::IsDecided()) camera->FilmLastBlow(*unit);
}

// ---- Blows and death ----

static Vector3 withoutNaN(Vector3 place) {
    for (float* part : {&place.x, &place.y, &place.z})
        if (std::isnan(*part)) *part = 0;
    return place;
}

void EffectController::ShowArc(EffectController& victim, const Ref<Object>& effect) {
    constexpr float near = 1.3f; // metres; closer units need no arc
    if (!effect || Graphics::mode() == Graphics::Mode::None) return;
    if (distance(transform().position(), victim.transform().position()) <= near) return;
    for (const SkillArc& arc : componentsOf<SkillArc>())
        if (arc.Joins(*this, victim)) return;
    if (auto* arc = clone(*effect).component<SkillArc>()) arc->Join(*this, victim);
}

void EffectController::OnSkillReturns(PlayerController* from) {
    if (auto* sender = from ? from->object().component<EffectController>() : nullptr)
        sender->ShowArc(*this, returnEffect);
}

void EffectController::OnHit(HitInfo hit) {
    // If hits follow quickly, each flash is weaker, or the unit would stay white. Flashes of large units are limited
    // even more, since they light up much of the screen.
    const float sinceLast = gameTime() + flashLength - hitTime;
    const float size = characterCapsule ? clamp01(2 * characterCapsule->radius - 1) : 0;
    if (size > 0) Flashes::begin();
    const float share = mix(1, std::min(1.0f, 2 * Flashes::share()), size);
    flashStrength = std::max(Flash(), 0.5f * std::clamp(sinceLast, 0.3f, 1.0f) * share);
    hitTime = gameTime() + flashLength;
    if (auto* caster = hit.bSkill && hit.Attacker ? hit.Attacker->object().component<EffectController>() : nullptr)
        caster->ShowArc(*this, caster->arcEffect);
    const Object* attacker = hit.bUseHitEffect && hit.Attacker ? &hit.Attacker->object() : nullptr;
    auto* other = attacker ? attacker->component<EffectController>() : nullptr;
    if (!other) return;
    other->PlayBlow(transform().position(), hit.bCritical);
    if (auto* posture = object().below<Posture>()) posture->TakeBlow(attacker->transform().position());
    if (!hit.ImpactEffect || Graphics::mode() == Graphics::Mode::None) return;
    const Object* spine = UtilFunctions::FindChild(&object(), "Bip001 Spine1", false);
    const Vector3 place = withoutNaN(spine ? spine->transform().position() : transform().position() + CenterOffset) +
                          DrawnAside::wayOf(object());
    const Vector3 from =
        attacker->transform().position() + other->CenterOffset + hit.ImpactEffect->transform().localPosition();
    clone(*hit.ImpactEffect, place, Quaternion::looking(from - place));
}

void EffectController::OnPreDead() {
    deathTime = gameTime();
    if (deathEffect) {
        Object& effect = clone(*deathEffect, transform().position() + DrawnAside::wayOf(object()),
                               deathEffect->transform().localRotation());
        effect.send("SetTarget", &object());
        effect.send("SetSize", PC ? PC->skinHeight * 0.5f : 0.0f);
    }
    StartDeathLook();
}

// ---- A part of the model that belongs to a skill ----

void EffectController::ShowSkillPart(const Skill& skill) {
    if (auto* part = object().below<Hero_HideParts>()) part->ShowPartOf(skill, object());
}
void EffectController::HideSkillPart() {
    if (auto* part = object().below<Hero_HideParts>()) part->CancelSkill();
}

RECORD(AttachedEffect) { FIELDS(effectObject, parentObject, enable, world, dyanmic, bNoChangeCosutme); }
RECORD(EffectController::StatusMaterial) { FIELDS(BaseMaterial, ProgressMaterial); }

REGISTER(EffectController, UnitEffects) {
    FIELDS(deathEffect, DeathShader, stateEffect, skillSounds, talkSounds, moveSounds, attackSounds, hitSounds,
           winSound, deathSound, blessingSounds, curseSounds, swingSounds, blowSounds, criticalSounds, castEffect,
           arcEffect, returnEffect, HealthWarningPrefab, centerObject, attachedEffects, hitEffects, StatusMaterials);
    OPERATIONS(EffectOn, EffectOff, PlayEffect, PlaySound, CameraShake, OnShake, OnSlomo, OnSkillFocus, OnFace, OnHit,
               OnSkillReturns, OnPreDead, OnSwing, OnTalk, OnMove, OnStunStart, OnStunEnd, OnGroggy, OnGroggyEnd,
               OnAggroDamageEnd, OnSkillAggro, OnAggroEnd, OnDefenseMode, OnDefenseEnd, OnPowerupMode, OnPowerupEnd,
               UpdateEnvironment, OnHealthWarningStart, OnHealthWarningEnd);
    to.operation("UpdateStatus", &EffectController::UpdateStatusMaterial);
}

} // namespace game
