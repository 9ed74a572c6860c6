#pragma once

#include <vector>

#include "client/battle/Skill.h"

namespace game {

class Mod_Link;

// Ties allies together, so that they share the hits that they take.
class Skill_LinkTeam : public Skill {
public:
    // Who takes the damage of a hit on a linked unit. Uniform: all, in equal parts. OnlyOwner: the first unit.
    // ExceptOwner: all but the first. DivisionOwner, only in Skill_LinkTarget: the first unit keeps the share Amount of
    // hits on it, and the others get the rest.
    MEMBER_ENUM(DamageLinkType, Uniform, OnlyOwner, ExceptOwner, DivisionOwner);
    struct TargetInfo {
        Ref<PlayerController> PC;
        Ref<Object> Effect; // the line to this unit
        float Duration = 0; // seconds left
    };

    DamageLinkType LinkType{};
    float LinkDuration = 10;
    Ref<Object> LinkEffect; // a template with a LineEffect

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
