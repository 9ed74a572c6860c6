/*
 * Keeps the bar at the top of the lobby up to date by polling: a task started in onStarted calls
 * RefreshInfo twice a second, which copies the player's purses, currencies, identity, locks and
 * mail mark into the labels. Other screens choose which groups of the bar are visible through the
 * Toggle and Expression methods. Both sides share allOffMode and the visibility of the groups, and
 * GetView and SetView save and restore that state.
 */
#include "client/lobby/MyInfoScript.h"

#include <algorithm>

#include "client/assets/AssetBundleManager.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Levels.h"
#include "client/data/UtilTexts.h"
#include "client/lobby/MyInfoPopup.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/BattleKind.h"
#include "client/model/Belongings.h"
#include "client/model/LobbyMenu.h"
#include "client/model/Money.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/NameLabel.h"
#include "engine/base/Format.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Set.h"

namespace game {

void MyInfoScript::onStarted() { Restart(); }

void MyInfoScript::Restart() { start(RefreshProcess()); }

Task<> MyInfoScript::RefreshProcess() {
    while (true) {
        // The refresh comes before the wait, so the bar is filled at once and not after half a
        // second. The loop has no exit of its own.
        RefreshInfo();
        co_await seconds(0.5);
    }
}

std::string MyInfoScript::InsertComma(int64_t amount) { return UtilFunctions::GetMoneyUnit(amount); }

static void setTexts(const std::vector<Ref<Label>>& labels, const std::string& text) {
    for (auto& label : labels) setText(label, text);
}

// ---- Refreshing ----

void MyInfoScript::RefreshInfo() {
    // Visibility is settled before the check for user data, so the groups are hidden for a visit
    // even while there is nothing to write into them.
    const bool isHidden = LobbyMenu::bVisitOtherUserMode || allOffMode;
    for (auto& group : {infoObjectContainer, etcContainer, costContainer}) setShown(group, !isHidden);
    UserDataManager* player = UserDataManager::Instance.get();
    // The steps below rely on this check: ShowIdentity, for one, uses userinfo without looking
    // whether it is there.
    if (!player || !player->userinfo) return;
    const UserInfo& self = *player->userinfo;

    ShowPurse(dungeonCostLabel, refreshTimeLabel, purseOf(*player, "KEY"));
    ShowPurse(arenaCostLabel, refreshTimeAreanLabel, purseOf(*player, "ARENA_KEY"));
    ShowPurse(adventCostLabel, refreshTimeAdventLabel, purseOf(*player, "ADVENT_KEY"));
    setTexts(goldenCatCostLabel, UtilFunctions::GetMoneyUnit(self.goldenticket));
    setTexts(soulCoinLabel, UtilFunctions::GetMoneyUnit(self.soulcoin));
    setText(goldLabel, InsertComma(self.gold));
    setText(crystalLabel, InsertComma(self.cash));
    setText(honorLabel, InsertComma(self.honor));
    setText(friendshipScoreLabel, InsertComma(self.friendshipScore));
    setText(guildPointLabel, format("{0:N0}/{1:N0}", self.guildPoint, Constants::USER_GUILDPOINTMAX));
    ShowIdentity();
    LabelCountMaxColor();
    CheckTutorialLockIcons();
    UpdateMailNewInfo();
}

// Writes the amount and, while the purse isn't full, the time until the next unit. With 3 of 5
// keys and the next one due in 4 minutes and 7 seconds, the labels read "3/5" and "04:07". At 5 of
// 5 the time labels are switched off. A bar without counters for this purse skips its times too.
void MyInfoScript::ShowPurse(const Labels& counters, const Labels& times, const Purse& purse) {
    if (counters.empty()) return;
    setTexts(counters, format("{0}/{1}", purse.amount(), purse.most()));
    const TimeSpan left = purse.next() - UserDataManager::Now();
    // The next unit is due, so the costs are to be brought up to date and the time labels are left
    // alone; otherwise they would show zero or a negative time. A later pass writes the new time.
    if (!purse.isFull() && left <= TimeSpan()) return user().SimultedUpdateCosts();
    for (auto& time : times) setEnabled(time, !purse.isFull());
    if (!purse.isFull()) setTexts(times, format("{0:D2}:{1:D2}", left.minutes(), left.seconds()));
}

void MyInfoScript::ShowIdentity() {
    const auto& player = user();
    const UserInfo& self = *player.userinfo;
    // `visited` is null in the player's own town, and also during a visit for which
    // visitOtherUserFI isn't set. In both cases the player's own data is shown.
    const auto visited = LobbyMenu::bVisitOtherUserMode ? WorldMapScript::visitOtherUserFI : nullptr;
    const int level = visited ? visited->level : self.level, exp = visited ? visited->exp : self.exp;
    setName(nameLabel, visited ? visited->name : self.username);
    setText(levelLabel, format("Lv.{0}", level));
    const GameDataTable& tables = GameDataTable::Instance();
    const bool isHighest = level >= tables.GetUserMaxLevel();
    // At least 1, because both the bar and the percentage divide by it.
    const int needed = std::max(1, tables.GetUserExpData(level)->NeedExp);
    setFill(expProgress, isHighest ? 1 : static_cast<float>(exp) / static_cast<float>(needed));
    // The 64-bit factor comes first, since 30,000,000 * 100 would overflow an int. The division
    // rounds down: 999 of 1000 gives 99%, so 100% doesn't appear before the level's need is met.
    setText(expLabel, isHighest ? "MAX" : format("{0}%", int64_t{100} * exp / needed));

    const auto leader = visited ? visited->leaderInfo : ownHero(self.leaderHeroID);
    // Without a record of the leader the portrait keeps its last picture.
    if (leader) ShowPortrait(leader->FACE());
    // The portrait's button is off during a visit, since it opens the panel of the player, not of the host.
    if (portrait) setEnabled(portrait->object().above<Button>(), !visited);
}

void MyInfoScript::ShowPortrait(const std::string& face) {
    // This is reached on each refresh, so the icon is fetched only when the face differs from the
    // last one. The face is noted after the check for `portrait`; otherwise a portrait that is set
    // later would be taken as up to date and stay without its picture.
    if (!portrait || face == loaded_portrait_tex) return;
    loaded_portrait_tex = face;
    setTexture(portrait, AssetBundleManager::GetIcon(face));
}

// Colours the counters that have reached their maximum.
void MyInfoScript::LabelCountMaxColor() {
    static const Color fullTop{1, 215 / 255.f, 93 / 255.f, 1}, fullBottom{1, 126 / 255.f, 31 / 255.f, 1};
    static const Color top{1, 1, 1, 1}, bottom{212 / 255.f, 198 / 255.f, 185 / 255.f, 1};
    auto colour = [](const Ref<Label>& label, bool isFull) {
        if (!label) return;
        // Both colours are written in either case, so a counter that drops below its maximum gets
        // its normal colours back at the next pass.
        label->color = isFull ? fullTop : top;
        label->lowerColor = isFull ? fullBottom : bottom;
    };
    // An amount above the maximum counts as full too, for example 12 where 10 is the most.
    const auto isFull = [](REWARD_TYPE type) { return owned(user(), type) >= Currency::of(type)->most; };
    using enum REWARD_TYPE;
    for (auto& label : dungeonCostLabel) colour(label, isFull(KEY));
    for (auto& label : arenaCostLabel) colour(label, isFull(ARENA_KEY));
    for (auto& label : adventCostLabel) colour(label, purseOf(user(), "ADVENT_KEY").isFull());
    for (auto& label : goldenCatCostLabel) colour(label, isFull(GOLDEN_TICKET));
    for (auto& label : soulCoinLabel) colour(label, isFull(SOUL_COIN));
    colour(goldLabel, isFull(GOLD));
    colour(friendshipScoreLabel, isFull(FRIENDSHIP));
    colour(guildPointLabel, isFull(GUILD_POINT));
}

// The icons use the same categories as the buttons: ETC, as most of the Recharge calls do, and
// BASE_TUTORIAL for mail, as OpenMail does. A change of category has to be made in both places, or
// an icon would no longer match what its button does.
void MyInfoScript::CheckTutorialLockIcons() {
    const bool isBeginner = Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC);
    for (auto& lock : LockObjects) setShown(lock, isBeginner);
    setShown(MailLockOject, Tutorial::IsLock(Tutorial::LOCK_CATEGORY::BASE_TUTORIAL));
}

