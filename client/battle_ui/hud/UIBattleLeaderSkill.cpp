#include "client/battle_ui/hud/UIBattleLeaderSkill.h"

#include "client/battle/Battle.h"
#include "engine/store/Content.h"
#include "engine/widgets/Set.h"

namespace game {

void UIBattleLeaderSkill::onStarted() {
    Show();
    auto paint = [](const Ref<Material>& material, const char* picture) {
        if (material) material->setMainTexture(loadAsset<Texture>(picture).get());
    };
    paint(leaderMaterialA, "SkillIcons/LeaderSkillIcon_Priest");
    paint(leaderMaterialB, "SkillIcons/LeaderSkillIcon_Knight");
}

void UIBattleLeaderSkill::OnToggle() {
    selectedA = !selectedA;
    bChanged = true;
}

void UIBattleLeaderSkill::onFrame() {
    if (!std::exchange(bChanged, false)) return;
    Show();
    if (Battle* battle = Battle::Current()) battle->SetActiveLeaderSkill(!selectedA);
}

void UIBattleLeaderSkill::Show() {
    setShown(leaderSkillA, selectedA);
    setShown(leaderSkillB, !selectedA);
}

REGISTER(UIBattleLeaderSkill, Component) {
    FIELDS(leaderSkillA, leaderSkillB, leaderMaterialA, leaderMaterialB);
    OPERATIONS(OnToggle, OnLeaderSkillClicked);
}

} // namespace game
