#pragma once

#include <vector>

#include "client/battle/Skill.h"

namespace game {

class Mod_Link;

// Ties allies together, so that they share the hits that they take.
class Skill_LinkTeam : public Skill {
public:
    // Who takes a hit on one of them: all; the first; all but the first; the first a share, and the others the rest.
    MEMBER_ENUM(DamageLinkType, Uniform, OnlyOwner, ExceptOwner, DivisionOwner);
    struct TargetInfo {
        Ref<PlayerController> PC;
        Ref<Object> Effect; // the line to it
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
    void ShowShared(PlayerController& struck, PlayerController& to) const; // who feels it
    const PlayerController* TakesAll() const; // feels each blow on the others; null if there is nobody
    const std::vector<TargetInfo>& LinkedInfos() const { return linkInfos; } // in the order in which they were linked

protected:
    void Link(const std::vector<PlayerController*>& units, const Shared<Mod_Link>& link, bool drawsToFirst);

private:
    void End(TargetInfo& info);

    std::vector<TargetInfo> linkInfos;
    Ref<PlayerController> linkTarget; // where the lines begin
    Shared<Mod_Link> mod;
};

} // namespace game
