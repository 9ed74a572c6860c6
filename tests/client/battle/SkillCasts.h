#pragma once

#include <gtest/gtest.h>

#include "client/battle/Skill.h"
#include "client/battle/signs/UnitEffects.h"
#include "tests/client/battle/BattleGround.h"

namespace game {

// Records what reaches its unit, rounded to tens: "100" for a hit, "+50" for a heal, "Stun 2s" for a status.
class Witness : public UnitEffects {
public:
    void OnHit(HitInfo hit);
    void OnHeal(HITReportInfo heal);
    void OnStatusActive(StatusEffectManager::Status entry) override;

    std::vector<std::string> seen;
    std::vector<HitInfo> hits;
};

// The units act only in cast(). Each has an attack of 100 and 1000 hit points; the ally "hurt" has lost half of them.
// "hurt" and "friend" stand behind the caster, the enemies "near", "side" and "far" in front of him.
class SkillCasts : public testing::Test {
protected:
    // Places all units, and returns the caster's skill. `skill` is a line of a template: "Skill_Attack Radius=2".
    template <class S = Skill>
    S& caster(const std::string& skill) {
        bearer(skill);
        return *unit("caster").object().component<S>();
    }
    // Places all units. The caster gets this component, which need not be a skill.
    void bearer(const std::string& component) {
        place("caster", names::Player, {0, 0, 0}, component);
        placeOthers();
    }
    void placeOthers() {
        place("hurt", names::Player, {-1.5f, 0, 0});
        place("friend", names::Player, {-3, 0, 0});
        place("near", names::Monster, {1.5f, 0, 0});
        place("side", names::Monster, {2.8f, 0, 1});
        place("far", names::Monster, {4.5f, 0, 0});
        ground.begin(true);
        World::frame(1.0 / 60);
        unit("hurt").characterInfo->HP = 500;
    }
    PlayerController& place(const std::string& name, Name side, Vector3 at, const std::string& skill = "");
    PlayerController& place(const std::string& name, Name side, Vector3 at, const Object& source, int number);
    PlayerController& unit(const std::string& name) { return *unitOf(World::objectsNamed(name).at(0)); }
    Witness& witness(const std::string& name) { return *unit(name).object().component<Witness>(); }

    void cast(Skill& skill, const std::string& at, float seconds);
    void pass(float seconds) { ground.run(*Battle::Current(), seconds); }
    std::string seen(); // what the units have received so far, for example "near 100 +50 Stun 2s, far 100"

    BattleGround ground;
    int placed = 0;
};

} // namespace game
