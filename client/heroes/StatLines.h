#pragma once

#include <limits>
#include <span>
#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

struct CharacterStatInfo;

// How screens write a stat of a hero: rates in whole per cent, all others as plain numbers. Battles limit some stats,
// so higher values than `limit` are shown as `limit`.
struct StatLine {
    const char* name; // the key of the caption is "Text_" and this name
    bool isRate;
    double (*read)(const CharacterStatInfo& stats);
    double limit = std::numeric_limits<double>::infinity();

    double value(const CharacterStatInfo& stats) const; // the number that is shown; for a rate, the percentage
    std::string text(const CharacterStatInfo& stats) const;
    std::string text(double value) const;

    static std::span<const StatLine> all(bool withSpecial = false); // withSpecial: also IGNORE_DEF and STUN_RATE
};

int shownDefence(const CharacterStatInfo& stats); // the defence, limited as in battles

// Writes a stat, or the difference of two, for example "1,500" or "0.93".
std::string statNumber(double value);

// Fills a ValueRow for each stat. The rows are the children of the object, named like the stats: "HP", "CRITICAL_DMG".
class StatLines : public Component {
public:
    bool SpecialMode = false;

    void Show(const CharacterStatInfo& stats);
    // `pure` are the hero's stats without equipment. Stats that are higher than these are green.
    void ShowOver(const CharacterStatInfo& stats, const CharacterStatInfo& pure);
    void Compare(const CharacterStatInfo& now, const CharacterStatInfo& next);
};

} // namespace game
