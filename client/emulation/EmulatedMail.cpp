// The mailbox in a game without a server.
#include <algorithm>
#include <array>
#include <set>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Mixing.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/Translation.h"
#include "client/emulation/requests/EmulatedSocialRequests.h"
#include "client/model/Mails.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace game {

Request<> EmulatedSocialRequests::UpdateMailInfo() {
    co_await WaitForRandom();
    if (IsFirstGift<MailInformation>()) beginning->AddMails();
    std::vector<int64_t> expired;
    for (auto& [id, mail] : *mailInfos)
        if (mail->EXPIRED()) expired.push_back(id);
    for (int64_t id : expired) mailInfos->remove(id);
}

Request<> EmulatedSocialRequests::ReadMail(int64_t mailID) {
    co_await WaitForRandom();
    if (auto* mail = mailInfos->find(mailID)) (*mail)->isRead = true;
}

Request<> EmulatedSocialRequests::DeleteMail(int64_t mailID) {
    co_await WaitForRandom();
    mailInfos->remove(mailID);
}

// ---- Rewards ----

// Returns the reward that the player has chosen for a line of a mail. Lines without a choice are returned unchanged.
static RewardInfo chosen(const RewardInfo& line, const std::string& choice) {
    const GameDataTable& tables = GameDataTable::Instance();
    const int stars = toIntOr(line.value0, 0);
    if (line.reward == REWARD_TYPE::JOB_SCROLL) {
        const auto heroes = tables.GetSelectHeroData_Job(stars, tryEnum<JOB_TYPE>(choice).value_or(JOB_TYPE::None));
        const auto* hero = gameRandom().pick(heroes);
        if (!hero) throw ArgumentError("[GetMailReward] There is no such hero");
        return {REWARD_TYPE::HERO, std::to_string((*hero)->vnum), line.value0};
    }
    if (line.reward == REWARD_TYPE::SELECT_SCROLL) {
        const auto heroes = tables.GetSelectHeroData(stars);
        const int vnum = toIntOr(choice, 0);
        if (std::ranges::none_of(heroes, [&](auto& hero) { return hero->vnum == vnum; }))
            throw ArgumentError("[GetMailReward] The invitation is not for this hero");
        if (toIntOr(line.value1, 0) <= 1) return {REWARD_TYPE::HERO, choice, ""};
        return {REWARD_TYPE::HERO, std::to_string(tables.GetSelectHeroAwakeInfos(vnum).back()->vnum), "4"};
    }
    if (line.reward == REWARD_TYPE::SELECT_GRINDER) {
        GrinderInformation grinder;
        grinder.set_type = toEnum<ITEM_SET>(choice);
        grinder.grade = toEnum<ITEM_GRADE>(upper(line.value0));
        return {REWARD_TYPE::GRINDER, std::to_string(grinder.grinder_id())};
    }
    return line;
}

// Each summon scroll in a mail brings a hero, which counts for quests about summoned heroes.
static void countSummoned(UserDataManagerStandalone& player, const MailInformation& mail) {
    static constexpr std::array scrolls = {REWARD_TYPE::EVENT_SCROLL, REWARD_TYPE::JOB_SCROLL,
                                           REWARD_TYPE::SELECT_SCROLL};
    for (auto& line : *mail.rewards)
        if (std::ranges::count(scrolls, line->reward) > 0) player.CountQuests(QUEST_TYPE::SUMMON_HERO);
}

static bool isChosenItem(REWARD_TYPE kind) {
    return REWARD_TYPE::SELECT_ITEM_SWORD <= kind && kind <= REWARD_TYPE::SELECT_ITEM_RING;
}

