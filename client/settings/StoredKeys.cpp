#include "client/settings/StoredKeys.h"

#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace game {

std::string StoredKeys::AttendancePackageEffect(PRODUCT_TYPE package) {
    return "AttendancePackageEffect_" + enumText(package);
}
std::string StoredKeys::AutoSkill(WORLD_TYPE world) { return enumText(world) + "_AutoSkill"; }
std::string StoredKeys::SpeedMode(WORLD_TYPE world) { return enumText(world) + "_SpeedMode"; }
std::string StoredKeys::ChapterReward(int64_t reward) { return "CHAPTER_REWARD_" + std::to_string(reward); }
std::string StoredKeys::Saw(std::string_view feature) { return "SAW_" + upper(feature); }

std::string StoredKeys::ActivePartyIndex(PARTY_TYPE type, int act) {
    switch (type) {
        using enum PARTY_TYPE;
        case NONE:
        case LAST_ACTIVE_PARTY:
        case ARENA_DEFENCE:
        case ARENATWO: return {};
        case PROP:
        case SOUL:
        case EXAM:
        case GUILDRAID:
        case GUILDPRACTICE: return format("ACTIVE_{0}_{1}_PARTY_INDEX", enumText(type), act);
        default: return format("ACTIVE_{0}_PARTY_INDEX", enumText(type));
    }
}

} // namespace game
