#pragma once

#include <string>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "engine/base/DateTime.h"

namespace game {

struct CAttendanceInfoProto;

struct FestivalInformation {
    std::string name;
    DateTime startDate;
    DateTime endDate;
    DateTime myDate; // the festival's first day for this player

    // Returns on which day of the festival a quest opens: the fourth digit of its id, for example 2 for 60023.
    static int DayOf(int64_t questId);
    int CurrnetDay() const; // 1 on the day of myDate; 0 or less: the festival has not begun for this player
    bool HAS_INSPECTION() const; // whether the festival is running
    std::string RemainTime() const; // time until the festival ends, as a text for the lobby
    std::string RemainTime2() const; // days, hours and minutes until the festival ends: "03:04:05"
};

// An event that raises experience and gold, during the same hours on each day from startDate to endDate.
struct HotTimeInfo {
    DateTime startDate;
    DateTime endDate;
    std::string startTime; // "12:00:00"
    std::string endTime;
    double ExpRate = 0; // 0.5: 50 % more
    double GoldRate = 0;

    // The members below do not come from the server: IsHotTime and HotTimeStr compute them.
    bool bSetTimeSpan = false;
    TimeSpan startTimeSpan;
    TimeSpan endTimeSpan;
    std::string hotTimeStr;

    bool IsHotTime(); // whether the event is running now
    std::string HotTimeStr(); // the event's announcement; IsHotTime must be called first
};

struct AttendanceInformation {
    int book_id = 0;
    int progression = 0;
    bool new_event = false;
    DateTime last_login;

    Row<CAttendanceInfoProto> proto() const; // row of the last day that the player attended; null before the first day
    bool NEED_REFRESH() const; // whether the last login was on another day
};

struct ComboAttendanceInformation {
    static constexpr int Rounds = 10, VisitsOfRound = 3;
    int progress = 0; // the present round, from 1
    int combo = 0; // visits in this round
    bool new_event = false;

    bool IsRoundComplete() const { return combo >= VisitsOfRound; }
    bool IsComplete() const { return progress == Rounds && IsRoundComplete(); }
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
