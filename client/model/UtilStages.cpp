/*
 * Maps the number of a world boss act to the party type for that boss.
 */
#include "client/model/UtilFunctions.h"
#include "engine/base/Log.h"

namespace game::UtilFunctions {

PARTY_TYPE GetWorldBossPartyType(int Act) {
    static constexpr PARTY_TYPE types[] = {PARTY_TYPE::WORLDBOSS_FIRE, PARTY_TYPE::WORLDBOSS_WATER,
                                           PARTY_TYPE::WORLDBOSS_FOREST, PARTY_TYPE::WORLDBOSS_DARK,
                                           PARTY_TYPE::WORLDBOSS_LIGHT};
    // Acts count from 1, so act 1 is the first entry. Others are logged and give NONE.
    if (Act >= 1 && Act <= static_cast<int>(std::size(types))) return types[Act - 1];
    log::warning("Not Find WorldBoss PartyType Prop");
    return PARTY_TYPE::NONE;
}

} // namespace game::UtilFunctions
