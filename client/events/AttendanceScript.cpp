#include "client/events/AttendanceScript.h"

#include "client/data/GameDataTable.h"
#include "client/data/Quests.h"
#include "client/events/AttendanceSlotScript.h"
#include "client/events/ComboAttendanceScript.h"
#include "client/model/UserDataManager.h"
#include "client/records/EventRecords.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/Set.h"

namespace game {

void AttendanceScript::Initialize() {
    const auto rounds = user().comboAttendanceInformation;
    RefreshList();
    const bool isOver = !rounds || (rounds->IsComplete() && !rounds->new_event);
    setShown(comboAttendanceScript, !isOver);
    if (!isOver && comboAttendanceScript) comboAttendanceScript->Initialize();
}

void AttendanceScript::RefreshList() {
    const auto book = user().attendanceInfomation;
    if (!book) return log::warning("[AttendanceScript.RefreshList]AttendanceInfo is null.");
    const auto days = GameDataTable::Instance().GetAttendanceProtos(book->book_id);
    if (days.empty())
        return log::warning("[AttendanceScript.RefreshList]attendanceProto is null : book_id = {0}", book->book_id);
    for (auto& slot : slots) setShown(slot, false);
    for (size_t i = 0; i < std::min(days.size(), slots.size()); i++) {
        if (!slots[i]) continue;
        const int day = days[i]->progression;
        slots[i]->object().show();
        slots[i]->Initialize(days[i]->reward_type, days[i]->reward_value0, days[i]->reward_value1, day,
                             day <= book->progression, day == book->progression && book->new_event);
    }
    const auto newcomer = user().newbieAttendanceInformation;
    setShown(firstDaysButton, newcomer && !newcomer->END_NEWBIE_ATTENDANCE());
    if (SlotViewGrid) {
        const bool isWeek = days.size() <= 7; // the seven gifts are drawn larger than those of a month
        SlotViewGrid->perLine = isWeek ? 4 : 7;
        SlotViewGrid->transform().setLocalScale(isWeek ? Vector3{1.5f, 1.5f, 1} : Vector3::one());
        SlotViewGrid->Reposition();
    }
    setText(AccumDay, std::to_string(book->progression));
    if (progress) progress->set(static_cast<float>(book->progression) / static_cast<float>(days.size()));
    const auto& last = days.back();
    if (lastSlot)
        lastSlot->Initialize(last->reward_type, last->reward_value0, last->reward_value1, last->progression, false,
                             false);
    if (book->book_id == 1) setText(TitleLabel, localized("Text_Attendance_Title"));
    if (book->book_id == 2) setText(TitleLabel, localized("Text_Attendance_Title2"));
}

void AttendanceScript::OnClose() { object().hide(); }

void AttendanceScript::OnFirstDays() {
    Object* book = UtilFunctions::CreateNewbieAttendancePanel();
    if (!book) return;
    book->show();
    book->send("Initialize");
}

REGISTER(AttendanceScript, Component) {
    FIELDS(slots, SlotViewGrid, AccumDay, TitleLabel, comboAttendanceScript, progress, lastSlot, firstDaysButton);
    OPERATIONS(Initialize, RefreshList, OnClose, OnFirstDays, ShowContinueReward);
}

} // namespace game
