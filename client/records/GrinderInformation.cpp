#include "client/records/GrinderInformation.h"

#include "client/data/GameDataTable.h"
#include "client/data/GearName.h"
#include "client/data/Grinders.h"
#include "engine/base/Error.h"
#include "engine/base/Format.h"
#include "engine/widgets/Localization.h"

namespace game {

Row<CGrinder> GrinderInformation::find() const {
    auto stone = GameDataTable::Instance().GetGrinderInfo_Typer(set_type, grade);
    grinderId = stone ? stone->id : 0;
    return stone;
}
Row<CGrinder> GrinderInformation::info() const {
    if (auto stone = find()) return stone;
    fail();
}
void GrinderInformation::fail() const { throw ArgumentError(format("GrinderId is None(ID:{0})", id)); }

int GrinderInformation::grinder_id() const {
    find();
    return grinderId;
}

ITEM_SET GrinderInformation::SetType() const {
    if (auto stone = find()) return stone->setType;
    if (set_type == ITEM_SET::NONE) fail();
    return set_type;
}
ITEM_GRADE GrinderInformation::Grade() const {
    if (auto stone = find()) return stone->grade;
    if (grade == ITEM_GRADE::NONE) fail();
    return grade;
}
int GrinderInformation::BuyGold() const { return info()->buyGold; }
int GrinderInformation::SellGold() const { return info()->sellGold; }
int GrinderInformation::GrinderGold() const { return info()->GrinderGold; }
std::string GrinderInformation::IconPath() const {
    return GameDataTable::Instance().GetGrinderIconPath(info()->id).value_or("");
}

std::string GrinderInformation::GRINDER_NAME() const { return gearName(set_type, localized("Text_Grinder"), grade); }

RECORD_FROM(GrinderInformation, BaseInformation) { FIELDS(grinderId, grade, set_type, is_lock); }

} // namespace game
