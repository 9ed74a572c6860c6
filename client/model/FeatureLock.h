#pragma once

#include <string>

#include "client/data/Enumerations.h"
#include "client/model/Tutorial.h"
#include "engine/base/Registered.h"

namespace game {

// What the player must reach before a feature opens (Tutorial::IsLock). A feature declares its lock in its own source:
//     static const auto GARDEN = addMember<Tutorial::LOCK_CATEGORY>("GARDEN");
//     static const FeatureLock garden({.category = GARDEN, .level = 12});
struct FeatureLockRow {
    Tutorial::LOCK_CATEGORY category{};
    int act = 0, stage = 0; // stage of the story that the player must have won; 0: `level` counts instead
    DUNGEON_DIFFICULTY difficulty = DUNGEON_DIFFICULTY::EASY;
    int level = 0; // level that the player must have reached
    bool (*isClosed)(std::string& why) = nullptr; // replaces the rules above; returns the reason in `why`
};

class FeatureLock : public FeatureLockRow, public Registered<FeatureLock> {
public:
    FeatureLock(const FeatureLockRow& row) : FeatureLockRow(row) {}
    bool IsClosed(std::string& why) const;
};

} // namespace game
