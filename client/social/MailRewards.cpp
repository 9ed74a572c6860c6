// Takes the rewards out of mails and shows them.
#include <algorithm>

#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "client/data/Constants.h"
#include "client/data/RewardKind.h"
#include "client/items/CommonRewardPopup.h"
#include "client/model/LobbyMenu.h"
#include "client/model/Mails.h"
#include "client/model/Money.h"
#include "client/model/ReceivedRewards.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "client/shop/summon/CriticalSummonScript.h"
#include "client/social/MailReaderScript.h"
#include "client/social/MailScript.h"
#include "client/social/MailSlot.h"
#include "client/ui/InfoPopup.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Panel.h"

namespace game {

using Mail = Shared<MailInformation>;
using enum REWARD_TYPE;

// ---- What can be taken ----

static std::vector<RewardInfo> rewardsOf(const MailInformation& mail) {
    std::vector<RewardInfo> rewards;
    if (mail.rewards)
        for (auto& reward : *mail.rewards) rewards.push_back(*reward);
    return rewards;
}
static bool hasChoice(const MailInformation& mail) {
    return std::ranges::any_of(rewardsOf(mail), [](auto& reward) { return RewardKind::of(reward.reward).chooser; });
}
static bool hasInvitation(const MailInformation& mail) { // an EVENT_SCROLL is an invitation, which brings a hero
    return std::ranges::count(rewardsOf(mail), EVENT_SCROLL, &RewardInfo::reward) > 0;
}

static int heroesIn(const MailInformation& mail) {
    return static_cast<int>(std::ranges::count(rewardsOf(mail), SLOT_TYPE::HERO,
                                               [](auto& reward) { return RewardKind::of(reward.reward).room; }));
}
static bool hasRoomFor(int heroes) { return heroes == 0 || heroes <= user().HeroSlotEmptyCount(); }

// Returns true and shows a message if the player is visiting another town. He can't take rewards then, because the
// loaded heroes and items belong to the host.
static bool refusesDuringVisit() {
    if (LobbyMenu::bVisitOtherUserMode) MessageBox::Tell("Text_Mail_NotOnVisit", "Text_OK");
    return LobbyMenu::bVisitOtherUserMode;
}

// ---- One mail ----

void MailScript::OnMailReceiveForMailSlot(MailSlot* line) { OnMailReceive(line->mailInfo); }
void MailScript::OnMailReceive(const Mail& mail) {
    if (!isRecieving && !refusesDuringVisit()) start(MailReceiveProcess(mail));
}

// For each reward that offers a choice, opens a screen on which the player chooses and receives the reward.
static Task<> choose(Mail mail, Ref<Object> mails) {
    for (auto& reward : std::vector(*mail->rewards)) {
        const char* screen = RewardKind::of(reward->reward).chooser;
        if (!screen) continue;
        const Ref<Object> panel = OpenScreen(screen, mail);
        if (panel && mails) raiseAbove(*panel, *mails); // in a battle, the mailbox would cover the panel
        if (!panel) co_await MessageBox::Tell("Text_NotYet");
        co_await until([&] { return !panel || !panel->isActive(); });
        if (!user().mailInfos->contains(mail->id)) co_return; // all rewards have been taken
    }
}

static Task<> revealHeroes(std::vector<Shared<CharacterInformation>> heroes) {
    PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager();
    const Ref<Object> prefab = panels ? panels->GetPrefab("CriticalSummon") : nullptr;
    for (auto& hero : heroes) {
        const Ref<Object> entrance =
            prefab ? CriticalSummonScript::Show(*prefab, hero, SUMMON_TYPE::EVENT_SCROLL) : Ref<Object>();
        co_await until([&] { return !entrance || !entrance->isActive(); });
    }
}

Task<> MailScript::MailReceiveProcess(Mail mail) {
    const During receiving(isRecieving);
    const std::string why = whyNotCarry(user(), rewardsOf(*mail));
    const bool hasRoom = hasRoomFor(heroesIn(*mail));
    if (!why.empty()) MessageBox::Tell(why, "Text_OK");
    if (!hasRoom) MessageBox::Tell("Text_HeroFull_Message", {}, 100000);
    if (!why.empty() || !hasRoom) co_return;

    auto& player = user();
    auto reward = make<RewardInformation>();
    const bool isChosen = hasChoice(*mail);
    {
        BusySign busy;
        co_await player.social().ReadMail(mail->id);
        if (!isChosen)
            if (auto received = co_await player.social().GetMailReward(mail->id)) reward = received;
    }
    RemoveGoneMails();
    if (isChosen) {
        co_await choose(mail, &object());
        co_return Initialize(); // the list may have changed meanwhile
    }
    if (hasInvitation(*mail))
        co_await revealHeroes(
            std::exchange(reward->HERO, std::nullopt).value_or(std::vector<Shared<CharacterInformation>>()));
    co_await ShowReceived(reward);
}

// ---- All mails of a tab ----

void MailScript::OnMailReceiveAll() {
    if (slotList.empty() || isReceiveAll || refusesDuringVisit()) return;
    start(currentCategory == MAIL_CATEGORY::EMAIL_COMMUNITY ? AllMailRecieveHeartProcess() : AllMailRecieveProcess());
}

// Whether "take all" includes this mail. Mails with a choice or an invitation are taken one by one.
static bool isTakenWithAll(const MailInformation& mail) {
    return hasGifts(mail) && !hasChoice(mail) && !hasInvitation(mail);
}

Task<> MailScript::AllMailRecieveProcess() {
    const During receiving(isReceiveAll);
    std::vector<int64_t> ids;
    std::vector<std::string> reasons;
    auto addReason = [&](const std::string& why) {
        if (std::ranges::find(reasons, localized(why)) == reasons.end()) reasons.push_back(localized(why));
    };
    int heroes = 0;
    std::vector<RewardInfo> rewards;
    for (const Mail& mail : slotList) {
        if (!isTakenWithAll(*mail)) continue;
        std::vector<RewardInfo> more = rewards;
        for (auto& reward : rewardsOf(*mail)) more.push_back(reward);
        if (const std::string why = whyNotCarry(user(), more); !why.empty()) {
            addReason(why);
        } else if (!hasRoomFor(heroes + heroesIn(*mail))) {
            addReason("Text_HeroFull_Message");
        } else {
            heroes += heroesIn(*mail);
            rewards = std::move(more);
            ids.push_back(mail->id);
        }
    }
    if (reasons.empty() && ids.empty()) addReason("Text_Mail_OneByOne");
    if (!reasons.empty()) MessageBox::Tell(joined(reasons, "\n"), "Text_OK", 100000);
    if (ids.empty()) co_return;
    Shared<RewardInformation> reward;
    {
        BusySign busy;
        reward = co_await user().social().GetMailRewards(ids);
    }
    const size_t before = slotList.size();
    RemoveGoneMails();
    if (!reward) co_return; // GetMailRewards has shown the error
    if (slotList.size() == before && rewardsIn(*reward).empty()) co_await MessageBox::Tell("Error_Refused");
    else co_await ShowReceived(reward);
}

Task<> MailScript::AllMailRecieveHeartProcess() {
    const During receiving(isReceiveAll);
    auto& player = user();
    if (player.userinfo->friendshipScore == Constants::USER_FRIENDSHIPSCORE_MAX) {
        co_await MessageBox::Tell("Text_GetFail_Friendship", "Text_OK", 16000);
        co_return;
    }
    const FailureNotice failure;
    bool isDone = false;
    Shared<std::vector<int64_t>> ids;
    Shared<RewardInformation> reward;
    {
        BusySign busy;
        std::tie(isDone, ids, reward) = co_await player.social().GetFriendshipMailsToAll();
    }
    RemoveGoneMails();
    const bool fits =
        std::ranges::any_of(slotList, [&](auto& mail) { return whyNotCarry(player, rewardsOf(*mail)).empty(); });
    if (!isDone || !reward || reward->FRIENDSHIP == 0) {
        const char* why = slotList.empty() ? "Text_FriendShipScore_Fail"
                          : fits           ? "Error_Refused"
                                           : "Text_GetFail_Friendship";
        co_return co_await failure.Tell(why, "Text_OK", 16000);
    }
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_SendFriendship);
    std::string received = localized("Text_FriendShipScore_AllGet", reward->FRIENDSHIP);
    if (!slotList.empty() && !fits) received += "\n" + localized("Text_FriendShipScore_Rest");
    co_await MessageBox::Tell(received, "Text_OK", 16000);
}

