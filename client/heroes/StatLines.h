#pragma once

#include <limits>
#include <span>
#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

struct CharacterStatInfo;

// A stat of a hero as screens write it: rates in whole per cent, points without a sign. What lies above the limit of
// battles changes nothing there, so it is not shown.
struct StatLine {
    const char* name; // the caption is "Text_" and this name
    bool isRate;
    double (*read)(const CharacterStatInfo& stats);
    double most = std::numeric_limits<double>::infinity();

    double value(const CharacterStatInfo& stats) const; // as it is written
    std::string text(const CharacterStatInfo& stats) const;
    std::string text(double value) const;

    static std::span<const StatLine> all(bool withSpecial = false); // special: ignored defence, stunning
};

int shownDefence(const CharacterStatInfo& stats); // the same for screens without lines

// A stat or the difference of two: "1,500", "0.93".
std::string statNumber(double value);

// Fills a ValueRow for each stat. The rows are the children of the object, named like the stats: "HP", "CRITICAL_DMG".
class StatLines : public Component {
public:
    bool SpecialMode = false;

    void Show(const CharacterStatInfo& stats);
    // Green: above what the hero has by himself.
    void ShowOver(const CharacterStatInfo& stats, const CharacterStatInfo& pure);
    void Compare(const CharacterStatInfo& now, const CharacterStatInfo& next);
};

} // namespace game
