#include "client/data/Constants.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/Sale.h"
#include "client/emulation/requests/EmulatedAccountRequests.h"
#include "client/emulation/requests/EmulatedHeroRequests.h"
#include "client/emulation/requests/EmulatedPartyRequests.h"
#include "client/model/Belongings.h"
#include "client/model/HeroGrowth.h"
#include "client/model/Money.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserInfo.h"

namespace game {

Request<> EmulatedHeroRequests::GetCharacterInfo(std::optional<std::vector<int64_t>> reqCharIds) {
    co_await WaitForRandom();
    RewardHighestLevels(); // heroes may have reached their highest level in the last battle
    if (reqCharIds || !charInfo->empty()) co_return;
    beginning->AddHeroes();
}

Request<> EmulatedHeroRequests::LockHero(int64_t target, bool is_lock) {
    co_await WaitForRandom();
    if (auto hero = charInfo->valueOr(target, nullptr)) hero->is_lock = is_lock;
}

Request<> EmulatedHeroRequests::SellHero(std::vector<int64_t> ids) {
    co_await WaitForRandom();
    sell(*this, charInfo, ids, sellPrice, removeHero);
}

Request<bool> EmulatedAccountRequests::SetPlayerLeader(int64_t id, Callback<bool> responseSuccess) {
    co_await WaitForRandom();
    userinfo->leaderHeroID = id;
    responseSuccess(true);
}

// ---- Favourites ----

Request<> EmulatedPartyRequests::GetFavoriteHeroes() {
    co_await WaitForRandom();
    if (!heroFavorites) heroFavorites.emplace(3);
}

Request<bool> EmulatedPartyRequests::EditFavoriteHeroes(int slotIndex, std::vector<int64_t> favoriteHeroes,
                                                        Callback<bool> response) {
    co_await WaitForRandom();
    const auto slot = static_cast<size_t>(slotIndex);
    const bool exists = heroFavorites && slot < heroFavorites->size();
    if (exists) heroFavorites->at(slot) = std::move(favoriteHeroes);
    response(exists);
}

Request<bool> EmulatedPartyRequests::UnlockFavoriteSlot(int slotIndex, Callback<bool> response) {
    co_await WaitForRandom();
    if (slotIndex > 4 || !heroFavorites || static_cast<size_t>(slotIndex) != heroFavorites->size())
        co_return response(false);
    if (!pay(*this, {{REWARD_TYPE::CASH, Constants::HERO_FAVORITE_SLOT_UNLOCK_CASH}})) co_return response(false);
    heroFavorites->emplace_back();
    response(true);
}

// ---- Costumes ----

Request<> EmulatedHeroRequests::GetCostumeInformation() {
    co_await WaitForRandom();
    beginning->AddCostumes();
}

Request<> EmulatedHeroRequests::RequestChangeCostumeState(int64_t target, CostumeState costumeState) {
    co_await WaitForRandom();
    charInfo->at(target)->show_style = costumeState;
}

Request<> EmulatedHeroRequests::RequestEquipCostume(int64_t target, int costumeID) {
    co_await WaitForRandom();
    charInfo->at(target)->cnum = costumeID;
}

} // namespace game
