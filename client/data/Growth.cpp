/*
 * Loads the tables that govern hero growth and answers questions about levels, experience, prices
 * and transcendence. The Initialize methods fill the shared `tables`, and the getters only read
 * them, so loading has to come first. Levels come in two forms: a level within a star rank, which
 * starts at 1, and a real level, which runs on through the ranks. The rank limits convert between
 * the two. Depending on the getter, a missing key gives an exception, a zero price, an empty list
 * or a blank record.
 */
#include "client/data/Growth.h"

#include <algorithm>
#include <array>

#include "client/data/Constants.h"
#include "client/data/Limits.h"
#include "client/data/Tables.h"
#include "engine/base/Text.h"

namespace game {

// ---- Star ranks ----

void GameDataTable::Initialize_StarLevel() {
    announceLoad(__func__);
    eachRecord<SStarLevel>(*needTable("star_level"), [&](auto rank) { tables->starLevel.add(rank->star, rank); });
}

// The getters below pass their own __func__, so the exception names the method that was asked, not
// this helper.
static const SStarLevel& rankOf(const Tables& tables, int star, const char* caller) {
    if (auto* rank = tables.starLevel.find(star)) return **rank;
    throw MissingKeyError(format("[{0}]Star is {1}", caller, star));
}

int GameDataTable::GetMinLevel(int star) const { return rankOf(*tables, star, __func__).minLevel; }
int GameDataTable::GetMaxLevel(int star) const { return rankOf(*tables, star, __func__).maxLevel; }
int GameDataTable::GetFusionCost(int star) const { return rankOf(*tables, star, __func__).fusion_price; }
int GameDataTable::GetPromoteCost(int star) const { return rankOf(*tables, star, __func__).promote_price; }

// The limits are inclusive. With rank 2 covering 16 to 35, real level 20 gives 2. A level outside
// all ranks gives 1, and if ranks overlapped, the last match would win.
int GameDataTable::GetStar(int level) const {
    int star = 1;
    for (auto& [key, rank] : tables->starLevel)
        if (rank->minLevel <= level && level <= rank->maxLevel) star = rank->star;
    return star;
}

// With rank 2 starting at 16, level 5 of that rank is real level 5 + 15 = 20.
int GameDataTable::ConvertLevelToRealLevel(int star, int level) const { return added(level, GetMinLevel(star) - 1); }
// The inverse: real level 20 gives star 2 and level 20 - 16 + 1 = 5. `realLevel` is passed by
// value, so a caller may use the same variable for it and for `level`.
void GameDataTable::ConvertRealLevelToStarLevel(int realLevel, int& star, int& level) const {
    star = GetStar(realLevel);
    level = realLevel - GetMinLevel(star) + 1;
}
// The result counts from the first level of `star`, even when transcendence raises the upper limit
// to that of a later rank. Rank 2 without transcendence gives 35 - 16 + 1 = 20.
int GameDataTable::GetStarMaxLevel(int star, int transcendence) const {
    return GetMaxLevel(added(star, transcendence)) - GetMinLevel(star) + 1;
}

// ---- Experience ----

void GameDataTable::Initialize_HeroExpTable() {
    announceLoad(__func__);
    auto csv = findTable("hero_exp_table");
    if (!csv) return;
    eachRow(*csv, [&](int row) {
        try {
            for (int star = 1; star <= Constants::MAX_STARS; star++) {
                std::string_view exp = csv->GetData(row, "star_rate_" + std::to_string(star));
                // An empty cell adds nothing, so ranks with fewer levels get shorter lists.
                if (exp.empty()) continue;
                // Converted before the list is touched, so a failure here leaves no empty list
                // behind. GetMaxExp needs at least one entry for its clamp.
                int need = toInt(exp);
                // The position in the list stands for the level, entry 0 being level 1, so the
                // rows must be in ascending order of level.
                tables->heroMaxExpPerLevel[star].push_back(need);
            }
        } catch (const Error& error) { // the rest of the row is skipped
            log::error("[Initialize_HeroExpTable] {0}", error.what());
        }
    });
}

void GameDataTable::Initialize_HeroFusionExpTable() {
    announceLoad(__func__);
    auto csv = findTable("hero_fusion_exp_table");
    if (!csv) return;
    static constexpr std::array columns = {"star_0", "star_1", "star_2", "star_3",
                                           "star_4", "star_5", "star_6", "super_chick"};
    eachRow(*csv, [&](int row) {
        int level = csv->GetDataInt(row, "level");
        // Each accepted row fills all eight columns, so looking in the first one is enough to
        // detect a repeated level.
        if (tables->heroFusionExp[0].contains(level)) {
            log::error("[Initialize_HeroFusionExpTable] Duplicate level {0}", level);
            return;
        }
        for (int i = 0; i < static_cast<int>(columns.size()); i++)
            tables->heroFusionExp[i].add(level, csv->GetDataInt(row, columns[static_cast<size_t>(i)]));
    });
}

// Out-of-range arguments are pulled to the nearest valid ones: a level past the end of the list
// uses the last entry. It throws only if the rank has no list.
int GameDataTable::GetMaxExp(int star, int level) const {
    auto* exps = tables->heroMaxExpPerLevel.find(std::clamp(star, 1, Constants::MAX_STARS));
    if (!exps) throw MissingKeyError(format("[GetMaxExp] error. star = {0}", star));
    return (*exps)[static_cast<size_t>(std::clamp(level, 1, static_cast<int>(exps->size())) - 1)];
}

// Spends `exp` level by level. If levels 1 and 2 need 100 and 150, 180 points at level 1 lead to
// level 2 with 80 remaining. At the rank's highest level the surplus is dropped and `remain_exp`
// is 0.
int GameDataTable::GetNextLevel(int star, int level, int exp, int& remain_exp) const {
    int highest = GetStarMaxLevel(star, 0);
    for (; level < highest; level++) {
        int need = GetMaxExp(star, level);
        if (exp < need) {
            remain_exp = exp;
            return level;
        }
        exp -= need;
    }
    remain_exp = 0;
    return level;
}

// `star` is the column index of the loader, so 7 selects "super_chick". Nothing is clamped here,
// unlike in GetMaxExp.
int GameDataTable::GetFusionExp(int star, int level) const {
    auto* expByLevel = tables->heroFusionExp.find(star);
    auto* exp = expByLevel ? expByLevel->find(level) : nullptr;
    if (!exp) throw MissingKeyError(format("[GetFusionExp] error. star = {0}, level = {1}", star, level));
    return *exp;
}

// ---- Selling ----

void GameDataTable::Initialize_HeroSellPrice() {
    announceLoad(__func__);
    eachRecord<HeroSellPrice>(*needTable("hero_sellprice"),
                              [&](auto price) { tables->heroSellPrice.add(price->star, price); });
}

int GameDataTable::GetSellPrice(int star, int awake) const {
    auto* price = tables->heroSellPrice.find(star);
    if (!price) return 0;
    switch (awake) {
        case 0: return (*price)->base_price;
        case 1: return (*price)->awake_1_price;
        case 2: return (*price)->awake_2_price;
        default: return 0;
    }
}

// ---- Transcendence ----

static int familyOf(int vnum) { return vnum / 10; }

void GameDataTable::Initialize_HeroTranscendenceDataTable() {
    announceLoad(__func__);
    eachRecord<CHeroTranscendenceData>(*needTable("HeroTranscendenceData"), [&](auto step) {
        std::string key = format("{0}_{1}", step->vnum, step->Transcendence);
        // The check comes before both insertions, so a repeated step can't enter the family list
        // and be counted twice.
        if (tables->HeroTranscendenceDatas.contains(key)) {
            log::warning(
                "[Initialize_HeroTranscendenceDataTable] Duplicate key (Initialize_HeroTranscendenceData Vnum:{0})",
                key);
            return;
        }
        tables->HeroTranscendenceDatas.add(key, step);
        tables->heroTranscendenceFamilies[familyOf(step->vnum)].push_back(step);
    });
}

Rows<CHeroTranscendenceData> GameDataTable::GetHeroTranscendenceAllDatas() const {
    return rowsOf(tables->HeroTranscendenceDatas);
}

// Numbers that differ only in their last digit share a family: 1011 and 1012 both give 101. An
// unknown family gives an empty list.
Rows<CHeroTranscendenceData> GameDataTable::GetHeroTranscendence(int vnum) const {
    return tables->heroTranscendenceFamilies.valueOr(familyOf(vnum), {});
}

Rows<CHeroTranscendenceData> GameDataTable::GetHeroTranscendenceDatas(int vnum, int transcendence) const {
    auto steps = GetHeroTranscendence(vnum);
    std::erase_if(steps, [&](auto& step) { return step->Transcendence > transcendence; });
    return steps;
}

// A step that doesn't exist, such as 0 for a hero without transcendence, gives a record of zeros
// instead of null, so that callers can read its stats directly.
Row<CHeroTranscendenceData> GameDataTable::GetHeroTranscendenceData(int vnum, int transcendence) const {
    for (auto& step : GetHeroTranscendence(vnum))
        if (step->Transcendence == transcendence) return step;
    return make<CHeroTranscendenceData>();
}

RECORD(SStarLevel) { FIELDS(star, minLevel, maxLevel, fusion_price, promote_price); }
RECORD(HeroSellPrice) {
    FIELDS(star);
    to.field("base", &Self::base_price);
    to.field("awake_1", &Self::awake_1_price);
    to.field("awake_2", &Self::awake_2_price);
}
RECORD(CHeroTranscendenceData) {
    FIELDS(vnum, Transcendence, ATK, DEF, HP, AtkSpeed, MoveSpeed, AtkRange, AtkCount, CriRate, CriDmgRate,
           AccuracyRate, ResistRate, RecoveryRate);
}

} // namespace game
