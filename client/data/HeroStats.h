/*
 * Groups the combat stats of a hero as plain numbers, zero until something fills them.
 */
#pragma once

#include "client/Game.h"

namespace game {

struct CHeroLevelData {
    int ATK = 0, DEF = 0, HP = 0;
    float AtkSpeed = 0, MoveSpeed = 0, AtkRange = 0;
    int AtkCount = 0;
    float CriRate = 0, CriDmgRate = 0, AccuracyRate = 0, ResistRate = 0, RecoveryRate = 0;
};

} // namespace game
