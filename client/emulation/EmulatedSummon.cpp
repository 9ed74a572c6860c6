#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Shop.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/ShopRecords.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"

namespace game {

static size_t soulStoneOf(PROPERTY_TYPE element) {
    switch (element) {
        case PROPERTY_TYPE::Water: return 1;
        case PROPERTY_TYPE::Forest: return 2;
        case PROPERTY_TYPE::Light: return 3;
        case PROPERTY_TYPE::Dark: return 4;
        default: return 0;
    }
}

static Row<CHeroData> summonedKind(int vnum) {
    auto kind = GameDataTable::Instance().GetHeroInfo(vnum);
    if (!kind) throw MissingKeyError(format("[SummonHero] There is no hero {0}", vnum));
    return kind;
}

Shared<CharacterInformation> UserDataManagerStandalone::SummonWithSoulStones(int vnum) {
    const auto kind = summonedKind(vnum);
    const int summoned = heroSoulStoneInfos ? heroSoulStoneInfos->valueOr(vnum, 0) : 0;
    userSummonResourceInformation->soul_stones.at(soulStoneOf(kind->Prop)) -= GetNeedSoulStoneCount(vnum);
    auto hero = CreateHero(vnum, 1);
    if (heroSoulStoneInfos) heroSoulStoneInfos->set(vnum, summoned + 1);
    return hero;
}

// The scrolls are numbered from 0, by the colour of their soul stones.
Shared<CharacterInformation> UserDataManagerStandalone::SummonWithSoulStoneScroll(int scroll) {
    const auto product = static_cast<PRODUCT_TYPE>(static_cast<int>(PRODUCT_TYPE::SOULSTONE_SCROLL_1) + scroll);
    const auto contents = GameDataTable::Instance().GetShopGachaDatas(product);
    if (contents.empty() || contents[0]->RewardValues.empty())
        throw MissingKeyError(format("[SummonHero] {0} has no hero", enumText(product)));
    const auto kind = summonedKind(contents[0]->RewardValues[0]);
    userSummonResourceInformation->soul_stones.at(static_cast<size_t>(scroll)) -= 100;
    return CreateHero(kind->vnum, kind->StartStarRate);
}

Request<ListOf<CharacterInformation>, ListOf<NewItemInformation>, Shared<std::vector<int>>, Shared<std::vector<int>>>
UserDataManagerStandalone::SummonHero(SUMMON_TYPE type, int targetVnum,
                                      Callback<ListOf<CharacterInformation>, ListOf<NewItemInformation>,
                                               Shared<std::vector<int>>, Shared<std::vector<int>>>
                                          response,
                                      bool IsCommonCamera) {
    co_await WaitForRandom();
    auto heroes = make<std::vector<Shared<CharacterInformation>>>();
    auto items = make<std::vector<Shared<NewItemInformation>>>();
    auto summon = [&](int count, int fewestStars, int belowStars) {
        for (int i = 0; i < count; i++) heroes->push_back(CreateHero(0, gameRandom().range(fewestStars, belowStars)));
    };
    switch (type) {
        case SUMMON_TYPE::NORMAL_SCROLL:
        case SUMMON_TYPE::FRIEND_SCROLL: summon(1, 1, 3); break;
        case SUMMON_TYPE::RARE_SCROLL: summon(1, 3, 4); break;
        case SUMMON_TYPE::CRYSTAL_SCROLL: summon(1, 3, 5); break;
        case SUMMON_TYPE::CRYSTAL_SCROLL_10:
        case SUMMON_TYPE::CRYSTAL_SCROLL_10_1: summon(11, 3, 5); break;
        case SUMMON_TYPE::JOB_SCROLL_HEALER:
        case SUMMON_TYPE::JOB_SCROLL_TANKER:
        case SUMMON_TYPE::JOB_SCROLL_MELEE:
        case SUMMON_TYPE::JOB_SCROLL_RANGED:
        case SUMMON_TYPE::JOB_SCROLL_SUPPORT: summon(1, 4, 5); break;
        case SUMMON_TYPE::SOUL_STONE: heroes->push_back(SummonWithSoulStones(targetVnum)); break;
        case SUMMON_TYPE::SOULSTONE_SCROLL_1:
        case SUMMON_TYPE::SOULSTONE_SCROLL_2:
        case SUMMON_TYPE::SOULSTONE_SCROLL_3:
        case SUMMON_TYPE::SOULSTONE_SCROLL_4:
        case SUMMON_TYPE::SOULSTONE_SCROLL_5:
            heroes->push_back(
                SummonWithSoulStoneScroll(static_cast<int>(type) - static_cast<int>(SUMMON_TYPE::SOULSTONE_SCROLL_1)));
            break;
        case SUMMON_TYPE::FRIEND_ITEM_SCROLL:
            items->push_back(CreateItemNew(ITEM_SET::SetATK, ITEM_TYPE::PLATE, ITEM_GRADE::MAGIC, 2, 1));
            newItemInfo->set(items->back()->id, items->back());
            break;
        default: break;
    }
    CountQuests(QUEST_TYPE::SUMMON_HERO, static_cast<int>(heroes->size()));
    response(heroes, items, nullptr, nullptr);
}

Request<Shared<NewItemInformation>> UserDataManagerStandalone::SummonItem(
    SUMMON_TYPE type, Callback<Shared<NewItemInformation>> response) {
    co_await WaitForRandom();
    auto item = CreateItemNew(ITEM_SET::SetATK, ITEM_TYPE::SWORD, ITEM_GRADE::HEROIC, 2, 1);
    newItemInfo->set(item->id, item);
    response(item);
}

Request<> UserDataManagerStandalone::GetUserSummonResourceInformation() {
    co_await WaitForRandom();
    if (!userSummonResourceInformation) userSummonResourceInformation = make<SummonResourceInformation>();
    if (!userSummonEventInformation) userSummonEventInformation = make<SummonEventInformation>();
    userSummonResourceInformation->normal_scroll = 100;
    userSummonResourceInformation->rare_scroll = 100;
    userSummonResourceInformation->soul_stones.assign(5, 99);
    userSummonEventInformation->summonEventStartDate = Today();
    userSummonEventInformation->summonEventEndDate = Today().addDays(7);
}

} // namespace game
