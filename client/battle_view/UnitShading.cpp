// How the materials of a unit change: flashes, warnings, stone and frost, and fading after death.
#include <algorithm>
#include <cmath>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/units/Trouble.h"
#include "client/battle_view/EffectController.h"
#include "client/presentation/DeadEffectScript.h"
#include "client/presentation/EnvironmentScript.h"
#include "client/presentation/UtilScene.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinRenderer.h"
#include "engine/motion/CapsuleCollider.h"

namespace game {

// ---- Set-up ----

void EffectController::StartShading() {
    if (HealthWarningPrefab) {
        const float height = characterCapsule ? characterCapsule->height : 0;
        const Transform& source = HealthWarningPrefab->transform();
        Object& marker =
            clone(*HealthWarningPrefab, transform().position() + Vector3{0, height, 0} + source.localPosition(),
                  source.localRotation());
        marker.setParent(object());
        marker.hide();
        healthWarning = marker;
    }
    for (auto* renderer : object().allBelow<SkinRenderer>()) skinnedMeshes.shown.emplace_back(renderer);
    for (auto* renderer : object().allBelow<MeshRenderer>())
        if (!renderer->material() || renderer->material()->has("_AdditiveColor")) meshes.shown.emplace_back(renderer);
    UpdateEnvironment();
    SaveMaterials();
}

void EffectController::onSceneLoaded(const std::string&) { UpdateEnvironment(); }

void EffectController::UpdateEnvironment() {
    if (!environment) environment = EnvironmentScript::Find();
    if (environment) environment->SetEnvironmentToGameObject(&object());
    CaptureMaterials();
}

void EffectController::SetEnvironment(EnvironmentScript* script) { environment = script; }

void EffectController::SaveMaterials() {
    for (auto* list : {&skinnedMeshes, &meshes}) {
        list->saved.clear();
        list->looks.clear();
        for (auto& renderer : list->shown) {
            const Material* skin = list->saved.emplace_back(renderer ? renderer->ownMaterial() : nullptr).get();
            list->looks.push_back({skin ? skin->shader() : nullptr, skin ? skin->color() : Color()});
        }
    }
    CaptureMaterials();
}

void EffectController::CaptureMaterials() {
    for (auto* list : {&skinnedMeshes, &meshes}) {
        list->own.clear();
        for (auto& renderer : list->shown)
            if (Material* material = renderer ? renderer->ownMaterial() : nullptr) list->own.push_back(material);
    }
    lastMultiply = lastAdditive = {-1, 0, 0, 0}; // impossible colours, so that the next frame writes all materials
}

// ---- Flashes ----

void EffectController::OnImpactTime(float seconds) { impactTime = gameTime() + seconds; }

void EffectController::OnHealthWarningStart() {
    Object* root = UtilFunctions::GetUIRoot();
    if (auto* screen = root ? root->component<BattleDisplay>() : nullptr) screen->ShowWarningMessage(object());
    if (healthWarning) healthWarning->show();
}
void EffectController::OnHealthWarningEnd() {
    if (healthWarning) healthWarning->hide();
}

float EffectController::Flash() const { return clamp01((hitTime - gameTime()) / flashLength) * flashStrength; }

void EffectController::Shade() {
    ShowVanished();
    const double now = gameTime();
    const float blow = Flash(), impact = clamp01((impactTime - now) * 2) * 0.5f;
    const bool isHero = object().tag() == names::Player;
    // Only the stronger flash is shown, since the sum of both could be white.
    const float flash = std::max(blow, impact), others = isHero ? impact : flash;
    const Color additive{flash, others, others, flash};
    Color multiply;
    const bool isInDanger = PC && isHero && !PC->IsDead() && isInTrouble(*PC) && !Battle::IsDecided();
    if (isInDanger) {
        if (healthWarning && !healthWarning->isActive()) OnHealthWarningStart();
        if (PC->IsHealthWarn()) multiply = mix(Color(), Color{1, 0.2f, 0.2f, 1}, std::sin(8 * now) * 0.5f + 0.5f);
    } else if (healthWarning && healthWarning->isActive()) {
        OnHealthWarningEnd();
    }
    if (PC && PC->IsDead() && DeathShader)
        for (Material* material : skinnedMeshes.own)
            if (material->shader() == DeathShader.get()) material->setColor({1, 1, 1, 1 - clamp01(now - deathTime)});
    if (!environment) return;
    const bool isSame = multiply == lastMultiply && additive == lastAdditive;
    if (isSame && !environment->UseLightMapAdvancedMode) return;
    lastMultiply = multiply, lastAdditive = additive;
    for (auto* list : {&skinnedMeshes, &meshes})
        for (Material* material : list->own) {
            material->set("_MultiplyColor", multiply);
            material->set("_AdditiveColor", additive);
            material->setTextureOffset("_LightMapTex", environment->LightMapOffset);
            material->setTextureScale("_LightMapTex", environment->LightMapTiling);
        }
}

// Makes an invisible hero translucent: enemies don't see him, but the player does.
void EffectController::ShowVanished() {
    const bool hasVanished = PC && PC->IsInvisible() && object().tag() == names::Player;
    if (!DeathShader || (PC && PC->IsDead()) || std::exchange(isVanished, hasVanished) == hasVanished) return;
    for (auto* list : {&skinnedMeshes, &meshes})
        for (size_t i = 0; i < list->saved.size(); i++) {
            const auto& [shader, color] = list->looks[i];
            if (!list->saved[i] || !shader) continue;
            list->saved[i]->setShader(hasVanished ? *DeathShader : *shader);
            list->saved[i]->setColor(hasVanished ? color * Color(1, 1, 1, 0.75f) : color);
        }
}

// Enemies fall to pieces, heroes fade.
void EffectController::StartDeathLook() {
    if (auto* pieces = object().component<DeadEffectScript>(); pieces && object().tag() == names::Monster) {
        if (!std::exchange(isInPieces, true)) pieces->OnDead();
        return;
    }
    if (!DeathShader) return;
    for (Material* material : skinnedMeshes.own) material->setShader(*DeathShader);
}

// ---- Stone and frost ----

void EffectController::SetStatusMaterial(int index) {
    bUpdatedMaterial = false;
    CurrentStatusIndex = index;
    if (index < 0 || static_cast<size_t>(index) >= StatusMaterials.size()) return;
    const auto* skin = object().below<SkinRenderer>();
    const Material* worn = skin ? skin->material() : nullptr;
    const StatusMaterial& entry = StatusMaterials[static_cast<size_t>(index)];
    auto copyOf = [&](const Ref<Material>& source) {
        auto copy = source ? source->copy() : nullptr;
        if (copy && worn) copy->setMainTexture(worn->mainTexture());
        return copy;
    };
    if (entry.BaseMaterial) statusBase = copyOf(entry.BaseMaterial);
    if (!entry.ProgressMaterial) return;
    statusProgress = copyOf(entry.ProgressMaterial);
    for (const char* name : {"_SpecPower", "_SpecIntensity", "_RimIntensity", "_RimPower"})
        if (const Name property{std::string_view(name)}; worn && worn->has(property))
            statusProgress->set(property, worn->number(property));
}

void EffectController::UpdateMaterial(Material* material) {
    bUpdatedMaterial = true;
    for (auto* list : {&skinnedMeshes, &meshes})
        for (auto& renderer : list->shown)
            if (renderer) renderer->setMaterial(material);
    UpdateEnvironment();
    if (deathTime > 0) StartDeathLook();
}

void EffectController::ResetMaterial() {
    if (!std::exchange(bUpdatedMaterial, false)) return;
    for (auto* list : {&skinnedMeshes, &meshes})
        for (size_t i = 0; i < list->shown.size(); i++)
            if (list->shown[i]) list->shown[i]->setMaterial(list->saved[i].get());
    CaptureMaterials();
    if (deathTime > 0) StartDeathLook();
}

void EffectController::UpdateStatusMaterial() {
    if (PC && PC->IsStone()) {
        if (CurrentStatusIndex != 0) SetStatusMaterial(0);
    } else if (PC && PC->IsFrozen()) {
        if (CurrentStatusIndex != 1) SetStatusMaterial(1);
    } else {
        CurrentStatusIndex = -1;
    }
    const float before = StatusProgress;
    const bool isNew = !bUpdatedMaterial;
    StatusProgress = clamp01(StatusProgress + (CurrentStatusIndex >= 0 ? frameTime() : -frameTime()));
    if (StatusProgress == 1) {
        if ((before < 1 || isNew) && statusBase) UpdateMaterial(statusBase.get());
    } else if (StatusProgress == 0) {
        ResetMaterial();
    } else if (statusProgress) {
        statusProgress->set("_Progress", StatusProgress);
        if (before == 0 || before == 1 || isNew) UpdateMaterial(statusProgress.get());
        for (auto* list : {&skinnedMeshes, &meshes})
            for (Material* material : list->own) material->set("_Progress", StatusProgress);
    }
}

} // namespace game
