#pragma once

#include <vector>

#include "client/battle/Skill.h"

namespace game {

class Mod_Link;

// Links allies, so that they share the damage of hits.
class Skill_LinkTeam : public Skill {
public:
    // Who takes the damage of a hit on a linked unit. The "owner" is the first linked unit. With DivisionOwner, he
    // keeps the share `Amount` of his damage and passes on the rest.
    MEMBER_ENUM(DamageLinkType, Uniform, OnlyOwner, ExceptOwner, DivisionOwner);
    struct TargetInfo {
        Ref<PlayerController> PC;
        Ref<Object> Effect; // the line to this unit
        float Duration = 0; // seconds left
    };

    DamageLinkType LinkType{};
    float LinkDuration = 10;
    Ref<Object> LinkEffect; // template of the line between two linked units

    TargetType Target() const override { return TargetType::Team; }
    void OnSkillAttack(int impact) override;
    void onFrame() override;
    void onDestroyed() override { ClearEffects(); }
    void ClearEffects();
    void OnDead() { ClearEffects(); }
    void ShowShared(PlayerController& struck, PlayerController& to) const; // shows that `to` takes the damage
    const PlayerController* TakesAll() const; // the unit that takes the damage of hits on all linked units, or null
    const std::vector<TargetInfo>& LinkedInfos() const { return linkInfos; } // in the order of linking

protected:
    void Link(const std::vector<PlayerController*>& units, const Shared<Mod_Link>& link, bool drawsToFirst);

private:
    void End(TargetInfo& info);

    std::vector<TargetInfo> linkInfos;
    Ref<PlayerController> linkTarget; // the first unit, where the lines begin
    Shared<Mod_Link> mod;
};

} // namespace game
