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

// A condition that releases a wave, depending on the monsters of other waves (rounds) of its zone.
//
// At the start of a zone the battle calls Clear and PostInitialize. Then it calls InMonster for each new monster and
// Check in each step.
class WaveConditionChecker {
public:
    MEMBER_ENUM(CHECKER_TYPE, FIRST, DIE, HP, TIME, BASE)
    MEMBER_ENUM(RELATION_TYPE, OR, AND)

    virtual ~WaveConditionChecker() = default;
    virtual CHECKER_TYPE checkType() const { return CHECKER_TYPE::BASE; }

    // Parses the texts of the wave table: rounds such as "1/2", spawn places such as "3/4" and a number. A "*" before
    // rounds or places means all instead of any. Returns false and sets ParseError if a text is unreadable.
    bool Initialize(int round, std::string related, std::string arguments, std::string values, std::string& ParseError);
    void PostInitialize(const std::vector<Shared<SWaveInfo>>& waves); // all waves of the zone
    virtual void InMonster(int waveRound, const Shared<CharacterStatInfo>& monster);
    // Called after all monsters of a round have appeared. If none of them is watched, the round counts as dead.
    void InNobody(int waveRound);
    virtual bool CanHold(const std::set<int>& rounds) const; // whether these rounds are enough to meet the condition
    virtual bool Check() = 0;
    virtual void Clear();

    int waveNo = 0; // the round that this condition releases
    std::vector<int> relatedWaveNo; // the watched rounds
    RELATION_TYPE relation_type = RELATION_TYPE::OR; // OR: one watched round is enough; AND: all are needed
    std::vector<float> args; // spawn places of the watched monsters; empty: all places
    RELATION_TYPE argument_type = RELATION_TYPE::OR; // OR: one watched monster per round is enough; AND: all are needed
    float value = 0;
    bool bStart = false; // each watched round has appeared

protected:
    bool watches(int waveRound) const;

    OrderedMap<int, std::vector<Shared<CharacterStatInfo>>> check_monsters; // the watched monsters by round
    OrderedMap<int, int> check_needMobAmounts;
};

// Always true: releases the first wave of a zone.
class WaveFirstChecker : public WaveConditionChecker {
public:
    CHECKER_TYPE checkType() const override { return CHECKER_TYPE::FIRST; }
    void InMonster(int, const Shared<CharacterStatInfo>&) override {}
    bool CanHold(const std::set<int>&) const override { return true; }
    bool Check() override { return true; }
};

// The watched monsters are dead.
class WaveDieChecker : public WaveConditionChecker {
public:
    CHECKER_TYPE checkType() const override { return CHECKER_TYPE::DIE; }
    bool Check() override;
};

// The health of the watched monsters is at most `value` percent.
class WaveHPChecker : public WaveConditionChecker {
public:
    CHECKER_TYPE checkType() const override { return CHECKER_TYPE::HP; }
    bool Check() override;
};

// `value` seconds of game time have passed since the latest watched round appeared.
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
