#include "client/events/NewbieAttendanceScript.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Quests.h"
#include "client/events/AttendanceSlotScript.h"
#include "client/model/UserDataManager.h"
#include "client/records/EventRecords.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

void NewbieAttendanceScript::Initialize() {
    const auto info = user().newbieAttendanceInformation;
    if (!info) return;
    for (int day = 0; auto& stamp : clearObjects) {
        setShown(stamp, day < info->progress || (day == info->progress && !info->new_event));
        day++;
    }
    setText(remainDays, std::to_string(std::max(info->end_progress - info->progress - 1, 0)));
    const auto days = GameDataTable::Instance().GetAttendanceProtos(giftBook);
    for (size_t i = 0; i < gifts.size(); i++) {
        setShown(gifts[i], i < days.size());
        if (gifts[i] && i < days.size())
            gifts[i]->Initialize(days[i]->reward_type, days[i]->reward_value0, days[i]->reward_value1,
                                 days[i]->progression, static_cast<int>(i) < info->progress, false);
    }
    cancelCalls("InvokeClear");
    if (info->new_event) callLater("InvokeClear", 1);
}

void NewbieAttendanceScript::InvokeClear() {
    const auto info = user().newbieAttendanceInformation;
    const auto today = info ? static_cast<size_t>(info->progress) : clearObjects.size();
    if (today >= clearObjects.size() || !clearObjects[today]) return;
    clearObjects[today]->show();
    setEnabled(Ref<Component>(clearObjects[today]->component<Tween>()), true);
}

void NewbieAttendanceScript::OnClose() {
    object().hide();
    object().destroy();
}

REGISTER(NewbieAttendanceScript, Component) {
    FIELDS(clearObjects, remainDays, gifts, giftBook);
    OPERATIONS(Initialize, InvokeClear, OnClose);
}

} // namespace game
