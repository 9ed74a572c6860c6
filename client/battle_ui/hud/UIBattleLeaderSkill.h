#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/draw/Material.h"

namespace game {

// A switch between the two modes of the leader's skill: A attacks, B defends.
class UIBattleLeaderSkill final : public Component {
public:
    Ref<Object> leaderSkillA, leaderSkillB; // one of them is shown
    Ref<Material> leaderMaterialA, leaderMaterialB;
    bool selectedA = true;
    bool bChanged = false;

    void OnToggle();
    void OnLeaderSkillClicked(Object*) { OnToggle(); }

    void onStarted() override;
    void onFrame() override;

private:
    void Show();
};

} // namespace game