Request<Shared<RewardInformation>> EmulatedSocialRequests::GetMailReward(
    int64_t mailID, Callback<Shared<RewardInformation>> rewardInfo,
    std::optional<std::vector<std::string>> optional_value) {
    co_await WaitForRandom();
    const auto mail = mailInfos->valueOr(mailID, nullptr);
    if (!mail || !mail->rewards) co_return;
    std::vector<std::string> choices = optional_value.value_or(std::vector<std::string>());
    choices.resize(std::max(choices.size(), 2 * mail->rewards->size()));
    std::vector<RewardInfo> lines;
    std::vector<Shared<NewItemInformation>> items;
    for (auto choice = choices.begin(); auto& line : *mail->rewards) {
        if (!isChosenItem(line->reward)) {
            lines.push_back(chosen(*line, *choice++));
            continue;
        }
        const auto type = static_cast<ITEM_TYPE>(static_cast<int>(line->reward) -
                                                 static_cast<int>(REWARD_TYPE::SELECT_ITEM_SWORD) + 1);
        const auto set = toEnum<ITEM_SET>(*choice++);
        items.push_back(CreateItemNewWithEquipmentSelectScroll(set, type, toEnum<ITEM_GRADE>(upper(line->value1)),
                                                               toIntOr(line->value0, 1), toEnum<ITEM_STAT>(*choice++),
                                                               1));
    }
    const auto reward = GiveRewards(lines);
    if (!items.empty()) {
        auto& list = reward->ITEM ? *reward->ITEM : reward->ITEM.emplace();
        list.insert(list.end(), items.begin(), items.end());
    }
    mail->isRead = mail->gotReward = true;
    mailInfos->remove(mailID);
    countSummoned(*this, *mail);
    rewardInfo(reward);
}

Request<Shared<RewardInformation>> EmulatedSocialRequests::GetMailRewards(
    std::vector<int64_t> mailIDs, Callback<Shared<RewardInformation>> rewardInfo) {
    co_await WaitForRandom();
    std::vector<RewardInfo> lines;
    std::set<int64_t> taken;
    for (int64_t id : mailIDs) {
        const auto mail = mailInfos->valueOr(id, nullptr);
        if (!mail || !mail->rewards || !taken.insert(id).second) continue;
        for (auto& line : *mail->rewards) lines.push_back(*line);
    }
    const auto reward = GiveRewards(lines); // if this throws, the mails stay
    for (int64_t id : taken) {
        const Shared<MailInformation> mail = mailInfos->at(id);
        mail->isRead = mail->gotReward = true;
        mailInfos->remove(id);
        countSummoned(*this, *mail);
    }
    rewardInfo(reward);
}

// Takes the friendship points out of all mails of friends, as far as the player can carry them.
Request<bool, Shared<std::vector<int64_t>>, Shared<RewardInformation>> EmulatedSocialRequests::GetFriendshipMailsToAll(
    Callback<bool, Shared<std::vector<int64_t>>, Shared<RewardInformation>> rewardInfo) {
    co_await WaitForRandom();
    auto ids = make<std::vector<int64_t>>();
    std::vector<RewardInfo> lines;
    for (int room = Constants::USER_FRIENDSHIPSCORE_MAX - userinfo->friendshipScore; auto& [id, mail] : *mailInfos) {
        if (!isCommunityMail(*mail)) continue;
        const RewardInfo& hearts = *mail->rewards->front();
        const int amount = toIntOr(hearts.value0, 0);
        if (amount > room) continue; // a later mail with fewer points may still fit
        room -= amount;
        ids->push_back(id);
        lines.push_back(hearts);
    }
    if (ids->empty()) {
        log::warning("FriendShip lack");
        co_return rewardInfo(false, nullptr, nullptr);
    }
    for (int64_t id : *ids) {
        Shared<MailInformation> mail = mailInfos->at(id);
        mail->isRead = mail->gotReward = true;
        mailInfos->remove(id);
    }
    rewardInfo(true, ids, GiveRewards(lines));
}

static const Translated letters([](UserDataManagerStandalone& player, const Translation& translate) {
    if (!player.mailInfos) return;
    for (auto& [id, mail] : *player.mailInfos) {
        translate(mail->title);
        translate(mail->sender_nickname);
    }
});

} // namespace game
