#pragma once

#include "client/Game.h"
#include "engine/core/Class.h"

namespace game {

// Base class of owned heroes, items, runes and grinders.
class BaseInformation {
public:
    int64_t id = 0;
    int level = 1;
    int exp = 0;
    int star_rate = 1;
    bool bNewItem = false; // not yet seen by the player

    virtual ~BaseInformation() = default;
    virtual int LEVEL() const = 0;
    virtual int MAX_LEVEL() const = 0;
    virtual int MAX_EXP() const = 0;
    virtual int FUSION_EXP() const = 0; // experience for the hero, item or rune that consumes this one

protected:
    BaseInformation() = default;
    BaseInformation(const BaseInformation&) = default;
    BaseInformation& operator=(const BaseInformation&) = default;
    bool operator==(const BaseInformation&) const = default;
};

} // namespace game
