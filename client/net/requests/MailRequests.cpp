// The mail box, and the rewards that mails contain.
#include "client/model/requests/AccountRequests.h"
#include "client/net/Ask.h"
#include "client/net/Owned.h"
#include "client/net/requests/NetworkSocialRequests.h"
#include "client/records/RewardInformation.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"

namespace game {
namespace {

struct MailListResult : DefaultResult {
    std::optional<std::vector<Shared<MailInformation>>> mails;
};
struct MailRewardResult : DefaultResult {
    Shared<RewardInformation> rewards;
};
struct BatchMailRewardResult : DefaultResult {
    Shared<RewardInformation> rewards;
    std::vector<int64_t> received_mail_ids;
};
struct AllFriendhipResult : DefaultResult {
    Shared<RewardInformation> rewards = blank;
    std::vector<std::string> recv_ids;
};

} // namespace

Request<> NetworkSocialRequests::UpdateMailInfo() {
    if (bUpdateMailing) co_return;
    const During updating(bUpdateMailing);
    auto answer = co_await Ask<MailListResult>(NetworkForm("getMailList"));
    if (!answer->r) co_return Refused(*answer);
    if (!answer->mails) co_return; // an answer without mails: nothing has changed
    mailInfos->clear();
    for (auto& mail : *answer->mails) {
        if (mail->EXPIRED()) continue;
        if (!mail->isRead) bHasNewMailEvent = true;
        mailInfos->set(mail->id, mail);
    }
}

Request<> NetworkSocialRequests::ReadMail(int64_t mailID) {
    NetworkForm form("openMail");
    form.AddField("id", mailID);
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) co_return Refused(*answer);
    if (auto mail = findOwned(mailInfos, mailID)) mail->isRead = true;
}

Request<> NetworkSocialRequests::DeleteMail(int64_t mailID) {
    NetworkForm form("removeMail");
    form.AddField("id", mailID);
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) co_return Refused(*answer);
    mailInfos->remove(mailID);
}

// ---- Rewards ----

Request<Shared<RewardInformation>> NetworkSocialRequests::GetMailReward(
    int64_t mailID, Callback<Shared<RewardInformation>> rewardInfo,
    std::optional<std::vector<std::string>> optional_value) {
    NetworkForm form("getMailReward");
    form.AddField("id", mailID);
    if (optional_value) form.AddField("optional_values[]", *optional_value); // the player's choices, one per reward
    auto answer = co_await Ask<MailRewardResult>(form, &MailRewardResult::rewards);
    if (!answer->r) {
        co_await TellPlayer(answer->e, 10000);
        co_return Refused(*answer);
    }
    mailInfos->remove(mailID);
    GiveRewardToUser(*answer->rewards);
    co_await account().UpdateInfo();
    rewardInfo(answer->rewards);
}

Request<Shared<RewardInformation>> NetworkSocialRequests::GetMailRewards(
    std::vector<int64_t> mailIDs, Callback<Shared<RewardInformation>> rewardInfo) {
    NetworkForm form("getMailRewardAll");
    form.AddField("id[]", mailIDs);
    auto answer = co_await Ask<BatchMailRewardResult>(form);
    if (!answer->r) {
        co_await TellPlayer(answer->e, 10000);
        co_return Refused(*answer);
    }
    removeAll(mailInfos, answer->received_mail_ids);
    if (!answer->rewards) co_return rewardInfo(make<RewardInformation>());
    GiveRewardToUser(*answer->rewards);
    co_await account().UpdateInfo();
    rewardInfo(answer->rewards);
}

Request<bool, Shared<std::vector<int64_t>>, Shared<RewardInformation>> NetworkSocialRequests::GetFriendshipMailsToAll(
    Callback<bool, Shared<std::vector<int64_t>>, Shared<RewardInformation>> rewardInfo) {
    auto answer = co_await Ask<AllFriendhipResult>(NetworkForm("requestAllFriendshipMailReward"));
    if (!answer->r) {
        co_await TellPlayer(answer->e, 10000);
        Refused(*answer);
        co_return rewardInfo(false, nullptr, nullptr);
    }
    auto ids = make<std::vector<int64_t>>();
    for (auto& text : answer->recv_ids) {
        if (auto id = tryInt64(text)) ids->push_back(*id);
        else log::error("Invalid uid \"{0}\"", text);
    }
    removeAll(mailInfos, *ids);
    grow(userinfo->friendshipScore, answer->rewards->FRIENDSHIP);
    rewardInfo(true, ids, answer->rewards);
}

RECORD_FROM(MailListResult, DefaultResult) { FIELDS(mails); }
RECORD_FROM(MailRewardResult, DefaultResult) { FIELDS(rewards); }
RECORD_FROM(BatchMailRewardResult, DefaultResult) { FIELDS(rewards, received_mail_ids); }
RECORD_FROM(AllFriendhipResult, DefaultResult) { FIELDS(rewards, recv_ids); }

} // namespace game
