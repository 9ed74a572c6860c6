#pragma once

#include <string>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "client/records/BaseInformation.h"

namespace game {

struct CGrinder;

// A whetstone, which raises one of an item's additional stats (NewItemInformation::Option). Whetstones have no level.
class GrinderInformation : public BaseInformation {
public:
    mutable int grinderId = 0; // id in the grinder table. Call grinder_id() instead, which looks it up.
    ITEM_GRADE grade = ITEM_GRADE::NONE;
    ITEM_SET set_type = ITEM_SET::NONE;
    bool is_lock = false;

    int grinder_id() const; // looked up by set and grade; 0: the table has no such stone

    // These throw if the grinder table has no stone with this set and grade. SetType and Grade then still return the
    // members set_type and grade, and only throw if those are NONE.
    ITEM_SET SetType() const;
    ITEM_GRADE Grade() const;
    int BuyGold() const;
    int SellGold() const;
    int GrinderGold() const; // price for improving an item with this stone
    std::string IconPath() const;

    std::string GRINDER_NAME() const; // in the player's language

    int LEVEL() const override { return 0; }
    int MAX_LEVEL() const override { return 0; }
    int MAX_EXP() const override { return 0; }
    int FUSION_EXP() const override { return 0; }

private:
    Row<CGrinder> find() const;
    Row<CGrinder> info() const; // throws if the table has no such stone
    [[noreturn]] void fail() const;
};

} // namespace game