void MyInfoScript::UpdateMailNewInfo() {
    if (!mailButton) return;
    // Once found, the mark is kept, which saves a search on each refresh.
    if (!newMailObject) newMailObject = mailButton->find("New");
    setShown(newMailObject, user().hasNewMailEvent());
}

// ---- Groups ----

void MyInfoScript::ShowInPlaceOfMoney(const Ref<Object>& container, bool bActive) {
    // The container and myInfoContainer take turns: showing one hides the other. If the bar lacks
    // the container, nothing changes; otherwise myInfoContainer would vanish with nothing in its
    // place. Other containers of this kind are not touched, so one must be switched off before the
    // next is switched on, or both are visible.
    if (!container) return;
    container->show(bActive);
    setShown(myInfoContainer, !bActive);
}
void MyInfoScript::ToggleArenaCost(bool bActive) { ShowInPlaceOfMoney(arenaCostContainer, bActive); }
void MyInfoScript::ToggleGoldenCatCost(bool bActive) { ShowInPlaceOfMoney(goldencatCostContainer, bActive); }
void MyInfoScript::ToggleSoulCoin(bool bActive) { ShowInPlaceOfMoney(soulCostContainer, bActive); }
void MyInfoScript::ToggleGuildPointCost(bool bActive) { ShowInPlaceOfMoney(guildPointContainer, bActive); }
void MyInfoScript::ToggleGuildWarCost(bool bActive) { ShowInPlaceOfMoney(guildWarCostContainer, bActive); }
void MyInfoScript::TogglePortrait(bool bActive) { setShown(PortraitContainer, bActive); }

