#pragma once

#include <string>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "client/records/BaseInformation.h"

namespace game {

struct CGrinder;

// A whetstone, which improves an option of an item. It has no level of its own.
class GrinderInformation : public BaseInformation {
public:
    mutable int grinderId = 0; // id in the grinder table. Call grinder_id() instead, which looks it up.
    ITEM_GRADE grade = ITEM_GRADE::NONE;
    ITEM_SET set_type = ITEM_SET::NONE;
    bool is_lock = false;

    int grinder_id() const; // looked up by set and grade; 0: the table has no such stone

    // These throw if the table has no such stone.
    ITEM_SET SetType() const; // unless the member set_type is known
    ITEM_GRADE Grade() const; // unless the member `grade` is known
    int BuyGold() const;
    int SellGold() const;
    int GrinderGold() const; // the price of improving an item with it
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
