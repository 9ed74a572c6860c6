#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Grinders.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/Sale.h"
#include "client/emulation/requests/EmulatedItemRequests.h"
#include "client/model/Money.h"
#include "client/records/GemInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/UserInfo.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"

namespace game {

Request<> EmulatedItemRequests::GetUserGemInformation() {
    co_await WaitForRandom();
    if (!userGemInfo) userGemInfo = make<UserGemInformation>();
    if (IsFirstGift<GemInformation>()) beginning->AddGems();
}

static REWARD_TYPE gemOf(GEM_TYPE colour) {
    return static_cast<REWARD_TYPE>(static_cast<int>(REWARD_TYPE::GEM_RED) + static_cast<int>(colour));
}

// Refining turns ten gems into one of the next grade. Decomposition is the reverse.
Request<bool> EmulatedItemRequests::RefineGem(GEM_TYPE src_type, int src_grade, bool bDecomposition,
                                              Callback<bool> response) {
    co_await WaitForRandom();
    const auto gems = userGemInfo->GetGemInformation(src_type);
    const int highest = bDecomposition ? 2 : 1, lowest = bDecomposition ? 1 : 0;
    if (!gems || src_grade < lowest || src_grade > highest) co_return response(false);
    const auto grade = static_cast<size_t>(src_grade);
    const Price price = {{gemOf(src_type),
                          bDecomposition ? Constants::DECOMPOSITION_GEM_AMOUNT : Constants::REFINE_GEM_AMOUNT,
                          src_grade + 1},
                         {REWARD_TYPE::GOLD, bDecomposition ? Constants::DECOMPOSITION_GRADE_COSTS[grade]
                                                            : Constants::REFINE_GRADE_COSTS[grade]}};
    if (!pay(*this, price)) co_return response(false);
    if (bDecomposition) gems->count.at(grade - 1) += Constants::REFINE_GEM_AMOUNT;
    else gems->count.at(grade + 1) += Constants::DECOMPOSITION_GEM_AMOUNT;
    response(true);
    co_await nextFrame();
}

Request<bool> EmulatedItemRequests::RefineRainbowGem(Callback<bool> response) {
    co_await WaitForRandom();
    Price price = {{REWARD_TYPE::GOLD, Constants::REFINE_COST_FOR_RAINBOWGEM}};
    for (GEM_TYPE colour : enumValues<GEM_TYPE>())
        if (gemOf(colour) != REWARD_TYPE::GEM_RAINBOW)
            price.push_back({gemOf(colour), Constants::EACH_GEM_MATERIAL_COUNT_FOR_RAINBOWGEM,
                             Constants::MATERIAL_GEM_GRADE_FOR_RAINBOWGEM});
    if (!pay(*this, price)) co_return response(false);
    userGemInfo->RainbowGems->count.at(0) += 1;
    response(true);
}

// ---- Grinders: whetstones that improve the options of items ----

Request<> EmulatedItemRequests::GetGrinderInformation() {
    if (!GrinderInfos->empty() || !IsFirstGift<GrinderInformation>()) co_return;
    beginning->AddWhetstones();
    co_await nextFrame();
}

Request<> EmulatedItemRequests::GrindingItem(int64_t ItemId, int64_t GrinderId) {
    co_await WaitForRandom();
    NewItemInformation& item = *newItemInfo->at(ItemId);
    if (!item.IsPossibleGrinding()) co_return log::warning("Grinding : the item impossible");
    if (item.IsMaxGrinding()) co_return log::warning("Grinding : already Value Max");
    const auto options = item.options();
    std::vector<size_t> used;
    for (size_t i = 0; i < options.size(); i++)
        if (options[i].stat != ITEM_STAT::NONE) used.push_back(i);
    if (used.empty()) co_return log::warning("Grinding : the item has no options");
    const auto kind = GameDataTable::Instance().GetGrinderInfo_Id(GrinderInfos->at(GrinderId)->grinderId);
    if (!kind) throw MissingKeyError("[GrindingItem] The grinder is not in the table");
    if (!pay(*this, {{REWARD_TYPE::GOLD, kind->GrinderGold}})) co_return log::error("Not enough gold.");

    item.GrinderCount++;
    const auto& option = options[*gameRandom().pick(used)];
    option.value_01 += GameDataTable::Instance().GetGrindingValue(option.stat, kind->grade);
    option.level_01++;
    GrinderInfos->remove(GrinderId);
    CountQuests(QUEST_TYPE::ITEM_GRINDER);
}

Request<> EmulatedItemRequests::ItemGrinderReset(int64_t ItemId) {
    co_await WaitForRandom();
    NewItemInformation& item = *newItemInfo->at(ItemId);
    if (!pay(*this, {{REWARD_TYPE::SOUL_COIN, Constants::GRINDER_RESET_PRICE}}))
        co_return log::error("Not enough soul coin.");
    item.GrinderCount = 0;
    for (auto& option : item.options()) option.value_01 = option.level_01 = 0;
}

Request<> EmulatedItemRequests::SellGrinder(std::vector<int64_t> ids) {
    co_await WaitForRandom();
    sell(
        *this, GrinderInfos, ids, [](auto& grinder) { return grinder.SellGold(); },
        [](UserDataManager& player, int64_t id) { player.GrinderInfos->remove(id); });
}

} // namespace game
