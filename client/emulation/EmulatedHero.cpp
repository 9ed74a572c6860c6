#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::GetCharacterInfo(std::optional<std::vector<int64_t>> reqCharIds) {
    co_await WaitForRandom();
    if (reqCharIds || !charInfo->empty()) co_return;
    CreateMixHeroes();
    CreateTranscendenceHero();
    CreateTranscendenceHero();
    CreateTranscendenceMon();
}

Task<> UserDataManagerStandalone::SellHero(std::vector<int64_t> ids) { return NotEmulated("SellHero"); }

Task<> UserDataManagerStandalone::BuySlots(SLOT_TYPE slotType, Callback<bool> responseSuccess) {
    return NotEmulated("BuySlots");
}

Task<> UserDataManagerStandalone::EnhanceHero(std::string slot, std::string materialSlot,
                                              Callback<bool> enhanceSuccess) {
    return NotEmulated("EnhanceHero");
}

Task<> UserDataManagerStandalone::FusionHero(int64_t target, std::vector<int64_t> materials, Callback<bool> response) {
    return NotEmulated("FusionHero");
}

Task<> UserDataManagerStandalone::PromoteHero(int64_t targetHeroId, std::vector<int64_t> materialHeroIds) {
    return NotEmulated("PromoteHero");
}

Task<> UserDataManagerStandalone::AwakeHero(int64_t targetHeroId, Callback<int64_t> response) {
    return NotEmulated("AwakeHero");
}

Task<> UserDataManagerStandalone::TranscendenceHero(int64_t target, int64_t material,
                                                    Callback<bool, Shared<CharacterInformation>> response) {
    return NotEmulated("TranscendenceHero");
}

Task<> UserDataManagerStandalone::LockHero(int64_t target, bool is_lock) { return NotEmulated("LockHero"); }

Task<> UserDataManagerStandalone::ExtractSoulStone(std::vector<int64_t> materials, Callback<bool> response) {
    return NotEmulated("ExtractSoulStone");
}

Task<> UserDataManagerStandalone::HeroMix(int target_MixID, std::vector<int64_t> materials,
                                          Callback<Shared<CharacterInformation>> response) {
    return NotEmulated("HeroMix");
}

} // namespace game
