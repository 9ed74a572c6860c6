// Heroes and equipment of other players. These requests do not change the player's own data.
#include <algorithm>

#include "client/net/Ask.h"
#include "client/net/Owned.h"
#include "client/net/PartyResults.h"
#include "client/net/requests/NetworkSocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RuneInformation.h"
#include "client/ui/MessageBox.h"

namespace game {
namespace {

template <class T>
using ByText = OrderedMap<std::string, Shared<T>>;

struct OtherUserInfoResult : DefaultResult {
    Shared<FriendInformation> userInfo;
    Shared<CharacterInformationFriend> leader_info;
    ByText<CharacterInformation> charInfos;
    ByText<NewItemInformation> itemInfos;
    ByText<RuneInformation> runeInfos;
    Shared<Party> lastActiveParty;
    int exp = 0;
    int heroSlots = 0;
    int itemSlots = 0;
    int grinderSlots = 0;
    int runeSlots = 0;
};
// Servers answer in one of two forms: with maps by uid, or with lists. The lists are used if heroInfo is not empty.
struct FriendLeaderInfoResult : DefaultResult {
    Shared<CharacterInformationFriend> leader;
    ByText<NewItemInformation> items;
    ByText<RuneInformation> runes;
    std::vector<Shared<CharacterInformationFriend>> heroInfo;
    std::vector<Shared<NewItemInformation>> itemInfo;
    std::vector<Shared<RuneInformation>> runeInfo;
};
struct FriendPartyInformationResult : DefaultResult {
    ByText<CharacterInformation> heroInfo;
    ByText<NewItemInformation> itemInfo;
    ByText<RuneInformation> runeInfo;
    Shared<PartyInformation> partyInfo;
};

template <class T>
ById<T> byOwnId(const ByText<T>& things) {
    auto all = make<OrderedMap<int64_t, Shared<T>>>();
    for (auto& [key, thing] : things) all->set(thing->id, thing);
    return all;
}

} // namespace

Request<Shared<FriendInformation>, ById<CharacterInformation>, Shared<Party>> NetworkSocialRequests::GetUserInfo(
    int64_t pzguid, Callback<Shared<FriendInformation>, ById<CharacterInformation>, Shared<Party>> response) {
    NetworkForm form("getUserInfo");
    form.AddField("target", pzguid);
    auto answer = co_await Ask<OtherUserInfoResult>(form);
    if (answer->r) {
        auto items = byOwnId(answer->itemInfos);
        auto runes = byOwnId(answer->runeInfos);
        auto heroes = byOwnId(answer->charInfos);
        for (auto& [id, hero] : *heroes) equip(*hero, items, runes);
        const auto info = answer->userInfo ? answer->userInfo : make<FriendInformation>();
        info->pzguid = pzguid;
        info->level = std::max(1, info->level);
        info->leaderInfo = answer->leader_info;
        info->exp = answer->exp;
        info->heroSlots = answer->heroSlots;
        info->itemSlots = answer->itemSlots;
        info->grinderSlots = answer->grinderSlots;
        info->runeSlots = answer->runeSlots;
        auto party = answer->lastActiveParty;
        if (const auto& leader = info->leaderInfo; !party && leader && heroes->contains(leader->id))
            party = make<Party>(0, std::vector{leader->id}); // else the town of this player would be empty
        response(info, heroes, party);
    } else {
        response(nullptr, nullptr, nullptr);
        Refused(*answer);
        MessageBox::Tell(answer->e);
    }
    co_await nextFrame();
}

Request<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> NetworkSocialRequests::
    GetFriendLeaderInfo(
        int64_t friend_pzguid,
        Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) {
    NetworkForm form("getFriendLeaderInfo");
    form.AddField("friend_pzguid", friend_pzguid);
    auto answer = co_await Ask<FriendLeaderInfoResult>(form);
    if (!answer->r) {
        ShowRefused(*answer);
        co_return response(nullptr, nullptr, nullptr);
    }
    const bool hasLists = !answer->heroInfo.empty();
    const auto hero = hasLists ? answer->heroInfo[0] : answer->leader;
    const auto items = hasLists ? byOwnId(answer->itemInfo) : byUid(answer->items);
    const auto runes = hasLists ? byOwnId(answer->runeInfo) : byUid(answer->runes);
    if (hero) equip(*hero, items, runes);
    response(hero, items, runes);
}

Request<ById<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>, Shared<PartyInformation>>
NetworkSocialRequests::GetFriendPartyInformation(
    int64_t targetPZGUID,
    Callback<ById<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>, Shared<PartyInformation>>
        response) {
    NetworkForm form("getFriendPartyInfo");
    form.AddField("target", targetPZGUID);
    auto answer = co_await Ask<FriendPartyInformationResult>(form);
    if (!answer->r) co_return Refused(*answer);
    response(byUid(answer->heroInfo), byUid(answer->itemInfo), byUid(answer->runeInfo), answer->partyInfo);
}

RECORD_FROM(OtherUserInfoResult, DefaultResult) {
    FIELDS(userInfo, leader_info, charInfos, itemInfos, runeInfos, lastActiveParty, exp, heroSlots, itemSlots,
           grinderSlots, runeSlots);
}
RECORD_FROM(FriendLeaderInfoResult, DefaultResult) { FIELDS(leader, items, runes, heroInfo, itemInfo, runeInfo); }
RECORD_FROM(FriendPartyInformationResult, DefaultResult) { FIELDS(heroInfo, itemInfo, runeInfo, partyInfo); }

} // namespace game
