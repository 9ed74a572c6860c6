#pragma once

#include <string>

#include "client/data/Enumerations.h"

namespace game {

// A costume and the stats that it adds.
struct CHeroCostumeData {
    int id = 0;
    PROPERTY_TYPE prop{};
    std::string Name; // CHeroData::Name of the heroes that can wear it
    int ATK = 0, DEF = 0, HP = 0;
    float AtkSpeed = 0, MoveSpeed = 0, AtkRange = 0;
    int AtkCount = 0;
    float CriRate = 0, CriDmgRate = 0;
    int AccuracyRate = 0, ResistRate = 0;
    float RecoveryRate = 0;

    std::string FACE() const; // name of the face icon and of the model
};

} // namespace game
