/*
 * Fights the same battle twice, with the heroes' looks hidden and then shown, and compares the two
 * courses. `allLooks` collects the looks from the game's tables, `fight` plays one battle with a
 * few of them and records it as a `Course`, and the first test goes through all looks in groups
 * and roles. The comparison works only if a battle with the same units always runs in the same
 * way, so nothing but the look may differ between the two. The last test checks the opposite side
 * of the rule: wearing a costume does change the stats.
 */
#include <gtest/gtest.h>

#include "client/battle/Skill.h"
#include "client/battle_view/EffectController.h"
#include "client/data/Costumes.h"
#include "client/data/Heroes.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/sound/SoundClip.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

// One look to try. A `costume` of 0 stands for an awakened hero's earlier look, which is chosen by
// `style` alone.
struct Look {
    int hero, costume;
    CostumeState style;
};
using Looks = std::vector<Look>;

// Returns all costumes of the heroes, and the earlier looks of awakened heroes.
Looks allLooks() {
    // The tables are read while this device exists. The looks hold only plain values, so they can
    // be used after it is gone.
    Emulation device;
    const auto& tables = GameDataTable::Instance();
    Looks looks;
    for (auto& hero : tables.GetHeroInfos()) {
        if (!hero->Appearance || !hero->SkillEnable) continue;
        for (auto& costume : tables.GetHeroCostumeDatas(hero->Prop, hero->Name))
            looks.push_back({hero->vnum, costume->id, CostumeState::COSTUME});
        // A hero who has awakened twice has two earlier looks, so he adds two entries besides his
        // costumes.
        if (hero->Awaken < 2) continue;
        looks.push_back({hero->vnum, 0, CostumeState::AWAKEN_0});
        looks.push_back({hero->vnum, 0, CostumeState::AWAKEN_1});
    }
    return looks;
}

enum class Role { Member, Opponent, CastByHand };

// Casts whatever is ready for all heroes of the player. It runs at each call of `play`, so a skill
// that is not ready yet gets its chance later.
void castByHand() {
    eachUnit(names::Player, [](PlayerController& hero) {
        for (auto* skill : hero.object().all<Skill>()) {
            // Asked again for each skill, because the skill cast just before may keep the hero
            // from casting another.
            if (!hero.IsReady() || !hero.CanUseSkill() || !skill->EnoughCost()) continue;
            skill->DoSkill(false);
            const auto targets = skill->FindTargets({.ignoreTargetCount = true});
            // Skills with an interaction wait for the player to choose. The first target found is
            // taken, which gives the same choice in both fights.
            if (skill->Interaction != Skill::InteractionType::None && !targets.empty())
                skill->SelectedSkillInteraction({&targets.front()->object()});
        }
    });
}

// Joins the names of all the unit's sounds in a fixed order, so that two units can be compared as
// one string and a difference is readable.
std::string soundsOf(const EffectController& unit) {
    std::string names;
    for (auto* clips : {&unit.skillSounds, &unit.talkSounds, &unit.moveSounds, &unit.attackSounds, &unit.hitSounds,
                        &unit.swingSounds, &unit.blowSounds, &unit.criticalSounds})
        for (auto& clip : *clips) names += clip->name() + " ";
    return names + unit.deathSound->name() + " " + unit.winSound->name();
}

// The course of a fight. It must be the same whether the looks are shown or hidden, since the heroes have the same
// stats.
struct Course {
    std::vector<int> results;
    std::vector<std::string> blows, sounds;
    std::string complaints;
};
// Plays one battle to its end. `areShown` must affect nothing but `show_style`, or the comparison
// of two courses would mean nothing.
Course fight(const Looks& looks, Role role, bool areShown) {
    const WORLD_TYPE world = role == Role::Opponent ? WORLD_TYPE::ARENA_OFFENSE : WORLD_TYPE::DUNGEON;
    BattleGround ground(1, world, 1, 5);
    // Automatic casting is switched off only for `CastByHand`, where `castByHand` does the work.
    // This must be set before the stage runs.
    PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(world), role != Role::CastByHand);
    int place = 0;
    for (auto& look : looks) {
        auto hero = BattleGround::recordOf(look.hero, 3, 12);
        // The costume is worn in both fights, so its stats count in both. Only the next line
        // decides whether it is seen.
        hero->cnum = look.costume;
        hero->show_style = areShown ? look.style : CostumeState::NONE;
        if (role == Role::Opponent) ground.oppose(hero);
        // Against opponents in costume, the player's side gets a plain hero 1100 for each look, so
        // both sides have equal numbers.
        ground.realHero(role == Role::Opponent ? BattleGround::recordOf(1100, 3, 12) : hero, place++);
    }
    Course course;
    bool hasBegun = false;
    ground.screen->play = [&] {
        if (role == Role::CastByHand) castByHand();
        // `std::exchange` returns the old value, so the sounds are noted only at the first call,
        // when all units are there. Without it they would be added again at each call.
        if (std::exchange(hasBegun, true)) return;
        for (auto& unit : componentsOf<EffectController>()) course.sounds.push_back(soundsOf(unit));
    };
    ground.runStage(300);
    course.results = ground.screen->results;
    course.blows = ground.screen->damage;
    course.complaints = ground.device.complaints();
    return course;
}

TEST(Costumes, ChangeNothingInAFight) {
    const Looks looks = allLooks();
    // If the tables gave no looks, the loop below would do nothing and the test would pass.
    ASSERT_GT(looks.size(), 16u);
    constexpr size_t partySize = 4;
    for (size_t first = 0; first < looks.size(); first += partySize)
        for (auto role : {Role::Member, Role::Opponent, Role::CastByHand}) {
            // The last party may be smaller: 18 looks make four parties of 4 and one of 2.
            // `std::min` keeps its end within the list.
            const Looks party(looks.begin() + static_cast<ptrdiff_t>(first),
                              looks.begin() + static_cast<ptrdiff_t>(std::min(first + partySize, looks.size())));
            std::string who = format("role {0}:", static_cast<int>(role));
            for (auto& look : party) who += format(" {0}/{1}/{2}", look.hero, look.costume, enumText(look.style));
            SCOPED_TRACE(who);
            const Course plain = fight(party, role, false), dressed = fight(party, role, true);
            EXPECT_EQ(dressed.complaints, "");
            // One result means that the battle came to an end within its time and ended once.
            EXPECT_EQ(dressed.results.size(), 1u);
            EXPECT_EQ(dressed.results, plain.results);
            // `EXPECT_EQ` would print both lists of blows when they differ, and these can be very
            // long.
            EXPECT_TRUE(dressed.blows == plain.blows);
            EXPECT_EQ(dressed.sounds, plain.sounds);
        }
}

TEST(Costumes, AddTheirStatsInAFight) {
    BattleGround ground;
    const PlayerController& plain = ground.realHero(1100, 3, 12, 0);
    // The same hero with the same values as the plain one, so the costume is the only source of a
    // difference.
    auto hero = BattleGround::recordOf(1100, 3, 12);
    hero->cnum = 1101;
    const PlayerController& dressed = ground.realHero(hero, 1);
    const auto costume = GameDataTable::Instance().GetHeroCostumeData(1101);
    EXPECT_EQ(dressed.characterInfo->ATK, plain.characterInfo->ATK + costume->ATK);
    EXPECT_EQ(dressed.characterInfo->HPMaximum, plain.characterInfo->HPMaximum + costume->HP);
}

} // namespace
} // namespace game
