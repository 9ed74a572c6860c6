#include <utility>

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/SocialRecords.h"

namespace game {

static constexpr int daysKept = 30; // days; long enough that gifts still wait for the player after a holiday

static Shared<MailInformation> newMail(std::string title, std::string msg, std::string sender) {
    auto mail = make<MailInformation>();
    mail->id = UserDataManagerStandalone::MailID();
    mail->title = std::move(title);
    mail->msg = std::move(msg);
    mail->sender_nickname = std::move(sender);
    mail->leader_vnum = 39500;
    mail->ExpiredTS = UserDataManager::Now().addDays(daysKept);
    return mail;
}

Shared<MailInformation> UserDataManagerStandalone::CreateMail(
    std::string title, std::string msg, std::optional<std::vector<Shared<RewardInfo>>> rewardList) {
    if (msg.empty()) msg = "Text_Mail_Note"; // without a message, the mail's screen would write the title twice
    auto mail = newMail(std::move(title), std::move(msg), "Text_Mail_FromTheGame");
    if (rewardList) {
        mail->rewards.emplace();
        // Copies the rewards, since callers use their records again.
        for (auto& reward : *rewardList) mail->rewards->push_back(make<RewardInfo>(*reward));
    }
    return mail;
}

void UserDataManagerStandalone::Receive(const Shared<MailInformation>& mail) {
    if (!mailInfos) mailInfos = make<OrderedMap<int64_t, Shared<MailInformation>>>();
    const auto older = std::exchange(*mailInfos, {{mail->id, mail}}); // the newest mail stands first
    for (auto& [id, other] : older) mailInfos->set(id, other);
    bHasNewMailEvent = true;
}

void UserDataManagerStandalone::SendLetter(const FriendInformation& from, const std::string& title) {
    const auto letter = newMail(title, title + "_Text", from.name);
    letter->leader_vnum = from.leaderInfo->vnum;
    letter->leader_cnum = from.leaderInfo->cnum;
    Receive(letter);
}

Shared<MailInformation> UserDataManagerStandalone::CreateFriendshipMail() {
    auto mail = newMail("Text_Mail_Reward_Heart", "", "Text_Mail_FromAFriend");
    mail->leader_vnum = 1100;
    mail->leader_cnum = 1101;
    auto points = make<RewardInfo>();
    points->reward = REWARD_TYPE::FRIENDSHIP;
    points->value0 = "10";
    mail->rewards.emplace({points});
    return mail;
}

} // namespace game
