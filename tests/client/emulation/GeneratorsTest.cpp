#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <functional>

#include "client/data/Heroes.h"
#include "client/data/Items.h"
#include "client/data/Runes.h"
#include "client/data/Skills.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "engine/store/Json.h"
#include "tests/client/data/TestTables.h"
#include "tests/client/emulation/Emulation.h"

using namespace game;

namespace {

template <class T>
bool has(const std::vector<T>& list, T value) {
    return std::find(list.begin(), list.end(), value) != list.end();
}

template <class T>
T any(int first = 1) {
    return static_cast<T>(gameRandom().range(first, static_cast<int>(enumValues<T>().size())));
}

// Returns how a generated object breaks the rules of the tables, or an empty text.
std::string fault(const CharacterInformation& hero) {
    if (!GameDataTable::Instance().GetHeroInfo(hero.vnum)) return "no such kind";
    auto slots = GameDataTable::Instance().GetSkillSlotInfo(hero.vnum);
    if (!slots) slots = make<SSkillLevelInfo>(); // a monster has no skills to learn
    if (hero.star_rate < 1 || hero.star_rate > 6 || hero.level != 1) return "star rate or level";
    const int levels[] = {hero.skill_level_0, hero.skill_level_1, hero.skill_level_2, hero.passive_level,
                          hero.leader_level};
    const int maxima[] = {hero.skill_max_level_0, hero.skill_max_level_1, hero.skill_max_level_2,
                          hero.passive_max_level, hero.leader_max_level};
    const int allowed[] = {slots->active_max_0, slots->active_max_1, slots->active_max_2, slots->passive_max,
                           slots->leader_max};
    for (int i = 0; i < 5; i++)
        if (levels[i] > maxima[i] || maxima[i] > allowed[i] || (levels[i] == 0) != (maxima[i] == 0)) return "skill";
    return "";
}

// Whether two stats of an item or a rune are of the same kind.
bool hasTwins(auto& thing) {
    std::vector stats = {thing.main_stat};
    for (auto& option : thing.options())
        if (static_cast<int>(option.stat) != 0) stats.push_back(option.stat);
    std::ranges::sort(stats);
    return std::ranges::adjacent_find(stats) != stats.end();
}

std::string fault(NewItemInformation& item, int level) {
    auto& tables = GameDataTable::Instance();
    const auto star = static_cast<size_t>(item.star_rate - 1);
    if (item.level != level || item.main_level != level) return "level";
    if (!has(tables.GetAvailableItemStatInfo(item.itemType, false), item.main_stat)) return "main stat";
    if (item.main_value < static_cast<int>(tables.GetItemStatInfo(item.main_stat, false)->minValuesForStar[star]))
        return "main value";
    for (auto& option : item.options()) {
        if (option.stat == ITEM_STAT::NONE) continue;
        if (!has(tables.GetAvailableItemStatInfo(item.itemType, true), option.stat)) return "option";
        auto range = tables.GetItemStatInfo(option.stat, true);
        const int lowest = static_cast<int>(range->minValuesForStar[star]),
                  highest = static_cast<int>(range->maxValuesForStar[star]);
        const int draws = std::max(option.level, 1);
        if (option.value < lowest || option.value > highest * draws) return "option value";
    }
    return hasTwins(item) ? "twice the same stat" : "";
}

std::string fault(RuneInformation& rune, int level) {
    auto& tables = GameDataTable::Instance();
    const auto grade = static_cast<size_t>(rune.grade) - 1;
    if (rune.level != level) return "level";
    if (!has(tables.GetAvailableRuneStatInfo(rune.itemType, false), rune.main_stat)) return "main stat";
    auto main = tables.GetRuneStatInfo(rune.main_stat, false);
    if (rune.main_value != static_cast<int>(main->minValuesForGrade[grade]) +
                               (level - 1) * static_cast<int>(main->maxValuesForGrade[grade]))
        return "main value";
    for (auto& option : rune.options()) {
        if (option.stat == RUNE_STAT::NONE) continue;
        if (!has(tables.GetAvailableRuneStatInfo(rune.itemType, true), option.stat)) return "option";
        auto range = tables.GetRuneStatInfo(option.stat, true);
        if (option.value < static_cast<int>(range->minValuesForGrade[grade]) ||
            option.value > static_cast<int>(range->maxValuesForGrade[grade]))
            return "option value";
    }
    return hasTwins(rune) ? "twice the same stat" : "";
}

} // namespace

