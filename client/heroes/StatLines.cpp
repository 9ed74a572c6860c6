#include "client/heroes/StatLines.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "client/battle/PlayerController.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/ValueRow.h"

namespace game {

using Stats = CharacterStatInfo;

// Cuts off the fraction. Sums of floats may end in 19.999998 where 20 is meant.
static double wholePart(float value) { return std::trunc(value + 0.001); }

static constexpr std::array lines = {
    StatLine{"HP", false, [](const Stats& stats) -> double { return stats.HPMaximum; }},
    StatLine{"ATK", false, [](const Stats& stats) -> double { return stats.ATK; }},
    StatLine{"DEF", false, [](const Stats& stats) -> double { return stats.DEF; }, PlayerController::MaxDEF},
    StatLine{"CRITICAL", true, [](const Stats& stats) -> double { return stats.CriRate; }},
    StatLine{"CRITICAL_DMG", true, [](const Stats& stats) -> double { return stats.CriDmgRate; }},
    StatLine{"RESIST", false, [](const Stats& stats) -> double { return wholePart(stats.ResistRate); }},
    StatLine{"ACCURACY", false, [](const Stats& stats) -> double { return wholePart(stats.AccuracyRate); }},
    StatLine{"ATK_SPEED", false, [](const Stats& stats) -> double { return stats.AtkSpeed; },
             PlayerController::MaxAtkSpeed},
    StatLine{"RECOVERY", true, [](const Stats& stats) -> double { return stats.RecoveryRate; }},
    StatLine{"MOVE_SPEED", false, [](const Stats& stats) -> double { return stats.MoveSpeed; },
             PlayerController::MaxMoveSpeed},
    StatLine{"IGNORE_DEF", true, [](const Stats& stats) -> double { return stats.ignoreDefRate; }},
    StatLine{"STUN_RATE", true, [](const Stats& stats) -> double { return stats.stunRate; }},
};
static constexpr size_t commonCount = 10;

std::span<const StatLine> StatLine::all(bool withSpecial) {
    return std::span(lines).first(withSpecial ? lines.size() : commonCount);
}

double StatLine::value(const CharacterStatInfo& stats) const {
    // In floats, 0.355 * 100 is 35.5, which is rounded up. In doubles, it would be 35.499999.
    return isRate ? std::nearbyint(static_cast<float>(read(stats)) * 100.0f) : std::min(read(stats), limit);
}
int shownDefence(const CharacterStatInfo& stats) { return std::min(stats.DEF, PlayerController::MaxDEF); }
std::string StatLine::text(double value) const {
    return isRate ? format("+{0}%", static_cast<int>(value)) : statNumber(value);
}
std::string statNumber(double value) {
    const double shown = std::round(value * 1000) / 1000; // sums can end in 0.9299999
    if (shown == std::floor(shown)) return format("{0:N0}", static_cast<int64_t>(shown));
    return format("{0}", static_cast<float>(shown));
}
std::string StatLine::text(const CharacterStatInfo& stats) const { return text(value(stats)); }

template <class F>
static void forRows(StatLines& lines, F fill) {
    for (const StatLine& line : StatLine::all(lines.SpecialMode)) {
        Object* row = lines.object().find(line.name);
        if (ValueRow* widget = row ? row->component<ValueRow>() : nullptr) fill(line, *widget);
    }
}

void StatLines::Show(const CharacterStatInfo& stats) {
    forRows(*this, [&](const StatLine& line, ValueRow& row) { row.show({}, line.text(stats), 0); });
}
void StatLines::ShowOver(const CharacterStatInfo& stats, const CharacterStatInfo& pure) {
    forRows(*this, [&](const StatLine& line, ValueRow& row) {
        row.show({}, line.text(stats), 0);
        if (line.value(stats) > line.value(pure)) setColor(row.after, row.gain);
    });
}
void StatLines::Compare(const CharacterStatInfo& now, const CharacterStatInfo& next) {
    forRows(*this, [&](const StatLine& line, ValueRow& row) {
        const double from = line.value(now), to = line.value(next);
        row.show(line.text(from), line.text(to), to > from ? 1 : to < from ? -1 : 0);
        const std::string gain =
            format("{0} {1}{2}", localized("Text_Inv_Item_STATUP"), statNumber(to - from), line.isRate ? "%" : "");
        setText(row.increase, to > from ? gain : "");
        if (from < line.limit || to < line.limit || row.alone) return;
        setText(row.before, "MAX"); // tells the player why the item does not raise this stat
        setShown(row.before, true);
    });
}

REGISTER(StatLines, Component) { FIELDS(SpecialMode); }

} // namespace game
