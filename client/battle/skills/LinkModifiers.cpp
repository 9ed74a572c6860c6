#include "client/battle/skills/LinkModifiers.h"

#include <algorithm>

#include "client/battle/Units.h"
#include "client/battle/blows/DamageReflection.h"
#include "client/battle/skills/Skill_LinkTeam.h"

namespace game {

using LinkType = Skill_LinkTeam::DamageLinkType;
using Units = std::vector<Ref<PlayerController>>;

Mod_Link::Mod_Link(Skill_LinkTeam& skill, PlayerController& target) : Skill(skill), Target(target) {}

bool Mod_Link::Passes(const HitInfo& hit) const {
    return hit.ExtraParam == mark || hit.ExtraParam == targetMark || !Skill || Skill->LinkedInfos().empty();
}

static Units linkedUnits(const Skill_LinkTeam& skill) {
    Units units;
    for (auto& info : skill.LinkedInfos()) units.push_back(info.PC);
    return units;
}

// The hit can end the link, which deletes the modifier. So each OnHit() copies what it needs before it calls relay().
static void relay(int mark, const HitInfo& hit, const Ref<PlayerController>& to, const Ref<PlayerController>& attacker,
                  const Ref<PlayerController>& victim, int damage, int fixedDamage) {
    if (!to) return;
    HitInfo own(attacker, victim, damage);
    own.FixedDamage = fixedDamage;
    own.exInfo = hit.exInfo;
    // A unit reflects only direct hits, not its part of a shared hit. So players can safely strike the other linked
    // units, as the tutorial advises.
    if (reflectsDamage(*to)) own.exInfo |= HitInfo::InvaildReflection;
    own.ExtraParam = mark;
    own.bUseHitEffect = false;
    own.bNoFreeze = own.IgnoreDefPoint = true;
    own.IgnoreDefPointAmount = 1;
    to->object().send("OnHit", own);
}

// Divides the damage among the units that take it, at least 1 for each. Returns false if there are none.
static bool divide(HitInfo& hit, size_t linked, LinkType type) {
    const int count = static_cast<int>(linked) - (type == LinkType::ExceptOwner ? 1 : 0);
    if (count < 1) return false;
    hit.Damage = std::max(1, hit.Damage / count);
    if (hit.FixedDamage >= 1) hit.FixedDamage = std::max(1, hit.FixedDamage / count);
    else hit.FixedDamage = 0;
    return true;
}

HitInfo Mod_Link::OnHit(PlayerController& unit, HitInfo hit) {
    const LinkType type = Skill ? Skill->LinkType : LinkType::DivisionOwner;
    if (Passes(hit) || type == LinkType::DivisionOwner) return hit;
    const Ref<PlayerController> owner = Target, carrier = unit;
    if (type == LinkType::OnlyOwner) {
        if (carrier == owner) return hit;
        if (owner && hit.Damage > 0) Skill->ShowShared(unit, *owner);
        relay(mark, hit, owner, hit.Attacker, owner, hit.Damage, hit.FixedDamage);
        hit.Damage = hit.FixedDamage = 0;
        return hit;
    }
    const Units units = linkedUnits(*Skill);
    if (!divide(hit, units.size(), type)) return hit;
    const bool sparesOwner = type == LinkType::ExceptOwner;
    for (auto& other : units)
        if (other != carrier && !(sparesOwner && other == owner))
            relay(mark, hit, other, hit.Attacker, other, hit.Damage, hit.FixedDamage);
    if (sparesOwner && carrier == owner) hit.Damage = hit.FixedDamage = 0;
    return hit;
}

// The first unit keeps the share `kept` of the damage. The others get the rest in equal parts, as hits by the first
// unit.
static HitInfo passOn(int mark, const Units& units, float kept, HitInfo hit) {
    const int count = static_cast<int>(units.size()) - 1;
    if (count < 1) return hit;
    auto partOf = [&](int whole, int rest) { return rest < 0 ? 0 : std::max(1, rest / count); };
    const int damage = share(hit.Damage, kept), fixedDamage = hit.FixedDamage >= 1 ? share(hit.FixedDamage, kept) : 0;
    const int part = partOf(hit.Damage, hit.Damage - damage);
    const int fixedPart = hit.FixedDamage >= 1 ? partOf(hit.FixedDamage, hit.FixedDamage - fixedDamage) : 0;
    for (size_t i = 1; i < units.size(); i++) relay(mark, hit, units[i], units[0], units[i], part, fixedPart);
    hit.Damage = damage;
    hit.FixedDamage = fixedDamage;
    return hit;
}

HitInfo Mod_LinkTarget::OnHit(PlayerController& unit, HitInfo hit) {
    const LinkType type = Skill ? Skill->LinkType : LinkType::OnlyOwner;
    if (Passes(hit) || type == LinkType::OnlyOwner) return hit;
    const Ref<PlayerController> owner = Target, carrier = unit;
    const Units units = linkedUnits(*Skill);
    if (type == LinkType::DivisionOwner)
        return carrier == units.front() ? passOn(targetMark, units, Skill->Amount, hit) : hit;
    if (!divide(hit, units.size(), type)) return hit;
    const bool sparesOwner = type == LinkType::ExceptOwner;
    for (auto& other : units) { // including the unit that was hit
        if (sparesOwner && other == owner) continue;
        if (other == units.front()) relay(targetMark, hit, other, hit.Attacker, other, hit.Damage, hit.FixedDamage);
        else relay(targetMark, hit, other, units.front(), hit.Attacker, hit.Damage, hit.FixedDamage);
    }
    if (sparesOwner && carrier == owner) hit.Damage = hit.FixedDamage = 0;
    return hit;
}

} // namespace game
