#pragma once

#include "client/battle/statuses/Modifier.h"

namespace game {

class Skill_LinkTeam;

// The units of a link share their hits. All of them carry the same modifier. It sends each its part as a hit with a
// mark, which no link shares again.
class Mod_Link : public Modifier {
public:
    Mod_Link(Skill_LinkTeam& skill, PlayerController& target);

    Ref<Skill_LinkTeam> Skill;
    Ref<PlayerController> Target; // the owner of the link

    HitInfo OnHit(PlayerController& unit, HitInfo hit) override;

protected:
    static constexpr int mark = -1, targetMark = -2; // no skill has such a number
    bool Passes(const HitInfo& hit) const; // unshared
};

// The link of a caster with his enemies.
class Mod_LinkTarget : public Mod_Link {
public:
    using Mod_Link::Mod_Link;
    HitInfo OnHit(PlayerController& unit, HitInfo hit) override;
};

} // namespace game
