#include "client/shop/MileageRewardSlotScript.h"

#include "client/data/Quests.h"
#include "client/data/UtilRewards.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void MileageRewardSlotScript::Initialize(const Row<MileageData>& Data) {
    Info = Data;
    SpriteInit();
    LabelUpdate();
}

void MileageRewardSlotScript::SpriteInit() {
    if (!IconSprite) return;
    const std::string atlas = IconSprite->atlas ? IconSprite->atlas->name() : "";
    const auto name =
        UtilFunctions::GetRewardSpriteName(Info->reward_0_type, Info->reward_0_value_0, Info->reward_0_value_1, atlas);
    if (!name) return;
    IconSprite->name = *name;
    Vector2 size = UtilFunctions::GetSpriteResize(IconSprite->naturalSize(), 54);
    if (*name == "SKILLCHIC" || *name == "MAXCHIC") size = {44, 60};
    if (*name == "NARSEER") size = {54, 54};
    switch (Info->reward_0_type) {
        case REWARD_TYPE::CASH: size = {72, 50}; break;
        case REWARD_TYPE::SOUL_COIN: size = {54, 54}; break;
        case REWARD_TYPE::KEY: size = {62, 67}; break;
        case REWARD_TYPE::RARE_SCROLL:
        case REWARD_TYPE::EVENT_SCROLL:
        case REWARD_TYPE::JOB_SCROLL:
        case REWARD_TYPE::SELECT_SCROLL: size = {36, 54}; break;
        default: break;
    }
    IconSprite->width = static_cast<int>(size.x);
    IconSprite->height = static_cast<int>(size.y);
}

static bool isGhost(const std::string& vnum) {
    return vnum == "080100" || vnum == "080200" || vnum == "080300" || vnum == "080400" || vnum == "080500";
}

void MileageRewardSlotScript::LabelUpdate() {
    const std::string& value = Info->reward_0_value_0;
    auto write = [&](const char* text, auto... argument) { setText(Title, localized(text, argument...)); };
    switch (Info->reward_0_type) {
        case REWARD_TYPE::HERO:
            if (value == "801500") write("Text_Mileage_Reward_SkillChic", TypeCounting(DATATYPE::VALUE0, value));
            else if (isGhost(value)) write("Text_Mileage_Reward_Narserr", 1);
            else if (value == "815500") write("Text_Mileage_Reward_TransChic_4", 1);
            else if (value == "816500") write("Text_Mileage_Reward_TransChic_5", 1);
            break;
        case REWARD_TYPE::ITEM: write("Text_Mileage_Reward_Item6", TypeCounting(DATATYPE::VALUE0, "NONE")); break;
        case REWARD_TYPE::CASH: write("Text_Mileage_Reward_Cash", toIntOr(value, 0)); break;
        case REWARD_TYPE::SOUL_COIN: write("Text_Mileage_Reward_SoulCoin", toIntOr(value, 0)); break;
        case REWARD_TYPE::EVENT_SCROLL:
            if (value == "4") write("Text_Mileage_Reward_4StarSummon");
            else if (value == "5") write("Text_Mileage_Reward_5StarSummon");
            break;
        case REWARD_TYPE::JOB_SCROLL: write("Text_Mileage_Reward_4StarJobSelect"); break;
        case REWARD_TYPE::SELECT_SCROLL: write("Text_Mileage_Reward_4StarSelect"); break;
        case REWARD_TYPE::EXP2X: write("Text_Mileage_Reward_Exp", toIntOr(value, 0) / 1400); break;
        default:
            setText(Title, UtilFunctions::GetRewardText(Info->reward_0_type, value, Info->reward_0_value_1, value));
            break;
    }
}

int MileageRewardSlotScript::TypeCounting(DATATYPE column, const std::string& value) const {
    const MileageData& row = *Info;
    const struct {
        REWARD_TYPE type;
        const std::string &value0, &value1;
    } gifts[] = {{row.reward_0_type, row.reward_0_value_0, row.reward_0_value_1},
                 {row.reward_1_type, row.reward_1_value_0, row.reward_1_value_1},
                 {row.reward_2_type, row.reward_2_value_0, row.reward_2_value_1},
                 {row.reward_3_type, row.reward_3_value_0, row.reward_3_value_1},
                 {row.reward_4_type, row.reward_4_value_0, row.reward_4_value_1},
                 {row.reward_5_type, row.reward_5_value_0, row.reward_5_value_1}};
    int count = 0;
    for (auto& gift : gifts) {
        if (column == DATATYPE::VALUE0) count += gift.value0 == value;
        else if (column == DATATYPE::VALUE1) count += gift.value1 == value;
        else if (column == DATATYPE::TYPE) count += enumText(gift.type) == value;
    }
    return count;
}

REGISTER(MileageRewardSlotScript, Component) { FIELDS(Title, IconSprite); }

} // namespace game
