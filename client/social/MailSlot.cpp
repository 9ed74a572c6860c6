#include "client/social/MailSlot.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/items/RewardIcon.h"
#include "client/items/RewardSlot.h"
#include "client/model/Mails.h"
#include "client/model/UserDataManager.h"
#include "client/records/SocialRecords.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

std::string MailSlot::Localised(const std::string& text) {
    return Localization::has(text) ? localized(text) : withoutCodes(text);
}

std::string MailSlot::ConvertTitleToString(MailInformation& mail) {
    for (const char* key : {"Text_Mail_Reward_Heart", "TEXT_FRIENDSHIP_MAIL", "TEXT_MAXLEVEL_MAIL"})
        if (mail.title == key) return localized(mail.title, SenderName(mail));
    return Localised(mail.title);
}

// Returns the sender's name as it is shown. Mails from the game have the key of a text as sender. Names of players
// can't be mistaken for such keys, since they are shorter.
std::string MailSlot::SenderName(const MailInformation& mail) {
    constexpr int LongestName = 8;
    const std::string& sender = mail.sender_nickname;
    const bool isKey = sender.starts_with("Text_") && characterCount(sender) > LongestName;
    return isKey ? Localised(sender) : withoutCodes(sender);
}

std::string MailSlot::RemainTimeText(const MailInformation& mail) {
    const TimeSpan left = mail.ExpiredTS - UserDataManager::Now();
    const std::string days = left.days() >= 1 ? localized("Text_Mail_Days", left.days()) : "";
    const std::string hours = left.hours() >= 1 ? localized("Text_Mail_Hours", left.hours()) : "";
    const std::string minutes = days.empty() ? localized("Text_Mail_Minutes", std::max(left.minutes(), 1)) : "";
    return localized("Text_Mail_RemainTime", days, hours, minutes);
}

Ref<Texture> MailSlot::SenderFace(const MailInformation& mail) {
    if (mail.leader_vnum < 1) return LoadFaceIcons().GetIcon("etc/system_face");
    const GameDataTable& tables = GameDataTable::Instance();
    if (const auto hero = tables.GetHeroInfo(mail.leader_vnum); hero && mail.leader_cnum >= 1)
        if (auto face = LoadFaceIcons().GetFace(format("C{0:D6}_{1}", mail.leader_cnum, hero->Name))) return face;
    return LoadFaceIcons().GetFace(RewardIcon(REWARD_TYPE::HERO, std::to_string(mail.leader_vnum), ""));
}

// A mail about a hero who has reached the highest level is shown as if this hero had sent it.
static void nameHero(MailInformation& mail) {
    if (mail.title != "TEXT_MAXLEVEL_MAIL" || !mail.rewards || mail.rewards->empty()) return;
    const int vnum = toIntOr(mail.rewards->front()->value1, 0);
    if (const auto hero = GameDataTable::Instance().GetHeroInfo(vnum)) mail.sender_nickname = localized(hero->NAME());
    mail.leader_vnum = vnum;
}

void MailSlot::Initialize(const Shared<MailInformation>& mail) {
    mailInfo = mail;
    bExpired = false;
    nameHero(*mail);
    setText(title, ConvertTitleToString(*mail));
    setText(senderLabel, SenderName(*mail));
    const size_t rewards = hasGifts(*mail) ? mail->rewards->size() : 0;
    setShown(noReward, rewards == 0);
    setShown(deleteButton, rewards == 0);
    setShown(receiveButton, rewards > 0);
    setShown(multiReward, rewards > 1);
    setShown(rewardSlot, rewards == 1);
    if (rewards == 1 && rewardSlot) {
        const RewardInfo& reward = *mail->rewards->front();
        rewardSlot->Initialize(reward.reward, reward.value0, reward.value1, true);
    }
    setTexture(leaderFace, nullptr);
    UpdateSenderLeaderFace();
    UpdateRemainTime();
}

void MailSlot::onFrame() {
    if (!mailInfo || bExpired) return;
    UpdateRemainTime();
    UpdateSenderLeaderFace();
}

void MailSlot::UpdateSenderLeaderFace() {
    if (leaderFace && !leaderFace->texture) leaderFace->texture = SenderFace(*mailInfo);
}

void MailSlot::UpdateRemainTime() {
    setShown(newMark, !mailInfo->isRead);
    if (!mailInfo->EXPIRED()) return setText(remainTime, RemainTimeText(*mailInfo));
    bExpired = true;
    object().sendUp("MailExpired", Ref<MailSlot>(this));
}

REGISTER(MailSlot, Component) {
    FIELDS(title, senderLabel, remainTime, leaderFace, rewardSlot, multiReward, noReward, receiveButton, deleteButton,
           newMark, chosenMark);
}

} // namespace game
