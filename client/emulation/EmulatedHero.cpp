#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/CharacterInformation.h"

namespace game {

Request<> UserDataManagerStandalone::GetCharacterInfo(std::optional<std::vector<int64_t>> reqCharIds) {
    co_await WaitForRandom();
    if (reqCharIds || !charInfo->empty()) co_return;
    CreateMixHeroes();
    CreateTranscendenceHero();
    CreateTranscendenceHero();
    CreateTranscendenceMon();
}

Request<> UserDataManagerStandalone::SellHero(std::vector<int64_t> ids) { co_await NotEmulated("SellHero"); }

Request<bool> UserDataManagerStandalone::BuySlots(SLOT_TYPE slotType, Callback<bool> responseSuccess) {
    co_await NotEmulated("BuySlots");
}

Request<bool> UserDataManagerStandalone::EnhanceHero(std::string slot, std::string materialSlot,
                                                     Callback<bool> enhanceSuccess) {
    co_await NotEmulated("EnhanceHero");
}

Request<bool> UserDataManagerStandalone::FusionHero(int64_t target, std::vector<int64_t> materials,
                                                    Callback<bool> response) {
    co_await NotEmulated("FusionHero");
}

Request<> UserDataManagerStandalone::PromoteHero(int64_t targetHeroId, std::vector<int64_t> materialHeroIds) {
    co_await NotEmulated("PromoteHero");
}

Request<int64_t> UserDataManagerStandalone::AwakeHero(int64_t targetHeroId, Callback<int64_t> response) {
    co_await NotEmulated("AwakeHero");
}

Request<bool, Shared<CharacterInformation>> UserDataManagerStandalone::TranscendenceHero(
    int64_t target, int64_t material, Callback<bool, Shared<CharacterInformation>> response) {
    co_await NotEmulated("TranscendenceHero");
}

Request<> UserDataManagerStandalone::LockHero(int64_t target, bool is_lock) { co_await NotEmulated("LockHero"); }

Request<bool> UserDataManagerStandalone::ExtractSoulStone(std::vector<int64_t> materials, Callback<bool> response) {
    co_await NotEmulated("ExtractSoulStone");
}

Request<Shared<CharacterInformation>> UserDataManagerStandalone::HeroMix(
    int target_MixID, std::vector<int64_t> materials, Callback<Shared<CharacterInformation>> response) {
    co_await NotEmulated("HeroMix");
}

} // namespace game
