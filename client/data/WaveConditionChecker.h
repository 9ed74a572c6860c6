#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"

namespace game {

struct CharacterStatInfo;
struct SWaveInfo;

// When a wave comes: at once, or by what became of the monsters of other rounds of its zone.
//
// A battle clears and prepares the conditions of a zone, reports each monster that appears, and then asks them.
class WaveConditionChecker {
public:
    MEMBER_ENUM(CHECKER_TYPE, FIRST, DIE, HP, TIME, BASE)
    MEMBER_ENUM(RELATION_TYPE, OR, AND)

    virtual ~WaveConditionChecker() = default;
    virtual CHECKER_TYPE checkType() const { return CHECKER_TYPE::BASE; }

    // The texts of a table: rounds "1/2", places "3/4" and a number; a "*" in front of the first two asks for all of
    // them. False: ParseError tells which one cannot be read.
    bool Initialize(int round, std::string related, std::string arguments, std::string values, std::string& ParseError);
    void PostInitialize(const std::vector<Shared<SWaveInfo>>& waves); // of the zone
    virtual void InMonster(int waveRound, const Shared<CharacterStatInfo>& monster);
    virtual bool Check() = 0;
    virtual void Clear();

    int waveNo = 0; // the round that waits
    std::vector<int> relatedWaveNo; // the rounds that are watched
    RELATION_TYPE relation_type = RELATION_TYPE::OR; // between the rounds
    std::vector<float> args; // places of the monsters that count; empty: all
    RELATION_TYPE argument_type = RELATION_TYPE::OR; // between the monsters of a round
    float value = 0;
    bool bStart = false; // all that is watched has appeared

protected:
    bool watches(int waveRound) const;

    OrderedMap<int, std::vector<Shared<CharacterStatInfo>>> check_monsters; // by round
    OrderedMap<int, int> check_needMobAmounts;
};

// The wave comes at once.
class WaveFirstChecker : public WaveConditionChecker {
public:
    CHECKER_TYPE checkType() const override { return CHECKER_TYPE::FIRST; }
    void InMonster(int, const Shared<CharacterStatInfo>&) override {}
    bool Check() override { return true; }
};

// Monsters have died.
class WaveDieChecker : public WaveConditionChecker {
public:
    CHECKER_TYPE checkType() const override { return CHECKER_TYPE::DIE; }
    bool Check() override;
};

// The health of monsters has sunk to a share in percent.
class WaveHPChecker : public WaveConditionChecker {
public:
    CHECKER_TYPE checkType() const override { return CHECKER_TYPE::HP; }
    bool Check() override;
};

// Seconds of game time have passed since a watched round came.
class WaveTimeChecker : public WaveConditionChecker {
public:
    CHECKER_TYPE checkType() const override { return CHECKER_TYPE::TIME; }
    void InMonster(int waveRound, const Shared<CharacterStatInfo>& monster) override;
    bool Check() override;
    void Clear() override;

private:
    float startT = 0;
    bool first_check = false;
};

} // namespace game
