// The rewards of a battle: a list on the result, and a pop-up for each of them.
#include <algorithm>

#include "client/battle_ui/result/Improvements.h"
#include "client/battle_ui/result/ResultScript.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Levels.h"
#include "client/data/RewardKind.h"
#include "client/data/Stages.h"
#include "client/heroes/CommonHeroPopup.h"
#include "client/heroes/HeroSlot.h"
#include "client/items/CommonEtcPopup.h"
#include "client/items/CommonItemPopup.h"
#include "client/items/ItemSlot.h"
#include "client/items/RewardETCSlot.h"
#include "client/items/RuneSlot.h"
#include "client/model/BattleBonus.h"
#include "client/model/BattleKind.h"
#include "client/model/HeroUse.h"
#include "client/model/ReceivedRewards.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "client/ui/NewLevels.h"
#include "client/ui/UILoadManager.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/core/Time.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TweenScale.h"

namespace game {

int ResultScript::GetGoldReward(int Gold, const ResultPendingInfo& info) {
    if (!kindOf(info.world).isTower) return 0;
    const auto row = GameDataTable::Instance().GetStageRewardInfo(info.world, info.Act, info.Stage, info.difficult);
    return row.act == 0 ? 0 : std::max(0, Gold - raisedGold(user(), row.gold));
}

std::vector<ReceivedReward> ResultScript::ListedRewards(const ResultPendingInfo& info) {
    RewardInformation listed = *info.reward;
    listed.GOLD = GetGoldReward(listed.GOLD, info);
    listed.USER_EXP = 0;
    return rewardsIn(listed);
}

// ---- The list ----

// Lets a slot grow in height only: a growing width would shift the list, which begins at the first slot's left edge.
static void appear(Object& slot, float delay) {
    auto& tween = slot.add<TweenScale>();
    tween.from = {1, 0, 1};
    tween.delay = delay;
    tween.duration = 0.15f;
    tween.easing = Easing::Out;
}

void ResultScript::InitializeRewardSlot(const ResultPendingInfo& info) {
    auto rewards = ListedRewards(info);
    putFirst(rewards, {REWARD_TYPE::HERO, REWARD_TYPE::ITEM, REWARD_TYPE::GRINDER, REWARD_TYPE::RUNE});
    std::ranges::stable_partition(rewards, [](auto& reward) { return reward.reward != REWARD_TYPE::GOLD; });

    const std::vector<Ref<Component>> sources{rewardEtcSlot, rewardHeroSlot, rewardItemSlot, rewardRuneSlot};
    for (auto& source : sources) setShown(source, true);
    for (int count = 0; auto& reward : rewards) {
        count++;
        const RewardPopup kind = RewardKind::of(reward.reward).popup;
        const Ref<Component> source = kind == RewardPopup::Hero      ? Ref<Component>(rewardHeroSlot)
                                      : kind == RewardPopup::ItemBox ? Ref<Component>(rewardItemSlot)
                                      : kind == RewardPopup::RuneBox ? Ref<Component>(rewardRuneSlot)
                                                                     : Ref<Component>(rewardEtcSlot);
        if (!source) continue;
        Object& copy = *UtilFunctions::MakeClone(&source->object());
        if (auto* card = copy.component<SlotBase>()) card->Initialize(reward.thing);
        if (auto* card = copy.component<ItemSlot>(); card && reward.byRune) card->UpgradedByRune();
        if (auto* card = copy.component<RewardETCSlot>()) {
            card->Initialize(reward.reward, reward.value0, reward.value1);
            if (reward.byRune) card->GetBonusByRune();
        }
        appear(copy, 0.25f + 0.08f * static_cast<float>(count));
    }

    for (auto& source : sources) setShown(source, false);
    const bool isOnlyGold = rewards.empty() && info.reward->GOLD > 0;
    setShown(noItemLabel, rewards.empty());
    if (Localized* text = noItemLabel ? noItemLabel->component<Localized>() : nullptr) {
        constexpr int texts = 4; // variants of the text; the number of the stage chooses one
        text->key =
            isOnlyGold ? format("Text_Result_OnlyGold{0}", info.Stage % texts + 1) : kindOf(info.world).nothingFound;
        text->OnLocalize();
    }
    setText(rewardsAmountLabel, isOnlyGold ? "" : localized("Text_BattleResult_Reward", rewards.size()));
    if (rewardGrid) rewardGrid->Reposition();
    if (rewardScrollView) rewardScrollView->ResetPosition();
}

// ---- Pop-ups, one after the other. The player closes those of new heroes; all others close by themselves. ----

// Whether the player already knows dumplings, the food for heroes. Marks them as known, so that a pop-up explains them
// only once.
static bool isKnownFood(const CharacterInformation& hero) {
    if (hero.proto()->Job != JOB_TYPE::Exp) return false;
    const std::string told = StoredKeys::Saw("DUMPLING");
    const bool isKnown = PlayerPrefsScript::GetInt(told) != 0;
    PlayerPrefsScript::SetInt(told, 1);
    return isKnown;
}

Task<> ResultScript::PopupReward(Shared<RewardInformation>, std::string, Shared<ResultPendingInfo> resultInfo) {
    co_await TellNewHeroes(resultInfo);
    co_await TellFinds(resultInfo);
}

static Shared<CharacterInformation> newHero(const ReceivedReward& reward) {
    const auto hero = std::dynamic_pointer_cast<CharacterInformation>(reward.thing);
    return hero && CommonHeroPopup::UseOf(hero->vnum).empty() ? hero : nullptr;
}

// Whether TellHighestLevels will offer to use up this found hero, to give a hero of the party a star. Then no pop-up
// announces the found hero.
static bool isOffered(const Shared<CharacterInformation>& found, const ResultPendingInfo& info) {
    return bringsStar(*found) && std::ranges::any_of(info.players, [&](auto& player) {
               const auto hero = player.Owned();
               return hero && canReceiveStar(*hero, {found});
           });
}

Task<> ResultScript::TellNewHeroes(Shared<ResultPendingInfo> info) {
    for (auto& reward : ListedRewards(*info))
        if (const auto hero = newHero(reward); hero && !isOffered(hero, *info)) co_await OpenHeroPanel(hero);
}

Task<> ResultScript::TellFinds(Shared<ResultPendingInfo> info) {
    using enum REWARD_TYPE;
    auto rewards = ListedRewards(*info);
    std::erase_if(rewards, [](auto& reward) { return newHero(reward) != nullptr; });
    putFirst(rewards, {NORMAL_SCROLL,   RARE_SCROLL,      HERO,           ITEM,    SOULSTONE_RED, SOULSTONE_BLUE,
                       SOULSTONE_GREEN, SOULSTONE_YELLOW, SOULSTONE_GRAY, GEM_RED, GEM_BLUE,      GEM_GREEN,
                       GEM_YELLOW,      GEM_GRAY,         GEM_RAINBOW,    GRINDER, GOLDEN_TICKET, KEY,
                       ARENA_KEY,       FRIENDSHIP,       HONOR,          CASH,    GOLD,          SOUL_COIN});
    for (auto& reward : rewards) {
        if (PlayerGoesOn()) co_return;
        const bool isOnlyListed = reward.reward == RUNE || reward.reward == EVENT_ITEM_00;
        if (const auto hero = std::dynamic_pointer_cast<CharacterInformation>(reward.thing)) {
            if (!isKnownFood(*hero)) co_await OpenHeroPanel(hero);
        } else if (const auto item = std::dynamic_pointer_cast<NewItemInformation>(reward.thing)) {
            co_await OpenItemPanel(item);
        } else if (!isOnlyListed && !reward.byRune) {
            co_await OpenEtcPanel(reward);
        }
    }
}

// Puts a pop-up in front of everything else. Returns the same pop-up.
static Object* raised(Object* popup) {
    if (popup)
        for (Panel* panel : popup->allBelow<Panel>(Hidden::Include)) panel->depth += 1000;
    return popup;
}

static constexpr double timeToSee = 2.5; // seconds until a pop-up closes by itself
static constexpr double timeToCompare = 4; // seconds until the pop-up of an item closes: its text takes longer to read

// Whether the player leaves the result or has opened another screen, or the tutorial speaks. Pop-ups then close.
bool ResultScript::PlayerGoesOn() const {
    return bTransitionToWorld || Tutorial::IsPlayingTutorial() || (partyScript && partyScript->isActive()) ||
           UILoadManager::Instance().OpenPanels().size() > openPanelsBefore;
}

Task<> ResultScript::CloseAfter(Ref<InfoPopup> popup, double maxSeconds) {
    const double end = gameTime() + maxSeconds;
    while (popup && gameTime() < end && !PlayerGoesOn()) co_await nextFrame();
    if (popup) popup->SetDestroy();
}

Task<> ResultScript::OpenHeroPanel(Shared<CharacterInformation> heroInfo) {
    const bool isFood = foodPopupPanel && !CommonHeroPopup::UseOf(heroInfo->vnum).empty();
    const Ref<Object>& source = isFood ? foodPopupPanel : heroPopupPanel;
    Object* panel = source ? InstantiateToOthers(*source) : nullptr;
    const Ref<InfoPopup> popup = panel ? panel->component<InfoPopup>() : nullptr;
    if (!popup) co_return log::warning("commonHeroScript is null");
    panel->send("Initialize", HeroPopupInfo{.hero = heroInfo});
    if (isFood) co_return co_await CloseAfter(popup, timeToSee);
    raised(panel);
    hasShownNewHero = true;
    while (popup && popup->object().isActive()) co_await nextFrame();
}

Task<> ResultScript::OpenItemPanel(Shared<NewItemInformation> itemInfo) {
    Object* panel = ItemPopupPanel ? InstantiateToOthers(*ItemPopupPanel) : nullptr;
    auto* popup = panel ? panel->component<CommonItemPopup>() : nullptr;
    if (!popup) co_return log::warning("commonItemScript is null");
    popup->Initialize(itemInfo);
    co_await CloseAfter(popup, timeToCompare);
}

Task<> ResultScript::OpenEtcPanel(RewardInfo reward) {
    Object* panel = EtcPopupPanel ? InstantiateToOthers(*EtcPopupPanel) : nullptr;
    auto* popup = panel ? panel->component<CommonEtcPopup>() : nullptr;
    if (!popup) co_return log::warning("commonEtcScript is null");
    popup->Initialize(reward);
    co_await CloseAfter(popup, timeToSee);
}

// ---- The player's new level. The town announces what it unlocks. ----

Task<> ResultScript::TellNewLevels(NewLevels levels) {
    Object* panel = levelPopupPanel ? InstantiateToOthers(*levelPopupPanel) : nullptr;
    auto* popup = panel ? panel->component<CommonEtcPopup>() : nullptr;
    if (!popup) co_return;
    setText(popup->title, localized("Text_LevelUp_Title") + " " + format("Lv.{0}", levels.level));
    std::string text = localized("Text_LevelUp_Keys") + " " +
                       std::to_string(GameDataTable::Instance().GetUserExpData(levels.level)->MaxKeyValue);
    if (hasLevelGift(levels.before, levels.level)) text += "\n" + localized("Text_LevelUp_Mail");
    setText(popup->content, text);
    setText(popup->amount, format("+{0}", levels.crystals));
    co_await CloseAfter(popup, timeToSee);
}

} // namespace game
