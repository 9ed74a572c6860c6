#include "client/records/EventRecords.h"

#include "client/data/GameDataTable.h"
#include "client/data/Quests.h"
#include "engine/core/Class.h"

namespace game {

int FestivalInformation::DayOf(int64_t questId) {
    const std::string digits = std::to_string(questId);
    return digits.size() > 3 && digits[3] >= '0' && digits[3] <= '9' ? digits[3] - '0' : 0;
}

Row<CAttendanceInfoProto> AttendanceInformation::proto() const {
    return GameDataTable::Instance().GetAttendanceProto(book_id, progression);
}

RECORD(FestivalInformation) { FIELDS(name, startDate, endDate, myDate); }
RECORD(HotTimeInfo) { FIELDS(startDate, endDate, startTime, endTime, ExpRate, GoldRate); }
RECORD(AttendanceInformation) { FIELDS(book_id, progression, new_event, last_login); }
RECORD(ComboAttendanceInformation) { FIELDS(progress, combo, new_event); }
RECORD(NewbieAttendanceInformation) { FIELDS(progress, end_progress, new_event); }
RECORD(AttendanceProductStatusInfo) {
    FIELDS(product_type, bonus_type, bonus_expire, last_receive_date, last_receive_level);
}

} // namespace game
