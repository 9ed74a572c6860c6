#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Runes.h"
#include "client/data/UtilRandom.h"
#include "client/emulation/NewStats.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/RuneInformation.h"
#include "engine/base/Format.h"

namespace game {
namespace {

// An option gets a random value from `lowest` to less than `highest`. For a main stat, `highest` is no maximum: the
// stat begins with `lowest`, and `highest` is added at each level-up.
struct Range {
    int lowest, highest;
    int draw() const { return gameRandom().range(lowest, highest); }
};
Range rangeOf(const RuneInformation& rune, RUNE_STAT stat, bool isOption) {
    const auto info = GameDataTable::Instance().GetRuneStatInfo(stat, isOption);
    return {info->Lowest(rune.grade), info->Highest(rune.grade)};
}

Shared<RuneInformation> newRune(RUNE_TYPE runeType, RUNE_GRADE grade) {
    auto rune = make<RuneInformation>();
    rune->id = UserDataManagerStandalone::RUNE_ID();
    rune->itemType = runeType;
    rune->grade = grade;
    rune->bNewItem = true;
    return rune;
}

std::vector<RUNE_STAT> freeStats(RuneInformation& rune) {
    return newStats(GameDataTable::Instance().GetAvailableRuneStatInfo(rune.itemType, true), rune);
}

// A table row can list more options than a rune has; the rest is ignored.
void drawOptions(RuneInformation& rune, const CRuneBuildData& rule) {
    auto options = rune.options();
    size_t used = 0;
    for (auto change : {rule.Option1, rule.Option2, rule.Option3, rule.Option4, rule.Option5}) {
        if (change == RUNE_ENHANCEMENT_TYPE::NONE) continue;
        if (change != RUNE_ENHANCEMENT_TYPE::OptionRandom)
            throw Error(format("[CreateNewRune]Rune create error Option value({0}):{1} runeType:{2} grade{3}", used + 1,
                               enumText(change), enumText(rune.itemType), enumText(rune.grade)));
        if (const auto stats = freeStats(rune); used < options.size() && !stats.empty()) {
            options[used].stat = UtilFunctions::GetRandValue(stats);
            options[used].value = rangeOf(rune, options[used].stat, true).draw();
        }
        used++;
    }
}

// Adds a stat that the rune does not have yet. Does nothing if it has all stats or no free option.
void addOption(RuneInformation& rune) {
    auto options = rune.options();
    const auto stats = freeStats(rune);
    auto free =
        std::find_if(options.begin(), options.end(), [](auto& option) { return option.stat == RUNE_STAT::NONE; });
    if (stats.empty() || free == options.end()) return;
    free->stat = UtilFunctions::GetRandValue(stats);
    free->value = rangeOf(rune, free->stat, true).draw();
}

void growTo(RuneInformation& rune, int level) {
    for (; level > 1 && rune.level < rune.MAX_LEVEL(); level--) UserDataManagerStandalone::AddRuneLevel(rune);
}

} // namespace

Shared<RuneInformation> UserDataManagerStandalone::CreateNewRune(RUNE_TYPE runeType, RUNE_GRADE grade, int level) {
    auto& tables = GameDataTable::Instance();
    auto rune = newRune(runeType, grade);
    const auto rule = tables.GetRuneBuildData(grade, 1);
    if (rule->Main != RUNE_ENHANCEMENT_TYPE::MainRandom)
        throw Error(format("[CreateNewRune]Rune create error Main value:{0} runeType:{1} grade:{2}",
                           enumText(rule->Main), enumText(runeType), enumText(grade)));
    rune->main_stat = UtilFunctions::GetRandValue(tables.GetAvailableRuneStatInfo(runeType, false));
    rune->main_value = rangeOf(*rune, rune->main_stat, false).lowest;
    drawOptions(*rune, *rule);
    growTo(*rune, level);
    return rune;
}

Shared<RuneInformation> UserDataManagerStandalone::CreateNewRuneWithFixedMainStat(RUNE_TYPE runeType, RUNE_GRADE grade,
                                                                                  RUNE_STAT selectedStat, int level) {
    auto rune = newRune(runeType, grade);
    const auto rule = GameDataTable::Instance().GetRuneBuildData(grade, 1);
    rune->main_stat = selectedStat;
    rune->main_value = rangeOf(*rune, selectedStat, false).lowest;
    drawOptions(*rune, *rule);
    growTo(*rune, level);
    return rune;
}

void UserDataManagerStandalone::AddRuneLevel(RuneInformation& runeInfo) {
    if (runeInfo.level == runeInfo.MAX_LEVEL()) return;
    const auto rule = GameDataTable::Instance().GetRuneBuildData(runeInfo.grade, runeInfo.level + 1);
    if (rule->Main != RUNE_ENHANCEMENT_TYPE::MainAdd)
        throw Error(format("[AddRuneLevel]Rune level up error main value:{0} runeType:{1} grade{2}",
                           enumText(rule->Main), enumText(runeInfo.itemType), enumText(runeInfo.grade)));
    runeInfo.main_value += rangeOf(runeInfo, runeInfo.main_stat, false).highest;

    for (int number = 1; auto change : {rule->Option1, rule->Option2, rule->Option3, rule->Option4, rule->Option5}) {
        if (change == RUNE_ENHANCEMENT_TYPE::NONE) continue;
        if (change != RUNE_ENHANCEMENT_TYPE::OptionRandom)
            throw Error(
                format("[AddRuneLevel]Rune level up error option value({0}):{1} runeType:{2} grade:{3} level:{4}",
                       number, enumText(change), enumText(runeInfo.itemType), enumText(runeInfo.grade),
                       runeInfo.level));
        addOption(runeInfo);
        number++;
    }
    runeInfo.level++;
}

} // namespace game