TEST(Generators, FollowTheTablesAndRepeatWithASeed) {
    Emulation device;
    auto draw = [&] { // returns many new heroes, items and runes as text, without their IDs
        std::string all;
        auto add = [&](auto& thing) {
            thing.id = 0;
            all += toJson(thing);
        };
        const auto kinds = GameDataTable::Instance().GetHeroInfos();
        gameRandom().seed(7);
        for (int i = 0; i < 10000 && !testing::Test::HasFailure(); i++) {
            auto hero = device.player.CreateCharacter((*gameRandom().pick(kinds))->vnum, gameRandom().range(1, 7), 1);
            EXPECT_EQ(fault(*hero), "") << toJson(*hero);
            add(*hero);
            const int itemLevel = gameRandom().range(1, 11), runeLevel = gameRandom().range(1, 4);
            auto item = device.player.CreateItemNew(any<ITEM_SET>(), any<ITEM_TYPE>(), any<ITEM_GRADE>(),
                                                    gameRandom().range(1, 7), itemLevel);
            EXPECT_EQ(fault(*item, itemLevel), "") << toJson(*item);
            add(*item);
            auto rune = device.player.CreateNewRune(any<RUNE_TYPE>(), any<RUNE_GRADE>(), runeLevel);
            EXPECT_EQ(fault(*rune, runeLevel), "") << toJson(*rune);
            add(*rune);
        }
        return all;
    };
    EXPECT_TRUE(draw() == draw());
}

// ---- Heroes ----

TEST(Generators, StarRateOpensSkills) {
    Emulation device;
    auto beginner = device.player.CreateCharacter(80100, 1, 5), master = device.player.CreateCharacter(87403, 6, 40);
    auto slots = GameDataTable::Instance().GetSkillSlotInfo(87403);
    EXPECT_EQ(master->id, beginner->id + 1);
    EXPECT_EQ(master->trans_level, 1);
    EXPECT_EQ(beginner->trans_level, 0);
    EXPECT_EQ(master->runeSlot1, -1);
    EXPECT_EQ(master->skill_level_0, slots->active_activation_0 <= 6 ? 1 : 0);
    EXPECT_EQ(device.player.CreateCharacter(95505, 6, 1)->trans_level, 3);
    EXPECT_TRUE(device.player.charInfo->empty());

    device.player.heroSoulStoneInfos = {{80100, 4}};
    for (int i = 0; i < 50; i++) {
        auto drawn = device.player.CreateHero(i % 2 ? 80100 : 0, 0);
        EXPECT_EQ(device.player.charInfo->at(drawn->id), drawn);
        EXPECT_TRUE(GameDataTable::Instance().GetHeroInfo(drawn->vnum)->Appearance) << drawn->vnum << " is a monster";
        EXPECT_TRUE(drawn->star_rate >= 1 && drawn->star_rate <= 5) << drawn->star_rate;
        if (drawn->vnum == 80100) EXPECT_EQ(std::pair(drawn->skill_level_0, drawn->leader_level), std::pair(1, 1));
        EXPECT_EQ(device.player.heroSoulStoneInfos->at(drawn->vnum), drawn->vnum == 80100 ? 4 : 1);
    }
}

TEST(Generators, MaterialsOfTheSameKindRaiseSkills) {
    Emulation device;
    auto make = [&](int vnum) {
        auto hero = device.player.CreateCharacter(vnum, 6, 1);
        device.player.charInfo->set(hero->id, hero);
        return hero;
    };
    auto learned = [](const CharacterInformation& hero) {
        return hero.skill_level_0 + hero.skill_level_1 + hero.skill_level_2 + hero.passive_level + hero.leader_level;
    };
    auto hero = make(80100);
    const int before = learned(*hero);
    const int most = hero->skill_max_level_0 + hero->skill_max_level_1 + hero->skill_max_level_2 +
                     hero->passive_max_level + hero->leader_max_level;
    std::vector<int64_t> twins, strangers;
    for (int i = 0; i < 30; i++) {
        twins.push_back(make(80101)->id);
        strangers.push_back(make(73200)->id);
    }
    device.player.SkillLevelUpProcess(hero->id, strangers);
    EXPECT_EQ(learned(*hero), before);
    device.player.SkillLevelUpProcess(hero->id, {twins[0], strangers[0], twins[1]});
    EXPECT_EQ(learned(*hero), before + 2);
    device.player.SkillLevelUpProcess(hero->id, twins);
    EXPECT_EQ(learned(*hero), most);
    EXPECT_THROW(device.player.SkillLevelUpProcess(hero->id, {-1}), MissingKeyError);
}

