#include "client/shop/summon/SummonMail.h"

#include "client/model/UserDataManager.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/SocialRecords.h"
#include "client/shop/summon/CriticalSummonScript.h"
#include "client/ui/UtilPanels.h"

namespace game {

const RewardInfo* findScroll(const MailInformation& mail, REWARD_TYPE scroll) {
    if (mail.rewards)
        for (auto& reward : *mail.rewards)
            if (reward->reward == scroll) return reward.get();
    return nullptr;
}

Task<bool> claimHero(Shared<MailInformation> mail, REWARD_TYPE scroll, std::string choice, SUMMON_TYPE type,
                     Ref<Object> entrance) {
    std::vector<std::string> choices; // one for each reward; "" for rewards without a choice
    if (mail->rewards)
        for (auto& reward : *mail->rewards) choices.push_back(reward->reward == scroll ? choice : "");
    Shared<RewardInformation> got;
    {
        BusySign busy;
        got = co_await user().social().GetMailReward(mail->id, {}, choices);
    }
    if (!got || !got->HERO || got->HERO->empty()) co_return false;
    if (!entrance) co_return true;
    const Ref<Object> shown = CriticalSummonScript::Show(*entrance, got->HERO->front(), type);
    co_await until([shown] { return !shown || !shown->isActive(); });
    co_return true;
}

} // namespace game
