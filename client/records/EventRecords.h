#pragma once

#include <string>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/DateTime.h"

namespace game {

struct FestivalInformation {
    std::string name;
    DateTime startDate;
    DateTime endDate;
    DateTime myDate; // the first day for this player

    bool HAS_INSPECTION() const;    // it is running
    std::string RemainTime() const; // for the lobby
};

// An event with higher rewards: a range of dates and the hours of each day.
struct HotTimeInfo {
    DateTime startDate;
    DateTime endDate;
    std::string startTime; // "12:00:00"
    std::string endTime;
    double ExpRate = 0; // 0.5 stands for 50 %
    double GoldRate = 0;

    bool bSetTimeSpan = false; // the rest is computed by the client
    TimeSpan startTimeSpan;
    TimeSpan endTimeSpan;
    std::string hotTimeStr;
};

struct AttendanceInformation {
    int book_id = 0;
    int progression = 0;
    bool new_event = false;
    DateTime last_login;

    bool NEED_REFRESH() const; // it is of another day
};

struct ComboAttendanceInformation {
    int progress = 0;
    int combo = 0;
    bool new_event = false;
};

struct NewbieAttendanceInformation {
    int progress = 0;
    int end_progress = 0;
    bool new_event = false;

    bool END_NEWBIE_ATTENDANCE() const { return progress >= end_progress; }
};

// The daily bonus of an attendance package that the player owns.
struct AttendanceProductStatusInfo {
    PRODUCT_TYPE product_type{};
    std::string bonus_type;
    DateTime bonus_expire;
    DateTime last_receive_date;
    int last_receive_level = 0;
};

} // namespace game
