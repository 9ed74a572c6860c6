// The darkness around the caster of a skill.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "client/battle/Skill.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/widgets/Set.h"

namespace game {

static constexpr float quarterTurn = std::numbers::pi_v<float> / 2;

// Collects the materials that get dark around the caster of a skill. The ground keeps a circle of light around him, and
// everything else in the background gets dark as a whole.
void UIBattleHUD::InitSkillInteraction() {
    RestoreBackground();
    skillInteractionBGMaterials.clear();
    skillInteractionOtherBGMaterials.clear();
    skillInteractionOtherBGMaterialColors.clear();
    auto collect = [&](ObjectRenderer& renderer) {
        for (Material* material : renderer.ownMaterials()) {
            if (material->has("_RADIUS")) {
                skillInteractionBGMaterials.emplace_back(material);
            } else {
                skillInteractionOtherBGMaterials.emplace_back(material);
                skillInteractionOtherBGMaterialColors.push_back(material->has("_Color") ? material->color() : Color());
            }
        }
    };
    const int background = layerNumber("Background");
    // Includes disabled renderers: a change of the graphics quality can enable the grass while the background is dark.
    for (ObjectRenderer& renderer : componentsOf<ObjectRenderer>())
        if (renderer.object().layer() == background) collect(renderer);
    auto others = skillInterractionDestOtherBG;
    others.push_back(skillInteractionDestBG);
    for (auto& other : others)
        if (auto* renderer = other && other->layer() != background ? other->component<ObjectRenderer>() : nullptr)
            collect(*renderer);
}

void UIBattleHUD::RestoreBackground() {
    for (auto& material : skillInteractionBGMaterials) {
        if (!material) continue;
        material->set("_RADIUS", 20);
        material->set("_CenterPosition", Vector4());
        material->set("_CenterAlpha", 1);
    }
    for (size_t i = 0; i < skillInteractionOtherBGMaterials.size(); i++)
        if (auto& material = skillInteractionOtherBGMaterials[i]; material && material->has("_Color"))
            material->setColor(skillInteractionOtherBGMaterialColors[i]);
}

void UIBattleHUD::Darken(Skill& around) {
    if (!bSkillBGMtlUpdate) InitSkillInteraction(); // collects the materials again, since the scenery may have changed
    bSkillBGMtlUpdate = true;
    bFocusOutTiming = false;
    fLastFactor = 0;
    focusSkill = around;
    SkillBGMtlStartRealTime = realTime();
    LastCurrentPosition = around.transform().position();
    LastCurrentPosition.y = 0;
}

void UIBattleHUD::SpawnSkillRange() { Darken(*CurrentSkillInteractionObject()); }

void UIBattleHUD::StartBlackout(Skill& skill) {
    if (!bSkillBGMtlUpdate) Darken(skill);
}

void UIBattleHUD::EndBlackout(Skill&) { Lighten(); }

void UIBattleHUD::Lighten() {
    RestoreBackground();
    bFocusOutTiming = true;
    SkillBGMtlStartRealTime = realTime();
}

void UIBattleHUD::EndSkillRange() {
    Lighten();
    setShown(SkillCancelButton, false);
    setShown(AimTime, false);
}

void UIBattleHUD::UpdateSkillRange() {
    if (!bSkillBGMtlUpdate) return;
    // The darkness ends with the skill's first hit. An interrupted skill has no hit, so the darkness ends here.
    if (!bFocusOutTiming && !IsAiming() && !(focusSkill && focusSkill->IsPlaying())) Lighten();
    const float passed = realTime() - SkillBGMtlStartRealTime;
    fLastFactor = bFocusOutTiming ? std::cos(std::min(1.0f, passed / 0.1f) * quarterTurn)
                                  : std::sin(std::min(1.0f, 2 * passed) * quarterTurn);
    if (bFocusOutTiming && passed >= 0.1f) bSkillBGMtlUpdate = bFocusOutTiming = false;
    const Vector4 centre{LastCurrentPosition.x, LastCurrentPosition.y, LastCurrentPosition.z, 0};
    for (auto& material : skillInteractionBGMaterials) {
        if (!material) continue;
        material->set("_RADIUS", 1);
        material->set("_CenterPosition", centre);
        material->set("_CenterAlpha", 2 - 1.5f * fLastFactor);
    }
    const float light = 1 - 0.7f * fLastFactor;
    for (size_t i = 0; i < skillInteractionOtherBGMaterials.size(); i++) {
        auto& material = skillInteractionOtherBGMaterials[i];
        const Color usual = skillInteractionOtherBGMaterialColors[i];
        if (material && material->has("_Color")) material->setColor(usual * Color{light, light, light, 1});
    }
}

} // namespace game
