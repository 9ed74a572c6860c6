// Casts every skill of the game's heroes and monsters, and compares the effects with the row of the skill.
#include "client/data/Heroes.h"
#include "client/data/Skills.h"
#include "tests/client/battle/SkillCasts.h"

namespace game {
namespace {

// Casts one skill in a battle of its own. All enemies have a buff and all friends a debuff, so that skills that remove,
// steal or share these have an effect.
class HeroCast : public SkillCasts {
public:
    HeroCast(const CHeroData& hero, int slot, EffectType targetStatus = EffectType::None) {
        for (auto type :
             {EffectType::Blood, EffectType::RecoveryCost, EffectType::InterruptCost, EffectType::AddDurationBuff,
              EffectType::AddDurationDebuff, EffectType::RemoveBuff, EffectType::RemoveDebuff, EffectType::Aggro})
            ground.screen->EffectInfos[type].Body = World::makeTemplate(enumText(type));
        ground.addTemplate(hero.MODEL());
        place("caster", names::Player, {0, 0, 0}, **ground.entry.LoadedMobPrefabs.find(hero.MODEL()), hero.vnum);
        unit("caster").object().add<Witness>();
        placeOthers();
        for (auto* skill : unit("caster").object().all<Skill>())
            if (skill->Slot == slot) cast = skill;
        if (!cast) return;
        CHeroSkillLevelData row;
        GameDataTable::Instance().GetSkillLevelData(row, hero.vnum, slot, 1);
        ground.device.complaints();
        cast->ApplySkillData(row, {{"Status1_Rate", "1"}, {"Status2_Rate", "1"}, {"Status3_Rate", "1"}});
        unread = ground.device.complaints();
        eachUnit(names::Monster, [](auto& enemy) { enemy.Status.ActiveStatus(blessing, 0.1f, 60, nullptr); });
        eachUnit(names::Player, [](auto& ally) { ally.Status.ActiveStatus(curse, 0.1f, 60, nullptr); });
        if (targetStatus != EffectType::None) unit("near").Status.ActiveStatus(targetStatus, 0.1f, 60, unit("caster"));
        SkillCasts::cast(*cast, cast->Target() == Skill::TargetType::Team ? "hurt" : "near", 7);
    }
    void TestBody() override {}

    std::string faults() {
        if (!cast) return "no such skill";
        std::string found = unread.empty() ? "" : " " + unread;
        int promises = 0;
        const auto expect = [&](bool isPromised, bool isKept, const std::string& what) {
            promises += isPromised;
            if (isPromised && !isKept) found += " " + what;
        };
        for (auto [type, seconds] : {std::pair{cast->Status1_Type, cast->Status1_Duration},
                                     std::pair{cast->Status2_Type, cast->Status2_Duration},
                                     std::pair{cast->Status3_Type, cast->Status3_Duration},
                                     std::pair{cast->AddStatusEffectType, cast->AddStatusEffectDuration}})
            expect(type != EffectType::None, shows(type, seconds), "no " + enumText(type));
        const float amount = cast->GetAmount(&unit("near"));
        expect(amount > 0, strongest() >= amount - 5, format("{0} instead of {1}", strongest(), amount));
        if (seen().find("+0") != std::string::npos) found += " an empty heal";
        expect(cast->AddStatus == Skill::AddStatusType::BuffSteal, unit("caster").Has(blessing), "no theft");
        expect(cast->AddStatus == Skill::AddStatusType::DeBuffShare, unit("near").Has(curse), "no gift");
        const std::string kind = cast->className();
        const bool isLinked = !unit("near").modifiers.empty() || !unit("hurt").modifiers.empty();
        expect(kind.starts_with("Skill_Link"), isLinked, "no link");
        int allies = 0;
        eachUnit(names::Player, [&](auto&) { allies++; });
        expect(kind.starts_with("Skill_Summon"), allies > 3, "nobody came");
        if (promises == 0) found += " its row brings nothing";
        return found.empty() ? found : found + ": " + seen();
    }

    int dealt() {
        int sum = 0;
        for (const char* enemy : {"near", "side", "far"})
            for (auto& hit : witness(enemy).hits) sum += hit.Damage;
        return sum;
    }

private:
    static constexpr EffectType blessing = EffectType::TakeHealUp, curse = EffectType::CriticalDown;

    bool shows(EffectType type, float seconds) {
        const auto sides = StatusEffectManager::IsBuff(type) ? std::array{"caster", "hurt", "friend"}
                                                             : std::array{"near", "side", "far"};
        return std::ranges::any_of(sides, [&](const char* name) {
            const Witness& one = witness(name);
            if (type == EffectType::Crush || type == EffectType::FlyDamage)
                return std::ranges::any_of(one.hits, [&](auto& hit) { return enumText(hit.Type) == enumText(type); });
            if (!StatusEffectManager::IsAllow(type))
                return !World::objectsNamed(format("{0}(Clone)", enumText(type))).empty();
            return std::ranges::find(one.seen, format("{0} {1}s", enumText(type), seconds)) != one.seen.end();
        });
    }
    float strongest() {
        // Some heals send no message, and show only in the health of "hurt", who begins with 500.
        float most = static_cast<float>(unit("hurt").HP() - 500);
        for (const char* enemy : {"near", "side", "far"})
            for (auto& hit : witness(enemy).hits) most = std::max(most, static_cast<float>(hit.Damage));
        for (const char* ally : {"caster", "hurt", "friend"})
            for (auto& what : witness(ally).seen)
                if (what.starts_with("+")) most = std::max(most, toFloat(what.substr(1)));
        return most;
    }

    Skill* cast = nullptr;
    std::string unread; // warnings about skill data that the skill has no field for
};

TEST(HeroSkills, DoWhatTheirRowsSay) {
    std::vector<std::pair<Row<CHeroData>, int>> casts;
    {
        Emulation device;
        const auto& tables = GameDataTable::Instance();
        for (auto& hero : tables.GetHeroInfos())
            if (hero->SkillEnable && hero->vnum % 100 == 0)
                for (int slot = 0; tables.GetSkillLevelMax(hero->vnum, slot) > 0; slot++)
                    casts.emplace_back(hero, slot);
    }
    EXPECT_GT(casts.size(), 50u);
    for (auto& [hero, slot] : casts) {
        const std::string faults = HeroCast(*hero, slot).faults();
        if (!faults.empty()) ADD_FAILURE() << hero->Name << " " << slot << faults;
    }
}

TEST(HeroSkills, AreStrongerTogether) {
    struct {
        int hero, slot;
        EffectType targetStatus;
    } cases[] = {{32500, 0, EffectType::Stun}, {28200, 1, EffectType::Addicted}};
    for (auto& [number, slot, targetStatus] : cases) {
        const Row<CHeroData> hero = [&] {
            Emulation device;
            return GameDataTable::Instance().GetHeroInfo(number);
        }();
        const int alone = HeroCast(*hero, slot).dealt();
        const int together = HeroCast(*hero, slot, targetStatus).dealt();
        EXPECT_GT(together, alone) << number;
    }
}

} // namespace
} // namespace game
