#pragma once

#include <string>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "client/records/BaseInformation.h"

namespace game {

struct CGrinder;

// A stone that adds to an option of an item. It has no level of its own.
class GrinderInformation : public BaseInformation {
public:
    mutable int grinderId = 0; // row of the grinder table; grinder_id() corrects it
    ITEM_GRADE grade = ITEM_GRADE::NONE;
    ITEM_SET set_type = ITEM_SET::NONE;
    bool is_lock = false;

    int grinder_id() const; // by set and grade; 0 if there is no such stone

    // These throw if there is no such stone.
    ITEM_SET SetType() const; // not if set_type is set
    ITEM_GRADE Grade() const; // not if grade is set
    int BuyGold() const;
    int SellGold() const;
    int GrinderGold() const; // price of grinding with it
    std::string IconPath() const;

    std::string GRINDER_NAME() const; // in the player's language

    int LEVEL() const override { return 0; }
    int MAX_LEVEL() const override { return 0; }
    int MAX_EXP() const override { return 0; }
    int FUSION_EXP() const override { return 0; }

private:
    Row<CGrinder> find() const;
    Row<CGrinder> info() const; // throws
    [[noreturn]] void fail() const;
};

} // namespace game
