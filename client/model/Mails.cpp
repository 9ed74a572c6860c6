#include "client/model/Mails.h"

#include <algorithm>

#include "client/model/UserDataManager.h"
#include "client/records/RewardInfo.h"
#include "client/records/SocialRecords.h"

namespace game {

bool isCommunityMail(const MailInformation& mail) {
    return mail.rewards && mail.rewards->size() == 1 && mail.rewards->front()->reward == REWARD_TYPE::FRIENDSHIP &&
           mail.leader_vnum > 0;
}

bool hasGifts(const MailInformation& mail) { return !mail.gotReward && mail.rewards && !mail.rewards->empty(); }
bool isNewMail(const MailInformation& mail) { return !mail.isRead || hasGifts(mail); }

int newMails(const UserDataManager& player, bool community) {
    return static_cast<int>(std::ranges::count_if(*player.mailInfos, [&](auto& entry) {
        const MailInformation& mail = *entry.second;
        return isCommunityMail(mail) == community && isNewMail(mail) && !mail.EXPIRED();
    }));
}
bool hasNewMail(const UserDataManager& player) { return newMails(player, false) + newMails(player, true) > 0; }

} // namespace game