// ---- Items and runes with small tables ----

namespace {

struct EquipmentGenerators : testing::Test {
    TestTables texts{
        {"heroitembuild",
         "Grade,Level,Main,Option1,Option2\n"
         "NORMAL,1,MainRandom,,OptionRandom\nNORMAL,2,MainAdd,OptionAdd\nNORMAL,3,MainMoreAdd,OptionAddRan\n"
         "NORMAL,4,MainAdd,OptionRandom\nNORMAL,5,MainAdd,OptionRandom\nNORMAL,6,MainAdd,,MainAdd\n"
         "MAGIC,1,MainAdd\nRARE,1,MainRandom,OptionAdd\nHEROIC,1,MainRandom\nHEROIC,2,MainAdd,OptionAdd\n"},
        {"heroitemlevel", "Level,StarRate,Grade\n"},
        {"heroitemset", "SetType,UseType,SetForm\n"},
        {"heroitemstat",
         "StatType,OptionType,Expression,SWORD,RING,2StarMin,2StarMax\n"
         "AtkPoint,Main,INTEGER,true,,11.9,90.9\nHpPoint,Main,INTEGER,,true,20,30\n"
         "HpPercent,Option,PERCENT,true,true,5,5\nDefPercent,Option,PERCENT,,true,3,9\n"},
        {"herorunebuild",
         "Grade,Level,Main,Option1,Option2,Option3,Option4,Option5\n"
         "MAGIC,1,MainRandom,OptionRandom,OptionRandom,OptionRandom,OptionRandom,OptionRandom\n"
         "MAGIC,2,MainAdd\nMAGIC,3,MainAdd,OptionRandom\nRARE,1,MainAdd\nRARE,2,MainRandom\n"},
        {"herorunelevel", "Level,Grade\n"},
        {"herorunestat",
         "StatType,OptionType,Expression,Rune1,MAGICMin,MAGICMax,RAREMin,RAREMax\n"
         "AtkPoint,Main,INTEGER,true,10,20,5,6\nHpPercent,Option,PERCENT,true,2,4,1,1\n"
         "AtkPercent,Option,PERCENT,true,2,4,1,1\nDefPercent,Option,PERCENT,true,2,4,1,1\n"
         "CriRate,Option,PERCENT,true,2,4,1,1\nHpPoint,Option,INTEGER,true,2,4,1,1\n"}};
    EquipmentGenerators() {
        GameDataTable::Instance().Initialize_ItemDatas();
        GameDataTable::Instance().Initialize_RuneDatas();
    }

    using Maker = UserDataManagerStandalone;
    static std::string errorOf(const std::function<void()>& work) {
        try {
            work();
        } catch (const std::exception& error) {
            return error.what();
        }
        return "";
    }
};

} // namespace

TEST_F(EquipmentGenerators, LevelUpsOfItemsFollowTheirGrade) {
    auto sword = Maker::CreateItemNew(ITEM_SET::SetATK, ITEM_TYPE::SWORD, ITEM_GRADE::NORMAL, 2, 1);
    struct {
        int main, optionLevel, optionValue;
    } levels[] = {{11, 1, 5}, {101, 2, 5}, {121, 3, 10}, {211, 3, 10}, {301, 3, 10}}; // a sword has one option stat
    for (int level = 1; auto& now : levels) {
        EXPECT_EQ(sword->main_value, now.main) << level;
        EXPECT_EQ(sword->opt1_level, now.optionLevel) << level;
        EXPECT_EQ(sword->opt1_value, now.optionValue) << level;
        EXPECT_EQ(sword->opt2_stat, ITEM_STAT::NONE) << level;
        if (level++ < 5) Maker::AddItemLevel(*sword);
    }

    auto ring = Maker::CreateItemNew(ITEM_SET::SetATK, ITEM_TYPE::RING, ITEM_GRADE::NORMAL, 2, 5);
    EXPECT_NE(ring->opt1_stat, ring->opt2_stat); // options never repeat a stat
    EXPECT_EQ(ring->opt2_level, 0);
    EXPECT_EQ(ring->opt3_stat, ITEM_STAT::NONE);

    ring->level = 10;
    const std::string before = toJson(*ring);
    Maker::AddItemLevel(*ring);
    EXPECT_EQ(toJson(*ring), before);
}

