// Loading, selling and growing heroes.
#include <algorithm>

#include "client/model/Belongings.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/net/Ask.h"
#include "client/net/Owned.h"
#include "client/net/requests/NetworkHeroRequests.h"
#include "client/net/requests/NetworkShopRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"

namespace game {
namespace {

struct CharInfoResult : DefaultResult {
    OrderedMap<std::string, Shared<CharacterInformation>> charInfos; // by uid
};
struct SellHeroResult : DefaultResult {
    int gold = 0;
};
struct BuySlotsResult : DefaultResult {
    int gold = 0;
    int heroSlotBuyCount = 0;
    int itemSlotBuyCount = 0;
    int storeSlotBuyCount = 0;
    int grinderSlotBuyCount = 0;
    int runeSlotBuyCount = 0;
};
struct FusionHeroResult : DefaultResult {
    int gold = 0;
    Shared<CharacterInformation> updateHero;
    bool hugeSuccess = false;
};
struct AwakeHeroResult : DefaultResult {
    int gold = 0;
    Shared<CharacterInformation> resultHero;
    Shared<UserGemInformation> gemInfo = blank;
};
struct TranscendenceResult : DefaultResult {
    Shared<CharacterInformation> new_trans_hero;
};
struct ExtractSoulStoneResult : DefaultResult {
    int gold = 0;
    Shared<SummonResourceInformation> resourceInfo;
};
struct HeroMixResult : DefaultResult {
    int gold = 0;
    Shared<CharacterInformation> hero;
};

} // namespace

// ---- Heroes who are used up ----

struct NetworkHeroRequests::Memberships {
    struct InParty {
        PARTY_TYPE type;
        int index;
        Party party;
    };
    std::vector<InParty> parties; // LAST_ACTIVE_PARTY comes last, since saving any other party overwrites it
    std::vector<std::vector<int64_t>> favorites;
    bool isRefused = false; // the server has refused to remove a hero from the favourites
};

Task<NetworkHeroRequests::Memberships> NetworkHeroRequests::LeaveFor(std::vector<int64_t> heroes) {
    Memberships left;
    if (std::ranges::any_of(heroes, [&](int64_t id) { return IsPartyMember(id); })) {
        co_await parties().GetPartyInfo(); // the parties may have changed on another device
        for (auto& [type, ofType] : *partyInfo)
            for (auto& [index, party] : ofType)
                if (party && (type == PARTY_TYPE::LAST_ACTIVE_PARTY ||
                              std::ranges::any_of(heroes, [&](int64_t id) { return party->GetPartySlot(id) != 0; })))
                    left.parties.push_back({type, index, *party});
        std::ranges::stable_partition(left.parties,
                                      [](auto& each) { return each.type != PARTY_TYPE::LAST_ACTIVE_PARTY; });
        for (int64_t id : heroes)
            if (IsPartyMember(id)) co_await ReleaseParty(id);
    }
    for (int64_t id : heroes) {
        const bool isFavorite = heroFavorites && std::ranges::any_of(*heroFavorites, [&](auto& set) {
                                    return std::ranges::count(set, id) > 0;
                                });
        if (!isFavorite || left.isRefused) continue;
        if (left.favorites.empty()) {
            co_await parties().GetFavoriteHeroes(); // the sets may have changed on another device
            if (heroFavorites) left.favorites = *heroFavorites;
        }
        co_await ReleaseFavorite(id, tiedToTask([&](bool accepted) { left.isRefused = !accepted; }));
    }
    co_return left;
}

Task<> NetworkHeroRequests::ReturnTo(Memberships old) {
    for (auto& [type, index, party] : old.parties) co_await parties().SetParty(type, index, make<Party>(party));
    for (size_t i = 0; i < old.favorites.size(); i++)
        if (heroFavorites && i < heroFavorites->size() && (*heroFavorites)[i] != old.favorites[i])
            co_await parties().EditFavoriteHeroes(static_cast<int>(i), old.favorites[i]);
}

// Sends a form that uses up heroes. A server may refuse members of parties and favourite sets, so the heroes leave
// these first. If the form is refused, they return.
template <class Result, class... Members>
Task<Shared<Result>> NetworkHeroRequests::AskToUse(std::vector<int64_t> heroes, NetworkForm form, Members... needed) {
    const Memberships left = co_await LeaveFor(heroes);
    auto answer = make<Result>();
    answer->e = "Error_Refused";
    if (!left.isRefused) answer = co_await Ask<Result>(std::move(form), needed...);
    if (!answer->r) co_await ReturnTo(left);
    co_return answer;
}

// ---- Loading and selling ----

// Call this without `reqCharIds`: the answer replaces all heroes of the player, even those who were not requested.
Request<> NetworkHeroRequests::GetCharacterInfo(std::optional<std::vector<int64_t>> reqCharIds) {
    NetworkForm form("getCharInfo");
    if (reqCharIds) form.AddField("ids[]", *reqCharIds);
    auto answer = co_await Ask<CharInfoResult>(form);
    if (!answer->r) {
        Refused(*answer);
        co_return co_await NetworkFail();
    }
    if (bFirstConnection)
        for (auto& [key, hero] : answer->charInfos) hero->bNewItem = true;
    const auto fresh = byUid(answer->charInfos);
    keepNewMarks(*charInfo, *fresh);
    // `charInfo` must stay the same list object: costsSomething() in EnterStageEntry.cpp compares pointers to it.
    *charInfo = *fresh;
    ValidateCharacterEquipments();
    bFirstConnection = false;
}

Request<> NetworkHeroRequests::SellHero(std::vector<int64_t> ids) {
    NetworkForm form("sellHero");
    form.AddField("ids[]", ids);
    auto answer = co_await AskToUse<SellHeroResult>(ids, form);
    if (!answer->r) co_return Refused(*answer);
    userinfo->gold = answer->gold;
    removeHeroes(*this, ids);
}

Request<> NetworkHeroRequests::LockHero(int64_t target, bool is_lock) {
    NetworkForm form("lockHero");
    form.AddField("target", target);
    form.AddField("lock", is_lock ? "1" : "0");
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) co_return Refused(*answer);
    if (auto hero = findOwned(charInfo, target)) hero->is_lock = is_lock;
}

