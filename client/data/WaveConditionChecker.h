#pragma once

#include <set>
#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"

namespace game {

struct CharacterStatInfo;
struct SWaveInfo;

// A condition for the start of a wave, for example that all monsters of the previous wave are dead. The condition
// "watches" these monsters. A round is the number of a wave in its zone.
//
// At the start of a zone the battle calls Clear and PostInitialize. Then it calls InMonster for each new monster and
// Check in each step.
class WaveConditionChecker {
public:
    MEMBER_ENUM(CHECKER_TYPE, FIRST, DIE, HP, TIME, BASE)
    MEMBER_ENUM(RELATION_TYPE, OR, AND)

    virtual ~WaveConditionChecker() = default;
    virtual CHECKER_TYPE checkType() const { return CHECKER_TYPE::BASE; }

    // Reads cells of the wave table, where "1/2" means 1 or 2, and "*1/2" means 1 and 2. Returns false and sets
    // ParseError if a cell is unreadable.
    bool Initialize(int round, std::string related, std::string arguments, std::string values, std::string& ParseError);
    // Counts the monsters that this condition watches. `waves` are all waves of the zone.
    void PostInitialize(const std::vector<Shared<SWaveInfo>>& waves);
    virtual void InMonster(int waveRound, const Shared<CharacterStatInfo>& monster);
    // Called when all monsters of a wave have appeared. A wave without watched monsters counts as defeated.
    void InNobody(int waveRound);
    // Whether the condition can be met if only these waves appear.
    virtual bool CanHold(const std::set<int>& rounds) const;
    virtual bool Check() = 0;
    virtual void Clear();

    int waveNo = 0; // the wave that starts when the condition is met
    std::vector<int> relatedWaveNo; // the waves whose monsters are watched
    RELATION_TYPE relation_type = RELATION_TYPE::OR; // OR: one watched wave must meet the condition; AND: all must
    std::vector<float> args; // spawn places of the watched monsters; empty: all places
    // How many monsters of a wave have to die. OR: one. AND: all.
    RELATION_TYPE argument_type = RELATION_TYPE::OR;
    float value = 0;
    bool bStart = false; // the watched monsters have appeared; until then, Check() returns false

protected:
    bool watches(int waveRound) const;

    // The watched monsters, by wave.
    OrderedMap<int, std::vector<Shared<CharacterStatInfo>>> check_monsters;
    OrderedMap<int, int> check_needMobAmounts;
};

// Starts the first wave of a zone at once.
class WaveFirstChecker : public WaveConditionChecker {
public:
    CHECKER_TYPE checkType() const override { return CHECKER_TYPE::FIRST; }
    void InMonster(int, const Shared<CharacterStatInfo>&) override {}
    bool CanHold(const std::set<int>&) const override { return true; }
    bool Check() override { return true; }
};

// Starts a wave when the watched monsters are dead.
class WaveDieChecker : public WaveConditionChecker {
public:
    CHECKER_TYPE checkType() const override { return CHECKER_TYPE::DIE; }
    bool Check() override;
};

// Starts a wave when the watched monsters together have at most `value` percent of their health left.
class WaveHPChecker : public WaveConditionChecker {
public:
    CHECKER_TYPE checkType() const override { return CHECKER_TYPE::HP; }
    bool Check() override;
};

// Starts a wave `value` seconds of game time after the last watched monster has appeared.
class WaveTimeChecker : public WaveConditionChecker {
public:
    CHECKER_TYPE checkType() const override { return CHECKER_TYPE::TIME; }
    void InMonster(int waveRound, const Shared<CharacterStatInfo>& monster) override;
    bool CanHold(const std::set<int>& rounds) const override;
    bool Check() override;
    void Clear() override;

private:
    double startT = 0;
    bool first_check = false;
};

} // namespace game
