#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::GetCharacterInfo(std::optional<std::vector<int64_t>> reqCharIds) {
    log::error("[GetCharacterInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::SellHero(std::vector<int64_t> ids) {
    log::error("[SellHero] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::BuySlots(SLOT_TYPE slotType, Callback<bool> responseSuccess) {
    log::error("[BuySlots] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::EnhanceHero(std::string slot, std::string materialSlot,
                                           Callback<bool> enhanceSuccess) {
    log::error("[EnhanceHero] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::FusionHero(int64_t target, std::vector<int64_t> materials,
                                          Callback<bool> response) {
    log::error("[FusionHero] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::PromoteHero(int64_t targetHeroId, std::vector<int64_t> materialHeroIds) {
    log::error("[PromoteHero] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::AwakeHero(int64_t targetHeroId, Callback<int64_t> response) {
    log::error("[AwakeHero] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::TranscendenceHero(int64_t target, int64_t material,
                                                 Callback<bool, Shared<CharacterInformation>> response) {
    log::error("[TranscendenceHero] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::LockHero(int64_t target, bool is_lock) {
    log::error("[LockHero] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::ExtractSoulStone(std::vector<int64_t> materials, Callback<bool> response) {
    log::error("[ExtractSoulStone] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::HeroMix(int target_MixID, std::vector<int64_t> materials,
                                       Callback<Shared<CharacterInformation>> response) {
    log::error("[HeroMix] not built yet");
    co_return;
}

} // namespace game
