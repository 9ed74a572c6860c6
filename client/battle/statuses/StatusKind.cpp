/*
 * Describes the status effects as data and looks them up by type. The built-in ones stand in a
 * compile-time table whose index is the number of the type. Objects of StatusKinds in other
 * sources append theirs to a list that starts as a copy of this table. Of reads the table for
 * built-in types and searches the list for the rest, while All hands out the whole list. The
 * yes-or-no questions and the icon name are worked out from the fields of a kind, with the bomb as
 * the one type checked by name.
 */
#include "client/battle/statuses/StatusKind.h"

#include <algorithm>
#include <iterator>
#include <vector>

#include "client/battle/PlayerController.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"

namespace game {

using enum EffectType;
using enum StatusKind::Sign;
using enum StatusKind::Reach;
using enum StatusKind::Resistance;

// Resistance, immunity and reflection keep their defaults, so a unit can't shorten, avoid or send
// back a status made here. The reach stays BySign, which means allies because the sign is Good.
static constexpr StatusKind blessing(EffectType type, int icon) {
    return {.type = type, .lasts = true, .sign = Good, .icon = icon};
}
// The sign stays Bad by default, so BySign means enemies and the icon comes from the "Debuff_"
// sprites. Without the last argument the status does no damage of its own over time.
static constexpr StatusKind weakening(EffectType type, ImmuneType immunity, int icon,
                                      decltype(StatusKind::damage) damage = nullptr) {
    return {.type = type,
            .lasts = true,
            .icon = icon,
            .resistance = Halves,
            .immunity = immunity,
            .isReflected = true,
            .damage = damage};
}

// Works on a copy of the kind and returns it, so it can wrap the two helpers above inside the
// constant table. The flag makes IsTold return false, whatever the other fields say.
static constexpr StatusKind value(StatusKind kind) {
    kind.isValue = true;
    return kind;
}

// The amount is the damage itself, rounded to a whole number; the unit plays no part in it.
static int burning(const PlayerController&, float amount) { return roundToInt(amount); }
// Goes by the health that is left, so the same amount hurts less as the unit gets weaker.
static int poisoning(const PlayerController& unit, float amount) { return share(unit.HP(), amount); }
// Goes by the maximum health, so the damage doesn't fall as the unit loses health. It reads
// characterInfo without a check, so the unit must already have its stats.
static int venom(const PlayerController& unit, float amount) { return share(unit.characterInfo->HPMaximum, amount); }

// In the order of EffectType, which is used as the index.
static constexpr StatusKind kinds[] = {
    {.type = None, .reach = Nobody},
    value(blessing(AttackPointUp, 3)),
    value(blessing(DefPointUp, 6)),
    value(blessing(AttackSpeedUp, 15)),
    value(blessing(MoveSpeedUp, 9)),
    value(blessing(SkillCostUp, 10)),
    value(blessing(CriticalUp, 20)),
    value(blessing(ResistUp, 8)),
    value(blessing(HitRateUp, 5)),
    value(blessing(TakeHealUp, 2)),
    value(weakening(AttackPointDown, ImmuneType::AttackPointDown, 4)),
    value(weakening(DefPointDown, ImmuneType::DefPointDown, 3)),
    value(weakening(AttackSpeedDown, ImmuneType::AttackSpeedDown, 19)),
    value(weakening(MoveSpeedDown, ImmuneType::MoveSpeedDown, 6)),
    value(weakening(SkillCostDown, ImmuneType::SkillCostDown, 29)),
    value(weakening(CriticalDown, ImmuneType::CriticalDown, 28)),
    value(weakening(ResistDown, ImmuneType::ResistDown, 8)),
    value(weakening(HitRateDown, ImmuneType::HitRateDown, 5)),
    value(weakening(TakeHealDown, ImmuneType::TakeHealDown, 23)),
    value(weakening(Bleed, ImmuneType::Bleed, 18)),
    {.type = Charmed,
     .lasts = true,
     .icon = 14,
     .resistance = Avoids,
     .immunity = ImmuneType::Charmed,
     .isReflected = true,
     .control = 5},
    {.type = Fear,
     .lasts = true,
     .icon = 15,
     .resistance = Avoids,
     .immunity = ImmuneType::Fear,
     .isReflected = true,
     .stopsSkills = true,
     .control = 4},
    {.type = Hold,
     .lasts = true,
     .icon = 9,
     .resistance = Halves,
     .immunity = ImmuneType::Hold,
     .isReflected = true,
     .stopsSkills = true,
     .control = 7},
    {.type = Frost,
     .lasts = true,
     .icon = 24,
     .resistance = Avoids,
     .immunity = ImmuneType::Frost,
     .isReflected = true,
     .stopsSkills = true,
     .control = 2},
    {.type = Stone,
     .lasts = true,
     .sign = Neither,
     .reach = EnemiesOrAimed,
     .icon = 25,
     .resistance = Avoids,
     .immunity = ImmuneType::Stone,
     .isReflected = true,
     .stopsSkills = true,
     .control = 1},
    {.type = Stun,
     .lasts = true,
     .icon = 20,
     .resistance = Avoids,
     .immunity = ImmuneType::Stun,
     .isReflected = true,
     .stopsSkills = true,
     .control = 6},
    {.type = Sleep,
     .lasts = true,
     .icon = 26,
     .resistance = Avoids,
     .immunity = ImmuneType::Sleep,
     .isReflected = true,
     .stopsSkills = true,
     .control = 8},
    weakening(Blind, ImmuneType::Blind, 17),
    {.type = Silence,
     .lasts = true,
     .icon = 16,
     .resistance = Avoids,
     .immunity = ImmuneType::Silence,
     .isReflected = true,
     .stopsSkills = true,
     .forbidsSkills = true},
    {.type = NotHeal,
     .lasts = true,
     .icon = 11,
     .resistance = Halves,
     .immunity = ImmuneType::NotHeal,
     .isReflected = true,
     .unhealedWords = "Text_Battle_Unhealed"},
    value(weakening(NotAdd, ImmuneType::NotAdd, 10)),
    {.type = Addicted,
     .lasts = true,
     .icon = 7,
     .immunity = ImmuneType::Addicted,
     .isReflected = true,
     .damage = burning},
    weakening(Poison, ImmuneType::Poison, 21, poisoning),
    weakening(Venom, ImmuneType::Venom, 27, venom),
    {.type = Bomb, .lasts = true, .icon = 30, .resistance = Avoids, .immunity = ImmuneType::Bomb, .isReflected = true},
    {.type = AirHold,
     .lasts = true,
     .reach = EnemiesOrAimed,
     .icon = 22,
     .resistance = Avoids,
     .immunity = ImmuneType::AirHold,
     .isReflected = true,
     .stopsSkills = true,
     .control = 3},
    blessing(Invincibility, 11),
    blessing(InvincibilityHealth, 12),
    value(blessing(StatusBarrier, 16)),
    blessing(Shield, 19),
    value(blessing(DotHeal, 1)),
    blessing(DamageReflection, 13),
    value(blessing(DamageAbsorb, 7)),
    blessing(FixMinHp, 18),
    blessing(ExchangeDamage, 33),
    {.type = Aggro, .reach = Aimed},
    {.type = RecoveryCost, .reach = Allies, .isValue = true},
    {.type = InterruptCost,
     .icon = 32,
     .isValue = true,
     .resistance = Halves,
     .immunity = ImmuneType::InterruptCost,
     .isReflected = true},
    {.type = AddDurationBuff, .reach = Allies, .isValue = true},
    {.type = AddDurationDebuff,
     .icon = 33,
     .isValue = true,
     .resistance = Halves,
     .immunity = ImmuneType::AddDurationDebuff,
     .isReflected = true},
    {.type = RemoveBuff, .icon = 34, .isValue = true, .immunity = ImmuneType::RemoveBuff},
    {.type = RemoveDebuff, .reach = Allies},
    {.type = Blood, .reach = Nobody, .immunity = ImmuneType::Blood},
    {.type = Crush, .resistance = Avoids},
    {.type = FlyDamage, .reach = Nobody, .resistance = Avoids},
    blessing(StatusReflection, 34),
    {.type = Curse, .lasts = true, .icon = 35, .resistance = Avoids, .isReflected = true},
};

// Compares the type of each row with its position: the row at index 1 must have the type whose
// number is 1. It goes by the rows, so a type numbered after the last row isn't covered, and Of
// looks for it among the added kinds.
static constexpr bool areInOrder() {
    for (size_t i = 0; i < std::size(kinds); i++)
        if (static_cast<size_t>(kinds[i].type) != i) return false;
    return true;
}
// Of trusts the index and doesn't compare types, so a row in the wrong place would silently give a
// unit another status. This stops the build instead.
static_assert(areInOrder());

// Returns `kinds`, followed by the kinds that other source files have declared.
static std::vector<StatusKind>& all() {
    // Being local, the list is built at the first call. StatusKinds objects in other sources may
    // be constructed before the statics of this one, and they still find a complete list to append
    // to.
    static std::vector<StatusKind> list(std::begin(kinds), std::end(kinds));
    return list;
}
// Copies the kinds, so the braced list may be temporary. The vector can move its elements when it
// grows: spans from All and references to added kinds that were taken earlier are then invalid.
// References to built-in kinds stay valid, since Of takes those from the table.
StatusKinds::StatusKinds(std::initializer_list<StatusKind> added) { all().insert(all().end(), added); }

// The span sees the list as it is now, so take a new one after further kinds have been added.
std::span<const StatusKind> StatusKind::All() { return all(); }

// Always returns a valid reference. A type that nobody has declared gets the kind of None, which
// no skill can apply.
const StatusKind& StatusKind::Of(EffectType type) {
    const auto place = static_cast<size_t>(type);
    if (place < std::size(kinds)) return kinds[place];
    // Searches from the front, so if two sources declare the same type, the one that was added
    // first counts.
    const auto added = std::ranges::find(all(), type, &StatusKind::type);
    return added != all().end() ? *added : kinds[0];
}

// Poison, for example, is told on the player's side but not on a foe, while Fear is told on both
// because it has a control rank. Stone has the sign Neither and passes for foes already by that.
// The icon number isn't looked at: Crush has none, yet the result for it on the player's side is
// true.
bool StatusKind::IsTold(bool onFoe) const {
    return !isValue && (!onFoe || sign != Bad || stopsSkills || forbidsSkills || control != 0 || type == Bomb);
}
// Stopping skills alone is not enough here, unlike in IsTold. Charmed counts through its control
// rank, and Silence because it forbids skills.
bool StatusKind::IsGrave() const { return control != 0 || forbidsSkills || type == EffectType::Bomb; }

// Pads the number to three digits. Good and other kinds count separately: 3 is "Buff_003" for
// AttackPointUp but "Debuff_003" for DefPointDown. Neither also takes the second form, so Stone
// gives "Debuff_025".
std::string StatusKind::Icon() const {
    return icon == 0 ? "" : format(sign == Good ? "Buff_{0:D3}" : "Debuff_{0:D3}", icon);
}

} // namespace game
