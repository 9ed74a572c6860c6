#pragma once

#include "client/Game.h"

namespace game {

// A star rank of heroes. minLevel and maxLevel do not start again at 1 in each rank: rank 2 has the levels 16 to 35.
// Ranks above 6 are for transcended heroes.
struct SStarLevel {
    int star = 0;
    int minLevel = 0;
    int maxLevel = 0;
    int fusion_price = 0;
    int promote_price = 0;
};

struct HeroSellPrice {
    int star = 0;
    int base_price = 0;
    int awake_1_price = 0;
    int awake_2_price = 0;
};

// The stats that a transcendence step adds to all forms of a hero.
struct CHeroTranscendenceData {
    int vnum = 0;
    int Transcendence = 0; // number of the step, from 1
    int ATK = 0, DEF = 0, HP = 0;
    float AtkSpeed = 0, MoveSpeed = 0, AtkRange = 0;
    int AtkCount = 0;
    float CriRate = 0, CriDmgRate = 0;
    int AccuracyRate = 0, ResistRate = 0;
    float RecoveryRate = 0;
};

} // namespace game
