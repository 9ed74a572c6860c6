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
    DateTime myDate; // the first day for this player

    static int DayOf(int64_t questId); // the fourth digit of a quest in the table; 0: none
    int CurrnetDay() const; // of this player, from 1; 0 or less: it has not begun for him
    bool HAS_INSPECTION() const; // it is running
    std::string RemainTime() const; // for the lobby
    std::string RemainTime2() const; // "03:04:05": days, hours and minutes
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

    bool IsHotTime(); // now
    std::string HotTimeStr(); // call IsHotTime first
};

struct AttendanceInformation {
    int book_id = 0;
    int progression = 0;
    bool new_event = false;
    DateTime last_login;

    Row<CAttendanceInfoProto> proto() const; // of the last day that was attended; null before the first one
    bool NEED_REFRESH() const; // it is of another day
};

struct ComboAttendanceInformation {
    static constexpr int Rounds = 10, VisitsOfRound = 3;
    int progress = 0; // the round
    int combo = 0; // its visits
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
