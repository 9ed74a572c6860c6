#include "client/guild/raid/RaidRewardListSlotScript.h"

#include "client/data/Guild.h"
#include "client/data/UtilRewards.h"
#include "engine/base/Number.h"
#include "engine/draw/Atlas.h"
#include "engine/widgets/Set.h"

namespace game {

void RaidRewardListSlotScript::Initialize(const Row<CGuildRaidReward>& row) {
    Info = row;
    SpriteInit();
    LabelUpdate();
}

// Pictures whose shape needs a size of its own. {0, 0}: as large as the others.
static Vector2 sizeOf(const std::string& sprite, REWARD_TYPE type) {
    switch (type) {
        using enum REWARD_TYPE;
        case GRINDER: return {62, 62};
        case GOLD: return {56, 50};
        case CASH: return {72, 50};
        case SOUL_COIN: return {54, 54};
        case KEY: return {62, 67};
        case RARE_SCROLL:
        case EVENT_SCROLL:
        case JOB_SCROLL:
        case SELECT_SCROLL: return {36, 54};
        default: break;
    }
    if (sprite == "SKILLCHIC" || sprite == "MAXCHIC") return {44, 60};
    if (sprite == "NARSEER") return {54, 54};
    return {};
}

void RaidRewardListSlotScript::SpriteInit() {
    if (!IconSprite) return;
    constexpr float usual = 54;
    const std::string name = UtilFunctions::GetRewardSpriteName(Info->reward_0_type, Info->reward_0_value_0,
                                                                Info->reward_0_value_1, "RewardIcon_Atlas")
                                 .value_or("");
    if (name.empty()) { // guild coins have no picture there
        IconSprite->atlas = nullptr;
        IconSprite->name = "medal";
    } else {
        IconSprite->name = name;
    }
    Vector2 size = sizeOf(name, Info->reward_0_type);
    if (size.x <= 0) size = UtilFunctions::GetSpriteResize(IconSprite->naturalSize(), usual);
    IconSprite->width = roundToInt(size.x);
    IconSprite->height = roundToInt(size.y);
}

void RaidRewardListSlotScript::LabelUpdate() {
    setText(Title, UtilFunctions::GetRewardText(Info->reward_0_type, Info->reward_0_value_0, Info->reward_0_value_1,
                                                Info->reward_0_value_2));
}

REGISTER(RaidRewardListSlotScript, Component) { FIELDS(Title, IconSprite); }

} // namespace game
