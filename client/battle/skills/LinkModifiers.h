#pragma once

#include "client/battle/statuses/Modifier.h"

namespace game {

class Skill_LinkTeam;

// Makes linked units share the damage of hits. All of them carry the same modifier. It sends each unit its part as a
// new hit, which is marked so that no link shares it again.
class Mod_Link : public Modifier {
public:
    Mod_Link(Skill_LinkTeam& skill, PlayerController& target);

    Ref<Skill_LinkTeam> Skill;
    Ref<PlayerController> Target; // the first linked unit, called the owner in DamageLinkType

    HitInfo OnHit(PlayerController& unit, HitInfo hit) override;

protected:
    // Values of HitInfo::ExtraParam that mark damage passed on by a link: `mark` by Mod_Link, `targetMark` by
    // Mod_LinkTarget.
    static constexpr int mark = -1, targetMark = -2;
    bool Passes(const HitInfo& hit) const; // the link leaves this hit as it is
};

class Mod_LinkTarget : public Mod_Link {
public:
    using Mod_Link::Mod_Link;
    HitInfo OnHit(PlayerController& unit, HitInfo hit) override;
};

} // namespace game
