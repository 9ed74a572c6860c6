#include "client/battle_ui/before/BattleRankingSlot.h"

#include <algorithm>

#include "client/heroes/HeroSlot.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/records/CharacterInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "client/social/FriendStageInfoSlot.h"
#include "client/ui/Medal.h"
#include "engine/widgets/Set.h"

namespace game {

void BattleRankingSlot::Initialize(Shared<DungeonRankInfo> info) {
    rankInfo = std::move(info);
    with(UserInfoSlot, [&](FriendStageInfoSlot& slot) {
        auto player = make<FriendStageInfo>();
        player->friendInfo = rankInfo->friendInfo;
        slot.Initialize(player);
    });
    setText(Rank, std::to_string(rankInfo->rank));
    setText(PlayTime, MakeTimeSpanString(rankInfo->timespan));
    ShowHeroes();
    setShown(Top10MarkObj, rankInfo->rank < 11);
    setSprite(Medal, medalOf(rankInfo->rank));
    const auto* self = UserDataManager::Instance ? user().userinfo.get() : nullptr;
    setShown(MyRankObj, rankInfo->pzguid == (self ? self->pzguid : 0));
}

void BattleRankingSlot::ShowHeroes() {
    for (const auto& slot : HeroSlots) setShown(slot, false);

    auto items = make<OrderedMap<int64_t, Shared<NewItemInformation>>>();
    for (const auto& item : rankInfo->itemInfo)
        if (item) items->set(item->id, item);
    Shared<OrderedMap<int64_t, Shared<RuneInformation>>> runes;
    if (rankInfo->runeInfo) {
        runes = make<OrderedMap<int64_t, Shared<RuneInformation>>>();
        for (const auto& rune : *rankInfo->runeInfo)
            if (rune) runes->set(rune->id, rune);
    }

    for (size_t i = 0; i < std::min(rankInfo->heroInfo.size(), HeroSlots.size()); i++) {
        const auto& hero = rankInfo->heroInfo[i];
        if (!hero) continue;
        hero->ITEMS = items;
        hero->RUNES = runes;
        with(HeroSlots[i], [&](HeroSlot& slot) {
            hero->id = 0; // with an id, the slot would show the player's own hero with this id
            slot.object().show();
            slot.Initialize(Shared<BaseInformation>(hero));
        });
    }
}

std::string BattleRankingSlot::MakeTimeSpanString(int64_t timespan) {
    using enum UtilFunctions::TimeUnit;
    std::string text;
    const auto add = [&](UtilFunctions::TimeUnit unit, int64_t number) {
        const std::string next = UtilFunctions::ShortCountOfTime(unit, number);
        text = text.empty() ? next : UtilFunctions::JoinTimes(text, next);
    };
    if (timespan >= 3600) add(Hours, timespan / 3600);
    if (timespan % 3600 >= 60) add(Minutes, timespan % 3600 / 60);
    add(Seconds, timespan % 60);
    return text;
}

void BattleRankingSlot::OnUserInfo() {
    with(UserInfoSlot, [](FriendStageInfoSlot& player) { player.OnUserInfo(); });
}

REGISTER(BattleRankingSlot, Component) {
    FIELDS(PlayTime, Rank, UserInfoSlot, HeroSlots, Top10MarkObj, MyRankObj, Medal);
    OPERATIONS(OnUserInfo);
}

} // namespace game