TEST_F(EquipmentGenerators, ScrollItemsHaveTheChosenStat) {
    auto& player = UserDataManagerStandalone::AddTo(World::make("UserDataManager"));
    auto make = [&](ITEM_TYPE type, ITEM_STAT stat) {
        return player.CreateItemNewWithEquipmentSelectScroll(ITEM_SET::SetHP, type, ITEM_GRADE::NORMAL, 2, stat, 1);
    };
    EXPECT_EQ(errorOf([&] { make(ITEM_TYPE::RING, ITEM_STAT::AtkPoint); }), "invalid access");
    EXPECT_TRUE(player.newItemInfo->empty());

    auto ring = make(ITEM_TYPE::RING, ITEM_STAT::HpPoint);
    EXPECT_EQ(ring->main_value, 30);
    EXPECT_EQ(ring->opt1_value, ring->opt1_stat == ITEM_STAT::DefPercent ? 9 : 5);
    auto sword = make(ITEM_TYPE::SWORD, ITEM_STAT::DefPercent); // random swords never get this stat
    EXPECT_EQ(sword->main_value, 11);
    EXPECT_EQ(sword->opt1_stat, ITEM_STAT::DefPercent);
    EXPECT_EQ(sword->opt1_value, 9);
    EXPECT_EQ(player.newItemInfo->at(sword->id), sword);
    EXPECT_TRUE(sword->bNewItem);
    World::reset();
}

TEST_F(EquipmentGenerators, RunesStopAtLevelThree) {
    for (auto [asked, level, main] : {std::array{0, 1, 10}, {1, 1, 10}, {2, 2, 30}, {3, 3, 50}, {7, 3, 50}}) {
        auto drawn = Maker::CreateNewRune(RUNE_TYPE::Rune1, RUNE_GRADE::MAGIC, asked);
        auto fixed =
            Maker::CreateNewRuneWithFixedMainStat(RUNE_TYPE::Rune1, RUNE_GRADE::MAGIC, RUNE_STAT::AtkPoint, asked);
        for (auto& rune : {drawn, fixed}) {
            EXPECT_EQ(rune->level, level);
            EXPECT_EQ(rune->main_value, main);
            EXPECT_NE(rune->opt4_stat, RUNE_STAT::NONE); // the table row has five options, but a rune has room for four
            EXPECT_TRUE(rune->bNewItem);
        }
        EXPECT_EQ(fixed->id, drawn->id + 1);
    }
}

TEST_F(EquipmentGenerators, ErrorsNameTheFaultyTableRow) {
    auto item = [](ITEM_GRADE grade, int level = 1, int star = 2) {
        return [=] { Maker::CreateItemNew(ITEM_SET::SetATK, ITEM_TYPE::SWORD, grade, star, level); };
    };
    auto rune = [](RUNE_GRADE grade, int level = 1) {
        return [=] { Maker::CreateNewRuneWithFixedMainStat(RUNE_TYPE::Rune1, grade, RUNE_STAT::AtkPoint, level); };
    };
    EXPECT_EQ(errorOf(item(ITEM_GRADE::MAGIC)),
              "[CreateItemNew]Item create error Main value:MainAdd itemType:SWORD gradeMAGIC");
    EXPECT_EQ(errorOf(item(ITEM_GRADE::RARE)),
              "[CreateItemNew]Item create error Option value(1):OptionAdd itemType:SWORD gradeRARE");
    EXPECT_EQ(errorOf(item(ITEM_GRADE::NORMAL, 6)),
              "[AddItemLevel]Item level up error option value(1):MainAdd itemType:SWORD grade:NORMAL level:5");
    EXPECT_EQ(errorOf(item(ITEM_GRADE::HEROIC, 2)),
              "[AddItemLevel]Item level up error option value(1):OptionAdd itemType:SWORD grade:HEROIC level:1");
    EXPECT_NE(errorOf(item(ITEM_GRADE::NORMAL, 1, 7)), "");
    EXPECT_NE(errorOf(item(ITEM_GRADE::LEGEND)), "");
    EXPECT_EQ(errorOf([] { Maker::CreateNewRune(RUNE_TYPE::Rune1, RUNE_GRADE::RARE, 1); }),
              "[CreateNewRune]Rune create error Main value:MainAdd runeType:Rune1 grade:RARE");
    EXPECT_EQ(errorOf(rune(RUNE_GRADE::RARE, 2)),
              "[AddRuneLevel]Rune level up error main value:MainRandom runeType:Rune1 gradeRARE");
}
