// Costumes, and the player's favourite heroes.
#include "client/net/Ask.h"
#include "client/net/Owned.h"
#include "client/net/requests/NetworkHeroRequests.h"
#include "client/net/requests/NetworkPartyRequests.h"
#include "client/records/CharacterInformation.h"

namespace game {
namespace {

struct CostumeInfoResult : DefaultResult {
    std::vector<Shared<CostumeInformation>> costumeInfo;
};
struct GetFavoriteResult : DefaultResult {
    std::vector<std::vector<std::string>> favoritePartyInfo; // for each slot the uids of its heroes
};

} // namespace

Request<> NetworkHeroRequests::GetCostumeInformation() {
    auto answer = co_await Ask<CostumeInfoResult>(NetworkForm("getCostumeInfo"));
    if (!answer->r) co_return Refused(*answer);
    costumeInfos = make<std::vector<Shared<CostumeInformation>>>(answer->costumeInfo);
}

Request<> NetworkHeroRequests::RequestChangeCostumeState(int64_t target, CostumeState costumeState) {
    NetworkForm form("hero/setShowStyle");
    form.AddField("target", target);
    form.AddField("show_style", costumeState);
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) co_return Refused(*answer);
    if (auto hero = findOwned(charInfo, target)) hero->show_style = costumeState;
}

Request<> NetworkHeroRequests::RequestEquipCostume(int64_t target, int costumeID) {
    NetworkForm form("equipCostume");
    form.AddField("target", target);
    form.AddField("costume_id", costumeID);
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) co_return Refused(*answer);
    if (auto hero = findOwned(charInfo, target)) hero->cnum = costumeID;
}

// ---- Favourites. The server numbers the slots from 1. ----

Request<> NetworkPartyRequests::GetFavoriteHeroes() {
    auto answer = co_await Ask<GetFavoriteResult>(NetworkForm("party/getFavorite"));
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    heroFavorites.emplace();
    for (auto& slot : answer->favoritePartyInfo) {
        auto& heroes = heroFavorites->emplace_back();
        for (auto& text : slot) {
            if (auto uid = tryInt64(text)) heroes.push_back(*uid);
            else log::error("Invalid uid \"{0}\"", text);
        }
    }
}

Request<bool> NetworkPartyRequests::EditFavoriteHeroes(int slotIndex, std::vector<int64_t> favoriteHeroes,
                                                       Callback<bool> response) {
    NetworkForm form("party/setFavorite");
    form.AddField("favoriteNum", slotIndex + 1);
    form.AddField("party[]", favoriteHeroes);
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) {
        response(false);
        co_return co_await RefusedBox(answer->e);
    }
    if (heroFavorites && slotIndex >= 0 && slotIndex < static_cast<int>(heroFavorites->size()))
        (*heroFavorites)[slotIndex] = favoriteHeroes;
    else log::error("Favourite slot {0} does not exist", slotIndex);
    response(true);
}

Request<bool> NetworkPartyRequests::UnlockFavoriteSlot(int slotIndex, Callback<bool> response) {
    NetworkForm form("party/openFavoritePartySlot");
    form.AddField("favoriteNum", slotIndex + 1);
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) {
        response(false);
        co_return co_await RefusedBox(answer->e);
    }
    if (!heroFavorites) heroFavorites.emplace();
    heroFavorites->emplace_back();
    response(true);
}

RECORD_FROM(CostumeInfoResult, DefaultResult) { FIELDS(costumeInfo); }
RECORD_FROM(GetFavoriteResult, DefaultResult) { FIELDS(favoritePartyInfo); }

} // namespace game