// ---- Showing the rewards ----

Task<> MailScript::ShowReceived(Shared<RewardInformation> reward) {
    RewardInformation others = *reward; // items, whetstones and runes are shown one by one below
    others.ITEM.reset();
    others.GRINDER.reset();
    others.RUNE.reset();
    const auto all = rewardsIn(others);
    std::vector<RewardInfo> received(all.begin(), all.end());
    // Heroes come last, since there can be so many that they hide everything else.
    std::ranges::stable_partition(received, [](auto& each) { return each.reward != HERO; });
    if (!received.empty())
        if (const Ref<Object> popup = UtilFunctions::CreateCommonRewardPopup(object())) {
            popup->component<CommonRewardPopup>()->Initialize(received, localized("Text_Mail_Received"));
            co_await until([&] { return !popup || !popup->isActive(); });
        }
    if (reward->ITEM) co_await OpenRewardItemGachaPopup(*reward->ITEM);
    if (reward->GRINDER) co_await OpenRewardGrinderGachaPopup(*reward->GRINDER);
    if (reward->RUNE) co_await OpenRewardRuneGachaPopup(*reward->RUNE);
    co_await user().LevelUpResult();
}

template <class T>
static Task<> showBox(Ref<Object> prefab, T thing) {
    const Ref<Object> popup = InfoPopup::Open(prefab);
    if (!popup) co_return;
    popup->send("Initialize", thing, Receiver::Required);
    co_await until([&] { return !popup || !popup->isActive(); });
}

Task<> MailScript::OpenRewardItemGachaPopup(std::vector<Shared<NewItemInformation>> items) {
    for (auto& item : items) co_await showBox(itemPopup, item);
}
Task<> MailScript::OpenRewardGrinderGachaPopup(std::vector<Shared<GrinderInformation>> grinders) {
    for (auto& grinder : grinders)
        co_await showBox(etcPopup, RewardInfo{GRINDER, std::to_string(grinder->grinder_id())});
}
Task<> MailScript::OpenRewardRuneGachaPopup(std::vector<Shared<RuneInformation>> runes) {
    for (auto& rune : runes) co_await showBox(runePopup, rune);
}

} // namespace game
