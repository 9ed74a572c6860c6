#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/battle/signs/UnitEffects.h"
#include "client/presentation/EffectCharacterState.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Random.h"
#include "engine/draw/Material.h"

namespace engine {
class CapsuleCollider;
class ObjectRenderer;
class SoundClip;
} // namespace engine

namespace game {

class EnvironmentScript;
class PlayerController;

// An effect that the clips of a unit switch on and off by its number.
struct AttachedEffect {
    Ref<Object> effectObject; // a template
    Ref<Object> parentObject; // a bone; null: the unit
    bool enable = false;      // shown from the start
    bool world = false;       // stays where it appeared
    bool dyanmic = false;     // a new copy each time, which ends by itself
    bool bNoChangeCosutme = false; // a costume keeps its own
};

// How a unit looks and sounds in a fight: its effects, icons, sounds, flashes and what is left of it. It is driven by the
// events of the unit's clips and by the messages that the unit gets, and never changes the fight. One source for each
// heading.
class EffectController final : public UnitEffects {
public:
    struct StatusMaterial {
        Ref<Material> BaseMaterial, ProgressMaterial; // at the end, and while it spreads by "_Progress"
    };

    // Filled by the unit's template.
    Ref<Object> deathEffect;
    Ref<Shader> DeathShader;
    Ref<Object> stateEffect; // has an EffectCharacterState
    std::vector<Ref<SoundClip>> skillSounds; // by slot
    std::vector<Ref<SoundClip>> talkSounds, moveSounds, attackSounds, hitSounds; // one of them is picked
    Ref<SoundClip> winSound, deathSound;
    std::vector<Ref<SoundClip>> blessingSounds, curseSounds; // when it gets a status
    std::vector<Ref<SoundClip>> swingSounds, blowSounds; // of the weapon: before a blow, and when it lands
    std::vector<Ref<SoundClip>> criticalSounds; // together with a critical blow
    Ref<Object> castEffect; // when it begins a skill
    Ref<Object> arcEffect; // when its skill hits from afar: a SkillArc
    Ref<Object> returnEffect; // the same, when somebody sends its own skill back
    Ref<Object> HealthWarningPrefab;
    Ref<Object> centerObject; // null: found by its name
    std::vector<AttachedEffect> attachedEffects;
    std::vector<Ref<Object>> hitEffects; // what the unit's blows leave on their victims
    std::vector<StatusMaterial> StatusMaterials; // stone, frost

    // ---- Effects and places (EffectController.cpp) ----

    Vector3 CenterPosition() const;
    Vector3 Height() const; // above the head
    Object* CenterObject() const override { return centerObject.get(); }
    Object* HitEffect(int nType) const override;
    void ShowMesh(bool show) override;
    void ApplyCostumeEffectData(const UnitEffects& base) override;

    void EffectOn(int index);
    void EffectOff(int index);
    void PlayEffect(Object* effect);
    void CameraShake(float strength);
    void OnShake(const std::string& text); // "strength,seconds"
    void OnSlomo(const std::string& text); // "time scale,seconds"
    void OnSkillFocus(const std::string&) {}
    void OnFace(int) {}

    void OnHit(HitInfo hit);
    void OnSkillReturns(PlayerController* from); // it pays for a skill because of him
    void OnPreDead();
    void OnDestroy() override;
    void OnLastHit() override;
    void ShowSkillPart(const Skill& skill) override;
    void HideSkillPart() override;

    // ---- Sounds and icons (EffectNotices.cpp) ----

    void PlaySound(SoundClip* clip);
    void PlayAttackSound(bool critical) override;
    void OnHitSound(HitInfo hit) override;
    void OnDamaged(int amount) override;
    void OnSkill(int slot) override;
    void OnSwing();
    void OnTalk();
    void OnMove();
    void OnWinSound() override;
    void OnStatusActive(StatusEffectManager::Status entry) override;

    void OnStunStart();
    void OnStunEnd();
    void OnGroggy(float seconds);
    void OnGroggyEnd();
    void OnAggroDamage(Object* enemy) override;
    void OnAggroDamageEnd();
    void OnSkillAggro(Object* enemy);
    void OnAggroEnd();
    void OnDefenseMode(float seconds);
    void OnDefenseEnd();
    void OnPowerupMode(float seconds);
    void OnPowerupEnd();

    // ---- Shading (UnitShading.cpp) ----

    void OnImpactTime(float seconds) override;
    void UpdateEnvironment();
    void SetEnvironment(EnvironmentScript* script);
    void SetStatusMaterial(int index);
    void UpdateStatusMaterial();
    void UpdateMaterial(Material* material);
    void ResetMaterial();
    void SaveMaterials();
    void OnHealthWarningStart();
    void OnHealthWarningEnd();
    void DestroyStatusMaterial() {}

    void onStarted() override;
    void onFrame() override;
    void onLateFrame() override;
    void onSceneLoaded(const std::string& scene) override;
    void onDestroyed() override;

private:
    Object* PlaceCopy(const AttachedEffect& entry);
    void PlaceAt(Object& copy, const AttachedEffect& entry);
    void EndEffectsOfOldStates();
    void ShowIcon(EffectCharacterState::TYPE type);
    void EndIcon(EffectCharacterState::TYPE type);
    void ShowWhile(EffectCharacterState::TYPE type, Name end, float seconds);
    void PlayBlow(Vector3 place, bool isCritical);
    void ShowArc(EffectController& victim, const Ref<Object>& effect);
    void PlayOneOf(const std::vector<Ref<SoundClip>>& clips);

    void StartShading();
    void CaptureMaterials();
    float Flash() const; // after a blow
    void Shade();
    void ShowVanished();
    void StartDeathLook();

    struct Renderers {
        std::vector<Ref<ObjectRenderer>> shown;
        std::vector<Ref<Material>> saved;
        std::vector<std::pair<Ref<Shader>, Color>> looks; // of those
        std::vector<Material*> own; // of the renderers as they look now
    };

    std::vector<Ref<Object>> instanceEffects; // one place for each attached effect
    OrderedMap<int, Name> ActiveEffectHash; // effects that are on, with the state in which they began
    Vector3 CenterOffset;
    float heightOfMarks = 0; // of the fighter above them
    Ref<CapsuleCollider> characterCapsule;
    Ref<PlayerController> PC;
    Ref<EffectCharacterState> characterStateEffect;
    static constexpr float flashLength = 0.3f; // seconds, after a blow
    double hitTime = -1, impactTime = 0, deathTime = 0; // when the flashes end; when it died
    float flashStrength = 0.5f;
    double lastMoveSoundTime = 0, lastBlowSoundTime = 0, nextHurtSound = 0;
    int swings = 0;
    Random random{id()};

    std::unique_ptr<Material> statusBase, statusProgress;
    int CurrentStatusIndex = -1;
    float StatusProgress = 0;
    Renderers skinnedMeshes, meshes;
    bool bUpdatedMaterial = false;
    bool isInPieces = false, isVanished = false;
    Color lastMultiply{0, 0, 0, 0}, lastAdditive{0, 0, 0, 0};
    Ref<EnvironmentScript> environment;
    Ref<Object> healthWarning;
};

} // namespace game
