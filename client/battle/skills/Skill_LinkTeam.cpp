#include "client/battle/skills/Skill_LinkTeam.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/skills/LinkModifiers.h"
#include "client/battle/units/LeftAlone.h"
#include "client/presentation/LineEffect.h"

namespace game {

// Whether the unit is left out of a link that passes all damage to one unit. A unit that heroes should strike first has
// to take their hits itself, and a link must not wake sleeping units.
static bool isLeftOut(const PlayerController* unit) {
    if (unit->object().component<LeftAlone>()) return true;
    return std::ranges::any_of(UnitSign::Of(*unit),
                               [](auto& sign) { return sign.meaning == UnitSign::Meaning::First; });
}

void Skill_LinkTeam::OnSkillAttack(int impact) {
    Skill::OnSkillAttack(impact);
    if (!inSkillAction) return;
    ClearEffects();
    auto units = FindTargets();
    if (LinkType == DamageLinkType::OnlyOwner && units.size() > 1)
        units.erase(std::remove_if(units.begin() + 1, units.end(), isLeftOut), units.end());
    if (!units.empty()) Link(units, make<Mod_Link>(*this, *units.front()), false);
}

static Object& drawLine(const Object& source, Object& from, PlayerController& to) {
    Object& line = clone(source, from.transform().position(), from.transform().rotation());
    if (auto* effect = line.component<LineEffect>()) {
        effect->SetParent(&from);
        effect->SetTarget(&centreObjectOf(to));
    }
    return line;
}

void Skill_LinkTeam::Link(const std::vector<PlayerController*>& units, const Shared<Mod_Link>& link,
                          bool drawsToFirst) {
    const auto linked = Held(units);
    target = linked.front();
    linkTarget = target;
    reachWithoutHit(*this, *units.front());
    AddStatusEffects(*units.front());
    AddSkillEffects(*units.front());
    if (!linkTarget) return;
    mod = link;
    for (auto& unit : linked) {
        if (!unit || unit->IsDead()) continue;
        TargetInfo info{unit, nullptr, LinkDuration};
        if (LinkEffect && (drawsToFirst || unit != target))
            info.Effect = drawLine(*LinkEffect, centreObjectOf(*linkTarget), *unit);
        unit->AddModifier(mod);
        linkInfos.push_back(info);
    }
}

void Skill_LinkTeam::ShowShared(PlayerController& struck, PlayerController& to) const {
    for (auto& info : linkInfos)
        if (auto* line = info.PC == &struck && info.Effect ? info.Effect->component<LineEffect>() : nullptr)
            line->Pulse();
    if (to.hud) to.hud->OnTiedBlow(to);
}

const PlayerController* Skill_LinkTeam::TakesAll() const {
    return LinkType == DamageLinkType::OnlyOwner && linkInfos.size() > 1 ? linkTarget.get() : nullptr;
}

void Skill_LinkTeam::End(TargetInfo& info) {
    if (info.Effect) info.Effect->send("SetDuration", 0.0f);
    if (info.PC) info.PC->RemoveModifier(mod);
    info.Duration = 0;
}

void Skill_LinkTeam::ClearEffects() {
    for (auto& info : linkInfos) End(info);
    linkInfos.clear();
    linkTarget = nullptr;
    mod = nullptr;
}

void Skill_LinkTeam::onFrame() {
    Skill::onFrame();
    const Battle* director = battle();
    if (linkInfos.empty() || !director) return;
    if (!linkTarget || linkTarget->IsDead()) return ClearEffects();
    const float passed = director->IsPlaying() ? frameTime() : 0;
    for (auto& info : linkInfos) {
        if (info.Effect) info.Effect->show(!linkTarget->IsInvisible() && (!info.PC || !info.PC->IsInvisible()));
        info.Duration -= passed;
        if (info.Duration <= 0 || !info.PC || info.PC->IsDead()) End(info);
    }
    std::erase_if(linkInfos, [](auto& info) { return info.Duration <= 0; });
    if (LinkType == DamageLinkType::ExceptOwner && linkInfos.size() == 1) { // nobody else is left to take the hits
        End(linkInfos.front());
        linkInfos.clear();
    }
}

REGISTER(Skill_LinkTeam, Skill) {
    FIELDS(LinkType, LinkDuration, LinkEffect);
    OPERATIONS(OnDead);
}

} // namespace game