void MyInfoScript::ToggleAll(bool bActive) {
    // Hiding the groups alone wouldn't last, since RefreshInfo sets three of them again at its
    // next pass and goes by this flag.
    allOffMode = !bActive;
    for (auto& group : {myInfoContainer, infoObjectContainer, costContainer, etcContainer}) setShown(group, bActive);
}

// Null hides all five counters, which SetResultExpression uses for a world whose price has no
// counter here.
void MyInfoScript::ShowOnlyCounter(const Ref<Object>& shown) {
    for (auto& counter : {honorContainer, friendshipScoreContainer, mainArenaCostContainer, mainAdventCostContainer,
                          mainGoldCatCostContainer})
        setShown(counter, counter && counter == shown);
}
void MyInfoScript::SetArenaExpression() { ShowOnlyCounter(mainArenaCostContainer); }
void MyInfoScript::SetHonorExpression() { ShowOnlyCounter(honorContainer); }
void MyInfoScript::SetFriendshipExpression() { ShowOnlyCounter(friendshipScoreContainer); }
void MyInfoScript::SetAdventExpression() { ShowOnlyCounter(mainAdventCostContainer); }
void MyInfoScript::SetResultExpression(WORLD_TYPE world) {
    // Prices are told apart by address, not by content. kindOf must therefore point to these very
    // objects; a copy with equal values would match none of them and leave no counter visible.
    const EntryPrice* price = kindOf(world).price;
    ShowOnlyCounter(price == &EntryPrice::ArenaKey       ? mainArenaCostContainer
                    : price == &EntryPrice::AdventKey    ? mainAdventCostContainer
                    : price == &EntryPrice::GoldenTicket ? mainGoldCatCostContainer
                                                         : nullptr);
}
void MyInfoScript::SetBasePortrait() {
    // Each call hides one container and shows myInfoContainer again, so the order of the list
    // doesn't matter.
    for (auto& container :
         {arenaCostContainer, goldencatCostContainer, soulCostContainer, guildPointContainer, guildWarCostContainer})
        ShowInPlaceOfMoney(container, false);
    SetArenaExpression();
}

// Notes the groups that exist and whether each is shown. allOffMode goes along, because
// RefreshInfo would otherwise overrule the restored state of three groups. A new group has to be
// added to this list, or SetView will leave it as it happens to be.
MyInfoScript::View MyInfoScript::GetView() const {
    View view{.allOffMode = allOffMode};
    for (auto& group :
         {myInfoContainer, PortraitContainer, infoObjectContainer, etcContainer, costContainer, arenaCostContainer,
          goldencatCostContainer, soulCostContainer, guildPointContainer, guildWarCostContainer, honorContainer,
          friendshipScoreContainer, mainArenaCostContainer, mainAdventCostContainer, mainGoldCatCostContainer})
        if (group) view.groups.emplace_back(group, group->isShown());
    return view;
}
void MyInfoScript::SetView(const View& view) {
    allOffMode = view.allOffMode;
    for (auto& [group, isShown] : view.groups) setShown(group, isShown);
}

void MyInfoScript::OnTopAgain() {
    // Refreshes at once, so that a change made in a panel above the bar is visible without waiting
    // for the next pass.
    RefreshInfo();
    if (!worldScript || !UserDataManager::Instance || !user().userinfo) return;
    worldScript->LockIconInit(); // updates locks and badges, since a new level can unlock features
}

REGISTER(MyInfoScript, Component) {
    FIELDS(portrait, nameLabel, levelLabel, expLabel, expProgress, dungeonCostLabel, refreshTimeLabel, arenaCostLabel,
           refreshTimeAreanLabel, adventCostLabel, refreshTimeAdventLabel, goldenCatCostLabel, soulCoinLabel, goldLabel,
           crystalLabel, honorLabel, friendshipScoreLabel, guildPointLabel, guildWarCostLabel);
    FIELDS(myInfoContainer, PortraitContainer, infoObjectContainer, etcContainer, costContainer, arenaCostContainer,
           goldencatCostContainer, soulCostContainer, guildPointContainer, guildWarCostContainer, honorContainer,
           friendshipScoreContainer, mainArenaCostContainer, mainAdventCostContainer, mainGoldCatCostContainer,
           mailButton, MailLockOject, LockObjects, worldScript, myInfoPopup, MailPrefab, ChatPrefab, OptionPrefab);
    OPERATIONS(RefreshInfo, OnTopAgain, ToggleArenaCost, ToggleGoldenCatCost, ToggleSoulCoin, ToggleGuildPointCost,
               ToggleGuildWarCost, TogglePortrait, ToggleAll, SetArenaExpression, SetHonorExpression,
               SetFriendshipExpression, SetAdventExpression, SetResultExpression, SetBasePortrait);
    OPERATIONS(OnRechargeKey, RechargeGold, OnRechargeHornor, RechargeCrystal, RechargeArenaCost,
               RechargeArenaCost_ArenaStage, RechargeAdventCost, RechargeAdventCost_AdventStage, RechargeFriendShipCost,
               RechargeGoldenCatCost, RechargeSoulCoinCost, OpenSummons, StartResourceBuy, OpenOption, OpenChat,
               OpenMail, OnMyInfoPopup);
}

} // namespace game
