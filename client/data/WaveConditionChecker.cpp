/*
 * Decides when a wave of monsters may start, using conditions read from table cells. Initialize
 * turns the cells into watched waves, spawn places and a value, and PostInitialize works out how
 * many monsters to expect. InMonster and InNobody then record arrivals and set bStart, without
 * which the checks for death, health and time fail. Clear drops what was recorded but keeps the
 * parsed cells, so PostInitialize has to follow it.
 */
#include "client/data/WaveConditionChecker.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Waves.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/base/Text.h"
#include "engine/core/Time.h"

namespace game {

using Monsters = std::vector<Shared<CharacterStatInfo>>;

// Parses numbers separated by "/". Returns false at the first unreadable one.
template <class T>
static bool readList(std::string_view text, std::vector<T>& list, T (*read)(std::string_view)) {
    try {
        for (auto& piece : split(text, '/'))
            if (!piece.empty()) list.push_back(read(piece));
        return true;
    } catch (const Error&) {
        return false;
    }
}

static bool takeStar(std::string& text) {
    text = trimmed(text);
    if (!text.starts_with('*')) return false;
    text.erase(0, 1);
    return true;
}

bool WaveConditionChecker::Initialize(int round, std::string related, std::string arguments, std::string values,
                                      std::string& ParseError) {
    ParseError.clear();
    waveNo = round;
    if (takeStar(related)) relation_type = RELATION_TYPE::AND;
    if (takeStar(arguments)) argument_type = RELATION_TYPE::AND;
    if (!readList(related, relatedWaveNo, toInt)) {
        ParseError = "PARSE_ERROR_WAVE: RELATED_WVAE_NO";
        return false;
    }
    if (!readList(arguments, args, toFloat)) {
        ParseError = "PARSE_ERROR_WAVE: ARGUMETS";
        return false;
    }

    // For deaths in wave "1" with places "3/5", one dead monster at either place is enough; "*3/5"
    // needs both, and a lone "*" needs all monsters of the wave. With several waves, each one
    // counts only as a whole.
    if (relatedWaveNo.size() == 1) relation_type = RELATION_TYPE::OR;
    else argument_type = RELATION_TYPE::AND;
    if (relatedWaveNo.size() > 1) args.clear(); // spawn places only matter if a single wave is watched
    if (args.size() == 1) argument_type = RELATION_TYPE::OR;

    if (trimmed(values).empty()) return true;
    auto number = tryDouble(values);
    if (!number) ParseError = "PARSE_ERROR_WAVE:VALUES";
    else value = static_cast<float>(*number);
    return number.has_value();
}

void WaveConditionChecker::PostInitialize(const std::vector<Shared<SWaveInfo>>& waves) {
    // Places "3/5" give an expected count of 2 without a look at the tables.
    if (relatedWaveNo.size() == 1 && !args.empty()) {
        check_needMobAmounts[relatedWaveNo[0]] = static_cast<int>(args.size());
        return;
    }
    for (auto& wave : waves) {
        if (!watches(wave->waveRound)) continue;
        auto monsters = GameDataTable::Instance().GetMonsterInfos(wave->waveNo);
        check_needMobAmounts[wave->waveRound] = static_cast<int>(monsters.size());
    }
}

bool WaveConditionChecker::watches(int waveRound) const {
    return std::find(relatedWaveNo.begin(), relatedWaveNo.end(), waveRound) != relatedWaveNo.end();
}

void WaveConditionChecker::InMonster(int waveRound, const Shared<CharacterStatInfo>& monster) {
    if (watches(waveRound)) {
        auto place = static_cast<float>(monster->PLACE_INDEX);
        if (!args.empty() && std::find(args.begin(), args.end(), place) == args.end()) return;
        check_monsters[waveRound].push_back(monster);
    }
    // Even with OR, nothing starts until each watched wave has a recorded monster.
    if (check_monsters.size() != relatedWaveNo.size()) return;
    bStart = true;
    for (auto& [round, monsters] : check_monsters) {
        auto* expected = check_needMobAmounts.find(round);
        if (expected && *expected < static_cast<int>(monsters.size())) bStart = false;
    }
}

void WaveConditionChecker::InNobody(int waveRound) {
    if (check_monsters.contains(waveRound)) return;
    // Adds a monster that is already dead, so that the wave counts as defeated.
    if (watches(waveRound)) check_needMobAmounts.set(waveRound, 1);
    auto dead = make<CharacterStatInfo>();
    // Uses a listed place, since InMonster would otherwise ignore this monster.
    if (!args.empty()) dead->PLACE_INDEX = static_cast<int>(args.front());
    InMonster(waveRound, dead);
}

// Asks for all watched waves even with OR, because InMonster sets bStart only once each of them
// has a recorded monster.
bool WaveConditionChecker::CanHold(const std::set<int>& rounds) const {
    return std::ranges::all_of(relatedWaveNo, [&](int round) { return rounds.contains(round); });
}

void WaveConditionChecker::Clear() {
    bStart = false;
    check_monsters.clear();
    check_needMobAmounts.clear();
}

// ---- Kinds of conditions ----

// Returns whether all elements pass the test (AND), or any of them (OR).
template <class List, class F>
static bool combine(WaveConditionChecker::RELATION_TYPE relation, const List& list, F test) {
    return relation == WaveConditionChecker::RELATION_TYPE::AND ? std::all_of(list.begin(), list.end(), test)
                                                                : std::any_of(list.begin(), list.end(), test);
}

bool WaveDieChecker::Check() {
    if (!bStart) return false;
    if (check_monsters.empty()) return true;
    // The outer test runs over waves, the inner one over their monsters: "*1/2" needs both waves
    // wiped out, "1/2" only one of them.
    return combine(relation_type, check_monsters, [&](auto& round) {
        return combine(argument_type, round.second, [](auto& monster) { return monster->HP < 1; });
    });
}

bool WaveHPChecker::Check() {
    if (!bStart) return false;
    auto isLow = [&](const Monsters& monsters) {
        int64_t hp = 0, maximum = 0;
        for (auto& monster : monsters) {
            hp += monster->HP;
            maximum += monster->HPMaximum;
        }
        return hp <= static_cast<int64_t>(static_cast<float>(maximum) * (value / 100));
    };
    // OR measures each wave alone, AND pools them. With a value of 50 and waves of 1000 and 500
    // maximum health, AND allows 750 in total, so 700 and 20 pass although the first wave is above
    // its own half.
    if (relation_type == RELATION_TYPE::OR)
        return std::any_of(check_monsters.begin(), check_monsters.end(),
                           [&](auto& round) { return isLow(round.second); });
    Monsters all;
    for (auto& [round, monsters] : check_monsters) all.insert(all.end(), monsters.begin(), monsters.end());
    return isLow(all);
}

// Keeps no monsters and ignores places. An arrival in any watched wave starts the clock again,
// which is why CanHold is content with one of the waves.
void WaveTimeChecker::InMonster(int waveRound, const Shared<CharacterStatInfo>&) {
    if (!watches(waveRound)) return;
    bStart = true;
    startT = gameTime();
}

bool WaveTimeChecker::CanHold(const std::set<int>& rounds) const {
    return std::ranges::any_of(relatedWaveNo, [&](int round) { return rounds.contains(round); });
}

bool WaveTimeChecker::Check() {
    if (!bStart) return false;
    // The first call after the start restarts the count, so time between the arrival and this call
    // does not count.
    if (!first_check) {
        startT = gameTime();
        first_check = true;
    }
    // With a value of 3 and steps of 0.02 s, this holds from 2.99 s on.
    return gameTime() - startT + stepLength() / 2 >= value; // half a step makes up for rounding
}

void WaveTimeChecker::Clear() {
    WaveConditionChecker::Clear();
    first_check = false;
}

} // namespace game
