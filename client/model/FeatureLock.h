#pragma once

#include <string>

#include "client/data/Enumerations.h"
#include "client/model/Tutorial.h"
#include "engine/base/Registered.h"

namespace game {

// What opens a feature to the player. Tutorial::IsLock asks it. A feature adds its own in its source:
//     static const auto GARDEN = addMember<Tutorial::LOCK_CATEGORY>("GARDEN");
//     static const FeatureLock garden({.category = GARDEN, .level = 12});
struct FeatureLockRow {
    Tutorial::LOCK_CATEGORY category{};
    int act = 0, stage = 0; // of the story, that has to be cleared
    DUNGEON_DIFFICULTY difficulty = DUNGEON_DIFFICULTY::EASY;
    int level = 0; // of the player
    bool (*isClosed)(std::string& why) = nullptr; // a rule of its own
};

class FeatureLock : public FeatureLockRow, public Registered<FeatureLock> {
public:
    FeatureLock(const FeatureLockRow& row) : FeatureLockRow(row) {}
    bool IsClosed(std::string& why) const;
};

} // namespace game
