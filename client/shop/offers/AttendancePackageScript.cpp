#include "client/shop/offers/AttendancePackageScript.h"

#include "client/data/GameDataTable.h"
#include "client/data/Quests.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/presentation/UtilScene.h"
#include "client/records/EventRecords.h"
#include "client/settings/StoredKeys.h"
#include "client/shop/offers/AttendancePackageRewardSlot.h"
#include "client/ui/UILoadManager.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void AttendancePackageScript::Initialize(PRODUCT_TYPE package) {
    const std::string effectKey = StoredKeys::AttendancePackageEffect(package);
    const bool isFirstToday = UtilFunctions::CheckAnotherDay(effectKey);
    object().show();
    const auto* status = user().attendanceProductsInformation.find(package);
    if (!status || (*status)->bonus_expire < UserDataManager::Now()) return object().hide();
    const TimeSpan left = (*status)->bonus_expire - UserDataManager::Now();
    setText(EndTimeLabel, localized("Text_LuckMall_EndTime2", static_cast<int>(left.totalSeconds() / 86400)));

    const auto days = GameDataTable::Instance().GetAttendancePackageDatas(package);
    const size_t perLine = SlotGrid ? static_cast<size_t>(SlotGrid->perLine) : 0;
    for (size_t i = 0; i < days.size() && SlotBase; i++) {
        if (i == slots.size()) {
            Object* copy = UtilFunctions::MakeClone(&SlotBase->object());
            slots.emplace_back(copy->component<AttendancePackageRewardSlot>());
        }
        slots[i]->object().show();
        const bool isLast = i + 1 == days.size(), endsLine = perLine > 0 && (i + 1) % perLine == 0;
        slots[i]->Initialize(*days[i], (*status)->last_receive_level >= days[i]->Day, !isLast && !endsLine,
                             isFirstToday && !isLast);
    }
    for (size_t i = days.size(); i < slots.size(); i++) setShown(slots[i], false);
    setShown(SlotBase, false);
    with(SlotGrid, [](Grid& grid) { grid.RepositionLater(); });
    UtilFunctions::StoreNowDateTime(effectKey);
}

void AttendancePackageScript::OnClose() { UILoadManager::Instance().Close(object()); }

REGISTER(AttendancePackageScript, Component) {
    FIELDS(EndTimeLabel, SlotGrid, SlotBase);
    OPERATIONS(Initialize, OnClose);
}

} // namespace game
