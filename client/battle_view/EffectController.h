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

// An effect that the animations of a unit switch on and off by its index.
struct AttachedEffect {
    Ref<Object> effectObject; // a template
    Ref<Object> parentObject; // a bone; null: the unit
    bool enable = false;      // shown from the start
    bool world = false;       // stays where it appeared instead of following the unit
    bool dyanmic = false;     // each use shows a new copy, which ends by itself
    // Only for the effects of a costume. false: the effect of the hero's usual model replaces this effect.
    bool bNoChangeCosutme = false;
};

// Shows the effects, icons and flashes of a unit in a fight, and plays its sounds. The fight doesn't depend on this
// component.
class EffectController final : public UnitEffects {
public:
    struct StatusMaterial {
        // ProgressMaterial is worn while stone or frost spreads over the body, BaseMaterial after that.
        Ref<Material> BaseMaterial, ProgressMaterial;
    };

    Ref<Object> deathEffect;
    Ref<Shader> DeathShader;
    Ref<Object> stateEffect; // a template with an EffectCharacterState, which shows icons over the unit
    std::vector<Ref<SoundClip>> skillSounds; // one for each skill slot
    std::vector<Ref<SoundClip>> talkSounds, moveSounds, attackSounds, hitSounds; // one entry is played at random
    Ref<SoundClip> winSound, deathSound;
    std::vector<Ref<SoundClip>> blessingSounds, curseSounds; // when the unit gets a buff or a debuff
    std::vector<Ref<SoundClip>> swingSounds, blowSounds; // for swings of the unit's weapon, and for its hits
    std::vector<Ref<SoundClip>> criticalSounds; // added to the sound of a critical hit
    Ref<Object> castEffect; // shown when the unit begins a skill
    Ref<Object> arcEffect; // a SkillArc, shown when a skill of the unit hits from afar
    Ref<Object> returnEffect; // a SkillArc, shown when a status makes the unit pay health for a skill
    Ref<Object> HealthWarningPrefab;
    Ref<Object> centerObject; // a bone of the spine; if it is null, onStarted() finds the bone
    std::vector<AttachedEffect> attachedEffects;
    std::vector<Ref<Object>> hitEffects; // templates of effects that the unit's hits leave on their victims
    std::vector<StatusMaterial> StatusMaterials; // 0: stone, 1: frost

    // ---- Effects and places (EffectController.cpp) ----

    Vector3 CenterPosition() const;
    Vector3 Height() const; // the top of the head, in the world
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
    void OnSkillReturns(PlayerController* from); // draws `returnEffect` from the unit `from` to this unit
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
    float Flash() const; // strength of the flash after a hit; 0: none
    void Shade();
    void ShowVanished();
    void StartDeathLook();

    struct Renderers {
        std::vector<Ref<ObjectRenderer>> shown;
        std::vector<Ref<Material>> saved;
        std::vector<std::pair<Ref<Shader>, Color>> looks; // shader and colour of each saved material
        std::vector<Material*> own; // the present materials of the shown renderers
    };

    std::vector<Ref<Object>> instanceEffects; // one for each attached effect; null if it is copied anew each time
    OrderedMap<int, Name> ActiveEffectHash; // by index of the effect: the unit's StateName() when the effect began
    Vector3 CenterOffset;
    float heightAboveGround = 0;
    Ref<CapsuleCollider> characterCapsule;
    Ref<PlayerController> PC;
    Ref<EffectCharacterState> characterStateEffect;
    static constexpr float flashLength = 0.3f; // seconds that the flash after a hit lasts
    // Game times: end of the flash after a hit, end of the flash of OnImpactTime(), and death of the unit.
    double hitTime = -1, impactTime = 0, deathTime = 0;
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
