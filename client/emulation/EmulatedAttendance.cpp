// The attendance books of a game without a server. They have a gift for each day on which the player comes.
#include "client/data/GameDataTable.h"
#include "client/data/Quests.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/requests/EmulatedQuestRequests.h"
#include "client/records/EventRecords.h"
#include "client/records/RewardInfo.h"
#include "client/records/SocialRecords.h"

namespace game {

// Ids of two books in AttendanceRewards.csv: gifts for new players, and a gift after every third visit.
static constexpr int newcomerBook = 3, roundBook = 4;

static void sendGift(UserDataManagerStandalone& player, const char* title, int book, int day) {
    if (const auto gift = GameDataTable::Instance().GetAttendanceProto(book, day))
        player.SendMail(title, {{gift->reward_type, gift->reward_value0, gift->reward_value1}});
}

// Marks today's visit in all three books and sends their gifts.
static void attendToday(UserDataManagerStandalone& player) {
    AttendanceInformation& book = *player.attendanceInfomation;
    if (!GameDataTable::Instance().GetAttendanceProto(book.book_id, ++book.progression)) {
        book.book_id = 1;
        book.progression = 1;
    }
    book.new_event = true;
    book.last_login = UserDataManager::Now();
    sendGift(player, "Text_Mail_Reward_Attendance", book.book_id, book.progression);

    ComboAttendanceInformation& rounds = *player.comboAttendanceInformation;
    rounds.new_event = !rounds.IsComplete();
    if (rounds.new_event) {
        if (rounds.IsRoundComplete()) {
            rounds.progress++;
            rounds.combo = 0;
        }
        rounds.combo++;
        if (rounds.IsRoundComplete()) sendGift(player, "Text_Mail_Reward_Round", roundBook, rounds.progress);
    }

    NewbieAttendanceInformation& newcomer = *player.newbieAttendanceInformation;
    if (newcomer.END_NEWBIE_ATTENDANCE()) return;
    newcomer.progress++;
    newcomer.new_event = !newcomer.END_NEWBIE_ATTENDANCE();
    if (newcomer.new_event) sendGift(player, "Text_Mail_Reward_Newcomer", newcomerBook, newcomer.progress + 1);
}

Request<> EmulatedQuestRequests::GetAttendenceInfo() {
    co_await WaitForRandom();
    const bool isFirstVisit = !attendanceInfomation;
    if (isFirstVisit) beginning->BeginAttendance();
    if (attendanceInfomation->NEED_REFRESH() && beginning->MayAttendToday()) attendToday(*this);
    // On the first day of a new account, the calendars do not open by themselves.
    if (isFirstVisit && !beginning->HasPast()) attendanceInfomation->new_event = false;
    if (!attendanceInfomation->new_event)
        comboAttendanceInformation->new_event = newbieAttendanceInformation->new_event = false;
}

} // namespace game
