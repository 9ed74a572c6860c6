#pragma once

// Heroes and monsters with rules of their own.
namespace game {

enum UnitRule : unsigned {
    NeverHealer = 1 << 0,     // does not count as a healer, although its job is Healer
    HealsWorstOff = 1 << 1,   // its heals go to the ally with the least health
    HidesNearTarget = 1 << 2, // its skill Skill_HideTargetAround aims at the nearest enemy
    RepeatsSequence = 1 << 3, // starts its attack pattern again when no remaining step is possible
    GoblinKing = 1 << 4,      // the tutorial can make it immortal
    SturdySummon = 1 << 5,    // has the highest possible defence and is immune to poison
    BarredInTutorial = 1 << 6, // hidden in the party's hero list during the tutorial
    SparesSummons = 1 << 7,   // its taunting shot chooses summoned units last
    PlainFirstSkill = 1 << 8, // the first skill is never critical
};

// Special rules of the unit with this number, or of all units whose number without its last digit is `family`.
struct SpecialUnit {
    int number = 0, family = 0;
    unsigned rules = 0;
};
inline constexpr int dumplingNumber = 802400, goldenDumplingNumber = 803500;
inline constexpr SpecialUnit specialUnits[] = {
    {.number = 6310, .rules = GoblinKing},
    {.family = 6950, .rules = SparesSummons},
    {.family = 7450, .rules = PlainFirstSkill},
    {.family = 10830, .rules = HealsWorstOff},
    {.family = 10840, .rules = HealsWorstOff},
    {.family = 11740, .rules = HealsWorstOff},
    {.family = 18310, .rules = NeverHealer},
    {.number = 33505, .rules = HealsWorstOff | SturdySummon},
    {.family = 70330, .rules = HealsWorstOff},
    {.family = 70410, .rules = HidesNearTarget},
    {.number = dumplingNumber, .rules = BarredInTutorial},
    {.number = goldenDumplingNumber, .rules = BarredInTutorial},
    {.number = 901500, .rules = RepeatsSequence},
};
inline constexpr int goldenCatNumber = 902301;
inline constexpr int storyHeroNumber = 1100; // Bram, who speaks in nearly all scenes

// The three princesses differ only in their element. Lists of gifts show them as one.
constexpr bool isPrincess(int number) { return number == 80100 || number == 80200 || number == 80500; }

constexpr bool hasRule(int number, UnitRule rule) {
    for (auto& unit : specialUnits)
        if ((unit.rules & rule) && (unit.number == number || (unit.family != 0 && unit.family == number / 10)))
            return true;
    return false;
}

} // namespace game
