#pragma once

#include "client/data/Enumerations.h"
#include "client/records/BaseInformation.h"

namespace game {

// A stone that adds to an option of an item. It has no level of its own.
class GrinderInformation : public BaseInformation {
public:
    int grinderId = 0;
    ITEM_GRADE grade = ITEM_GRADE::NONE;
    ITEM_SET set_type = ITEM_SET::NONE;
    bool is_lock = false;

    int LEVEL() const override { return 0; }
    int MAX_LEVEL() const override { return 0; }
    int MAX_EXP() const override { return 0; }
    int FUSION_EXP() const override { return 0; }
};

} // namespace game
