// Quests, and the rewards for attendance and invitations.
#include "client/data/GameDataTable.h"
#include "client/data/Quests.h"
#include "client/model/Tutorial.h"
#include "client/model/requests/AccountRequests.h"
#include "client/net/Ask.h"
#include "client/net/requests/NetworkQuestRequests.h"
#include "client/net/requests/NetworkSocialRequests.h"
#include "client/records/EventRecords.h"
#include "client/records/RewardInformation.h"
#include "engine/widgets/Localization.h"

namespace game {
namespace {

struct QuestInfoResult : DefaultResult {
    std::vector<Shared<QuestInformation>> info;
    Shared<FestivalInformation> extra;
};
struct QuestRewardResult : DefaultResult {
    Shared<RewardInformation> rewards = blank;
    std::vector<Shared<QuestInformation>> new_quests;
};
struct AttendanceResult : DefaultResult {
    Shared<AttendanceInformation> attendance;
    Shared<ComboAttendanceInformation> combo_attendance;
    Shared<NewbieAttendanceInformation> new_attendance;
};
struct InviteInfoResult : DefaultResult {
    int rewardCount = 0;
    int totalCount = 0;
};

} // namespace

Request<> NetworkQuestRequests::GetQuestInfo() {
    auto answer = co_await Ask<QuestInfoResult>(NetworkForm("getQuestInfo"));
    if (!answer->r) co_return Refused(*answer);
    LoadQuestNewFlag();
    LoadQusetFirstArr();
    auto seen = GetQuestNewFlag();
    // Beginners get no "new" marks. Right after a login the stages are not loaded yet, so it is not known who is a
    // beginner. Everybody gets the marks then, and the town hides them from beginners.
    bool marksNew = worldInfos.empty() || !Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC);
    questInfos = make<OrderedMap<int64_t, Shared<QuestInformation>>>();
    festivalInfo = answer->extra;
    for (auto& quest : answer->info) {
        auto row = GameDataTable::Instance().GetQuestData(quest->proto_id);
        if (!row) continue;
        questInfos->set(quest->id, quest);
        if (marksNew && row->category != QUEST_CATEGORY::MISSION && !seen.contains(quest->id)) quest->bNew = true;
    }
}

// For a festival quest, `response` always gets null. The quest's status FINISH shows that the reward was paid.
Request<Shared<RewardInformation>> NetworkQuestRequests::GetQuestReward(int64_t id,
                                                                        Callback<Shared<RewardInformation>> response) {
    NetworkForm form("getQuestReward");
    form.AddField("id", id);
    auto answer = co_await Ask<QuestRewardResult>(form);
    if (!answer->r) {
        response(nullptr);
        co_return Refused(*answer);
    }
    bool isFestival = false;
    if (auto quest = questInfos->valueOr(id, nullptr)) {
        quest->status = QUEST_STATUS::FINISH;
        auto row = GameDataTable::Instance().GetQuestData(quest->proto_id);
        isFestival = row && row->category == QUEST_CATEGORY::FESTIVAL;
    }
    for (auto& quest : answer->new_quests) questInfos->set(quest->id, quest);
    GiveRewardToUser(*answer->rewards);
    if (isFestival) co_return response(nullptr);
    co_await account().UpdateInfo();
    response(answer->rewards);
}

Request<> NetworkQuestRequests::GetAttendenceInfo() {
    auto answer = co_await Ask<AttendanceResult>(NetworkForm("getAttendanceInfo"));
    if (!answer->r) co_return;
    attendanceInfomation = answer->attendance;
    comboAttendanceInformation = answer->combo_attendance;
    newbieAttendanceInformation = answer->new_attendance;
}

// ---- Invitations. The social platform sends them, the server counts them. ----

static Shared<UserDataManager::InviteInfo> counters(const InviteInfoResult& answer) {
    return make<UserDataManager::InviteInfo>(UserDataManager::InviteInfo{answer.totalCount, answer.rewardCount});
}

// Returns the text key of an error code. Some of these keys begin with "Text_".
static std::string invitationText(const std::string& e) { return Localization::has("Text_" + e) ? "Text_" + e : e; }

Request<Shared<UserDataManager::InviteInfo>> NetworkSocialRequests::GetInviteInfo(
    Callback<Shared<InviteInfo>> onSuccess) {
    auto answer = co_await Ask<InviteInfoResult>(NetworkForm("getInviteInfo"));
    if (!answer->r) co_await TellPlayer(invitationText(answer->e), 10000, "Text_OK");
    onSuccess(answer->r ? counters(*answer) : nullptr);
}

Request<Shared<UserDataManager::InviteInfo>> NetworkSocialRequests::OpenInviteReward(
    Callback<Shared<InviteInfo>> onSuccess) {
    auto answer = co_await Ask<InviteInfoResult>(NetworkForm("openInviteReward"));
    if (!answer->r) co_await TellPlayer(invitationText(answer->e), 10000, "Text_OK");
    onSuccess(answer->r ? counters(*answer) : nullptr);
}

Request<Shared<UserDataManager::InviteInfo>> NetworkSocialRequests::InviteKakaoFriend(
    std::string friend_uuid, Callback<Shared<InviteInfo>> onSuccess) {
    co_await nextFrame();
}

RECORD_FROM(QuestInfoResult, DefaultResult) { FIELDS(info, extra); }
RECORD_FROM(QuestRewardResult, DefaultResult) { FIELDS(rewards, new_quests); }
RECORD_FROM(AttendanceResult, DefaultResult) { FIELDS(attendance, combo_attendance, new_attendance); }
RECORD_FROM(InviteInfoResult, DefaultResult) { FIELDS(rewardCount, totalCount); }

} // namespace game
