/*
 * Fills a hero's stat panel. The stat lines either compare two sets of stats or, without
 * `newStat`, show one set over the hero's pure stats. The two labels get the effects of the runes
 * in runeSlot0 and runeSlot1, whose texts come from a static method that needs no panel.
 */
#include "client/items/runes/HeroRuneStatScript.h"

#include "client/data/GameDataTable.h"
#include "client/data/MemberText.h"
#include "client/heroes/StatLines.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"

namespace game {

void HeroRuneStatScript::Initialize(const CharacterInformation& hero, const CharacterStatInfo& stat,
                                    const CharacterStatInfo* newStat) {
    if (stats && newStat) stats->Compare(stat, *newStat);
    else if (stats) stats->ShowOver(stat, *hero.PureSTAT());
    std::string first = SpecialRuneEffectText(hero, hero.runeSlot0),
                second = SpecialRuneEffectText(hero, hero.runeSlot1);
    // If just runeSlot1 has an effect, its text moves to the first label and the second label gets
    // the empty text.
    if (first.empty()) std::swap(first, second);
    setText(SpecialRuneEffect0, first);
    setText(SpecialRuneEffect1, second);
}

std::string HeroRuneStatScript::SpecialRuneEffectText(const CharacterInformation& hero, int64_t runeId) {
    if (runeId <= 0) return {};
    // Asks for this one rune alone, so the effects of two runes are not added up.
    const CharacterSpecialRuneStatInfo effect = hero.GetSpecialRuneStat(std::span(&runeId, 1));
    using enum RUNE_STAT;
    const std::pair<RUNE_STAT, float> kinds[] = {{SkillLevelUp, static_cast<float>(effect.SkillLevelUp)},
                                                 {CoolTimeDownRate, effect.CoolTimeDownRate1},
                                                 {CoolTimeDownRate2, effect.CoolTimeDownRate2},
                                                 {ReflectionRate, effect.ReflectionRate},
                                                 {BloodsuckingRate, effect.BloodsuckingRate},
                                                 {KEYDropRate, effect.KeyDropRate},
                                                 {CASHDropRate, effect.CashDropRate},
                                                 {ITEMUpgrade, effect.ItemUpgradeRate}};
    // The order of the table decides: the first value above 0 is shown and later ones are ignored.
    // The cast drops the fraction, so 12.7 is passed on as 12.
    for (auto& [stat, value] : kinds)
        if (value > 0)
            return format("{0} {1}", memberText<"Text_Rune_RUNESTAT_">(stat),
                          GameDataTable::Instance().GetRuneValueString(stat, static_cast<int>(value), false));
    return {};
}

REGISTER(HeroRuneStatScript, Component) { FIELDS(stats, SpecialRuneEffect0, SpecialRuneEffect1); }

} // namespace game
