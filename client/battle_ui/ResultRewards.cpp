// The rewards of a battle: a list on the result, and a pop-up for each of them.
#include <algorithm>

#include "client/battle_ui/ResultScript.h"
#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/heroes/CommonHeroPopup.h"
#include "client/heroes/HeroSlot.h"
#include "client/items/CommonEtcPopup.h"
#include "client/items/CommonItemPopup.h"
#include "client/items/ItemSlot.h"
#include "client/items/RewardETCSlot.h"
#include "client/items/RuneSlot.h"
#include "client/presentation/UtilScene.h"
#include "client/records/GrinderInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TweenScale.h"

namespace game {

int ResultScript::GetGoldReward(int Gold, const ResultPendingInfo& info) {
    if (info.world != WORLD_TYPE::CULVERT && info.world != WORLD_TYPE::EXAM) return 0;
    const auto row = GameDataTable::Instance().GetStageRewardInfo(info.world, info.Act, info.Stage, info.difficult);
    return row.act != 0 && row.gold < Gold ? Gold - row.gold : 0;
}

// A reward that is counted: value0 is its number, and of a gem its grade.
struct CountedReward {
    REWARD_TYPE type{};
    std::string value0, value1;
};

static bool readKind(const std::string& name, REWARD_TYPE& kind) {
    for (REWARD_TYPE known : enumValues<REWARD_TYPE>())
        if (enumText(known) == name) {
            kind = known;
            return true;
        }
    log::warning("The reward \"{0}\" is unknown", name);
    return false;
}

static std::vector<CountedReward> soulStonesOf(const RewardInformation& reward) {
    std::vector<CountedReward> stones;
    if (!reward.SOULSTONE) return stones;
    for (auto& [name, count] : *reward.SOULSTONE)
        if (CountedReward stone; readKind(name, stone.type)) {
            stone.value0 = std::to_string(count);
            stones.push_back(stone);
        }
    return stones;
}

// Their keys name a colour and a grade: "red_3".
std::vector<ResultScript::Gem> ResultScript::GemsOf(const RewardInformation& reward) {
    std::vector<Gem> gems;
    if (!reward.GEM) return gems;
    for (auto& [key, count] : *reward.GEM) {
        const auto parts = split(key, '_');
        Gem gem{.count = count};
        if (parts.size() != 2) log::warning("The reward \"{0}\" is unknown", key);
        else if (readKind("GEM_" + upper(parts[0]), gem.type)) {
            gem.grade = parts[1];
            gems.push_back(gem);
        }
    }
    return gems;
}

// ---- The list ----

// It unfolds upwards: the list begins where its first entry does, which must have its full width by then.
static void appear(Object& slot, float delay) {
    auto& tween = slot.add<TweenScale>();
    tween.from = {1, 0, 1};
    tween.delay = delay;
    tween.duration = 0.15f;
    tween.easing = Easing::Out;
}

void ResultScript::InitializeRewardSlot(const ResultPendingInfo& info) {
    const RewardInformation& reward = *info.reward;
    const std::vector<Ref<Component>> sources{rewardEtcSlot, rewardHeroSlot, rewardItemSlot, rewardRuneSlot};
    for (auto& source : sources) setShown(source, true);
    int count = 0;
    auto add = [&count]<class Slot>(const Ref<Slot>& source, auto fill) {
        count++;
        if (!source) return;
        Object& copy = *UtilFunctions::MakeClone(&source->object());
        fill(*copy.component<Slot>());
        appear(copy, 0.25f + 0.08f * static_cast<float>(count));
    };
    auto addCounted = [&](REWARD_TYPE type, const std::string& value0, const std::string& value1 = "") {
        add(rewardEtcSlot, [&](RewardETCSlot& slot) { slot.Initialize(type, value0, value1); });
    };
    auto addAmount = [&](REWARD_TYPE type, int amount) {
        if (amount > 0) addCounted(type, std::to_string(amount));
    };

    for (auto& hero : ListOr(reward.HERO)) add(rewardHeroSlot, [&](HeroSlot& slot) { slot.Initialize(hero); });
    for (auto& item : ListOr(reward.ITEM))
        add(rewardItemSlot, [&](ItemSlot& slot) {
            slot.Initialize(item);
            const auto& upgraded = reward.ITEM_UPGRADE_BY_RUNE;
            if (upgraded && std::ranges::find(*upgraded, item->id) != upgraded->end()) slot.UpgradedByRune();
        });
    for (auto& grinder : ListOr(reward.GRINDER))
        addCounted(REWARD_TYPE::GRINDER, std::to_string(grinder->grinder_id()));
    for (auto& rune : ListOr(reward.RUNE)) add(rewardRuneSlot, [&](RuneSlot& slot) { slot.Initialize(rune); });
    addAmount(REWARD_TYPE::KEY, reward.DUNGEON_COST);
    if (reward.DUNGEON_COST_BY_RUNE > 0)
        add(rewardEtcSlot, [&](RewardETCSlot& slot) {
            slot.Initialize(REWARD_TYPE::KEY, std::to_string(reward.DUNGEON_COST_BY_RUNE), "");
            slot.GetBonusByRune();
        });
    addAmount(REWARD_TYPE::ARENA_KEY, reward.ARENA_COST);
    addAmount(REWARD_TYPE::NORMAL_SCROLL, reward.NORMAL_SCROLL);
    addAmount(REWARD_TYPE::RARE_SCROLL, reward.RARE_SCROLL);
    for (auto& stone : soulStonesOf(reward)) addCounted(stone.type, stone.value0);
    for (auto& gem : GemsOf(reward)) addCounted(gem.type, gem.grade, std::to_string(gem.count));
    addAmount(REWARD_TYPE::FRIENDSHIP, reward.FRIENDSHIP);
    addAmount(REWARD_TYPE::HONOR, reward.HONOR);
    addAmount(REWARD_TYPE::CASH, reward.CASH);
    addAmount(REWARD_TYPE::GOLDEN_TICKET, reward.GOLDEN_TICKET);
    addAmount(REWARD_TYPE::SOUL_COIN, reward.SOUL_COIN);
    addAmount(REWARD_TYPE::EVENT_ITEM_00, reward.EVENT_ITEM_00);
    for (auto& [name, amount] : reward.CURRENCY)
        if (REWARD_TYPE type; readKind(name, type)) addAmount(type, amount);
    addAmount(REWARD_TYPE::GOLD, GetGoldReward(reward.GOLD, info));

    for (auto& source : sources) setShown(source, false);
    setShown(noItemLabel, count == 0);
    setText(rewardsAmountLabel, localized("Text_BattleResult_Reward", count));
    if (rewardGrid) rewardGrid->Reposition();
    if (rewardScrollView) rewardScrollView->ResetPosition();
}

// ---- One pop-up after the other ----

Task<> ResultScript::PopupReward(Shared<RewardInformation> info, std::string, Shared<ResultPendingInfo> resultInfo) {
    const RewardInformation& reward = *info;
    std::vector<CountedReward> amounts;
    auto add = [&amounts](REWARD_TYPE type, int amount) {
        if (amount > 0) amounts.push_back({type, std::to_string(amount), ""});
    };
    add(REWARD_TYPE::NORMAL_SCROLL, reward.NORMAL_SCROLL);
    add(REWARD_TYPE::RARE_SCROLL, reward.RARE_SCROLL);
    for (auto& scroll : amounts) co_await OpenEtcPanel(scroll.type, scroll.value0);
    amounts.clear();

    for (auto& hero : ListOr(reward.HERO)) co_await OpenHeroPanel(hero);
    for (auto& item : ListOr(reward.ITEM)) co_await OpenItemPanel(item);

    amounts = soulStonesOf(reward);
    for (auto& gem : GemsOf(reward)) amounts.push_back({gem.type, gem.grade, ""});
    for (auto& grinder : ListOr(reward.GRINDER))
        amounts.push_back({REWARD_TYPE::GRINDER, std::to_string(grinder->grinder_id()), ""});
    add(REWARD_TYPE::GOLDEN_TICKET, reward.GOLDEN_TICKET);
    add(REWARD_TYPE::KEY, reward.DUNGEON_COST);
    add(REWARD_TYPE::ARENA_KEY, reward.ARENA_COST);
    add(REWARD_TYPE::FRIENDSHIP, reward.FRIENDSHIP);
    add(REWARD_TYPE::HONOR, reward.HONOR);
    add(REWARD_TYPE::CASH, reward.CASH);
    add(REWARD_TYPE::GOLD, GetGoldReward(reward.GOLD, *resultInfo));
    add(REWARD_TYPE::SOUL_COIN, reward.SOUL_COIN);
    for (auto& other : amounts) co_await OpenEtcPanel(other.type, other.value0);
}

// Above everything else, like the pop-ups of cards.
static Object* raised(Object* popup) {
    if (popup)
        for (Panel* panel : popup->allBelow<Panel>(Hidden::Include)) panel->depth += 1000;
    return popup;
}

static Task<> untilClosed(Ref<Component> popup, std::string fault) {
    if (!popup) log::warning("{0}", fault);
    while (popup && popup->object().isActive()) co_await nextFrame();
}

Task<> ResultScript::OpenHeroPanel(Shared<CharacterInformation> heroInfo) {
    Object* panel = heroPopupPanel ? raised(InstantiateToOthers(*heroPopupPanel)) : nullptr;
    auto* popup = panel ? panel->component<CommonHeroPopup>() : nullptr;
    if (popup) popup->Initialize(HeroPopupInfo{.hero = heroInfo});
    co_await untilClosed(popup, "commonHeroScript is null");
}

Task<> ResultScript::OpenItemPanel(Shared<NewItemInformation> itemInfo) {
    Object* panel = ItemPopupPanel ? raised(InstantiateToOthers(*ItemPopupPanel)) : nullptr;
    auto* popup = panel ? panel->component<CommonItemPopup>() : nullptr;
    if (popup) popup->Initialize(itemInfo);
    co_await untilClosed(popup, "commonItemScript is null");
}

Task<> ResultScript::OpenEtcPanel(REWARD_TYPE type, std::string value0) {
    Object* panel = EtcPopupPanel ? raised(InstantiateToOthers(*EtcPopupPanel)) : nullptr;
    auto* popup = panel ? panel->component<CommonEtcPopup>() : nullptr;
    if (popup) popup->Initialize(RewardInfo{type, value0, ""});
    co_await untilClosed(popup, "commonEtcScript is null");
}

} // namespace game
