#pragma once

#include <string>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "client/records/BaseInformation.h"

namespace game {

struct CGrinder;

// A grinder is a whetstone that improves one of an item's additional stats. Grinders have no level.
class GrinderInformation : public BaseInformation {
public:
    mutable int grinderId = 0; // id in the grinder table. Call grinder_id() instead, which looks it up.
    ITEM_GRADE grade = ITEM_GRADE::NONE;
    ITEM_SET set_type = ITEM_SET::NONE;
    bool is_lock = false;

    int grinder_id() const; // 0: the table has no grinder with this set and grade

    // These two return the members set_type and grade, and throw if the returned member is NONE.
    ITEM_SET SetType() const;
    ITEM_GRADE Grade() const;
    // These throw if the table has no grinder with this set and grade.
    int BuyGold() const;
    int SellGold() const;
    int GrinderGold() const; // price for improving an item with this grinder
    std::string IconPath() const;

    std::string GRINDER_NAME() const; // in the player's language

    int LEVEL() const override { return 0; }
    int MAX_LEVEL() const override { return 0; }
    int MAX_EXP() const override { return 0; }
    int FUSION_EXP() const override { return 0; }

private:
    Row<CGrinder> find() const;
    Row<CGrinder> info() const; // throws if the table has no such grinder
    [[noreturn]] void fail() const;
};

} // namespace game