Request<bool> NetworkShopRequests::BuySlots(SLOT_TYPE slotType, Callback<bool> responseSuccess) {
    NetworkForm form("buySlots");
    form.AddField("slotType", slotType);
    auto answer = co_await Ask<BuySlotsResult>(form);
    if (!answer->r) {
        Refused(*answer);
        co_return responseSuccess(false);
    }
    userinfo->gold = answer->gold;
    userinfo->heroSlotBuyCount = answer->heroSlotBuyCount;
    userinfo->itemSlotBuyCount = answer->itemSlotBuyCount;
    userinfo->storeSlotBuyCount = answer->storeSlotBuyCount;
    userinfo->grinderSlotBuyCount = answer->grinderSlotBuyCount;
    userinfo->runeSlotBuyCount = answer->runeSlotBuyCount;
    responseSuccess(true);
}

// ---- Growth. The heroes that serve as materials are gone afterwards, but the player keeps their items and runes. ----

// Unused: heroes grow by fusion.
Request<bool> NetworkHeroRequests::EnhanceHero(std::string slot, std::string materialSlot,
                                               Callback<bool> enhanceSuccess) {
    co_await nextFrame();
}

Request<bool> NetworkHeroRequests::FusionHero(int64_t target, std::vector<int64_t> materials, Callback<bool> response) {
    NetworkForm form("fusionHero");
    form.AddField("targetHero", target);
    form.AddField("materials[]", materials);
    auto answer = co_await AskToUse<FusionHeroResult>(materials, form);
    if (!answer->r && answer->e == "ERR_ALREADY_MAX_LEVEL")
        co_return co_await TellPlayer("Text_AlreadyMaxLevel", 10000, "Text_OK");
    if (!answer->r) co_return Refused(*answer);
    if (auto& hero = answer->updateHero) {
        charInfo->set(hero->id, hero);
        removeHeroes(*this, materials);
    }
    userinfo->gold = answer->gold;
    response(answer->hugeSuccess);
}

Request<> NetworkHeroRequests::PromoteHero(int64_t targetHeroId, std::vector<int64_t> materialHeroIds) {
    NetworkForm form("promoteHero");
    form.AddField("targetHeroId", targetHeroId);
    form.AddField("materialIds[]", materialHeroIds);
    auto answer = co_await AskToUse<FusionHeroResult>(materialHeroIds, form);
    if (!answer->r) co_return Refused(*answer);
    if (auto& hero = answer->updateHero) {
        charInfo->set(hero->id, hero);
        removeHeroes(*this, materialHeroIds);
    }
    userinfo->gold = answer->gold;
}

Request<int64_t> NetworkHeroRequests::AwakeHero(int64_t targetHeroId, Callback<int64_t> response) {
    NetworkForm form("heroAwaken");
    form.AddField("baseHeroId", targetHeroId);
    auto answer = co_await Ask<AwakeHeroResult>(form, &AwakeHeroResult::resultHero);
    if (!answer->r) co_return Refused(*answer);
    auto& hero = answer->resultHero;
    charInfo->remove(targetHeroId);
    charInfo->set(hero->id, hero);
    renameHero(*this, targetHeroId, hero->id);
    userinfo->gold = answer->gold;
    userGemInfo = answer->gemInfo;
    response(hero->id);
}

Request<bool, Shared<CharacterInformation>> NetworkHeroRequests::TranscendenceHero(
    int64_t target, int64_t material, Callback<bool, Shared<CharacterInformation>> response) {
    NetworkForm form("heroTrans");
    form.AddField("base", target);
    form.AddField("material", material);
    auto answer = co_await AskToUse<TranscendenceResult>({material}, form, &TranscendenceResult::new_trans_hero);
    if (!answer->r) {
        co_await TellPlayer(answer->e, 1000000, "Text_OK");
        co_return response(false, nullptr);
    }
    auto& hero = answer->new_trans_hero;
    removeHero(*this, material);
    if (auto old = findOwned(charInfo, target)) replaceHero(*this, *old, hero);
    else charInfo->set(hero->id, hero);
    co_await account().UpdateInfo();
    response(true, hero);
}

Request<Shared<CharacterInformation>> NetworkHeroRequests::HeroMix(int target_MixID, std::vector<int64_t> materials,
                                                                   Callback<Shared<CharacterInformation>> response) {
    NetworkForm form("heroMix");
    form.AddField("target", target_MixID);
    form.AddField("materials[]", materials);
    auto answer = co_await AskToUse<HeroMixResult>(materials, form, &HeroMixResult::hero);
    if (!answer->r) {
        MessageBox::Tell(answer->e);
        co_return response(nullptr);
    }
    removeHeroes(*this, materials);
    auto& hero = answer->hero;
    hero->bNewItem = true;
    charInfo->set(hero->id, hero);
    userinfo->gold = answer->gold;
    response(hero);
}

Request<bool> NetworkHeroRequests::ExtractSoulStone(std::vector<int64_t> materials, Callback<bool> response) {
    NetworkForm form("hero/extract");
    form.AddField("ids[]", materials);
    auto answer = co_await AskToUse<ExtractSoulStoneResult>(materials, form);
    if (!answer->r) {
        response(false);
        co_return co_await RefusedBox(answer->e);
    }
    userinfo->gold = answer->gold;
    if (answer->resourceInfo) {
        if (!userSummonResourceInformation) userSummonResourceInformation = make<SummonResourceInformation>();
        userSummonResourceInformation->soul_stones = answer->resourceInfo->soul_stones;
    }
    removeHeroes(*this, materials);
    response(true);
}

RECORD_FROM(CharInfoResult, DefaultResult) { FIELDS(charInfos); }
RECORD_FROM(SellHeroResult, DefaultResult) { FIELDS(gold); }
RECORD_FROM(BuySlotsResult, DefaultResult) {
    FIELDS(gold, heroSlotBuyCount, itemSlotBuyCount, storeSlotBuyCount, grinderSlotBuyCount, runeSlotBuyCount);
}
RECORD_FROM(FusionHeroResult, DefaultResult) { FIELDS(gold, updateHero, hugeSuccess); }
RECORD_FROM(AwakeHeroResult, DefaultResult) { FIELDS(gold, resultHero, gemInfo); }
RECORD_FROM(TranscendenceResult, DefaultResult) { FIELDS(new_trans_hero); }
RECORD_FROM(ExtractSoulStoneResult, DefaultResult) { FIELDS(gold, resourceInfo); }
RECORD_FROM(HeroMixResult, DefaultResult) { FIELDS(gold, hero); }

} // namespace game
