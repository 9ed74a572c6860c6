#include "client/shop/MileageRewardSlotScript.h"

#include "client/data/Constants.h"
#include "client/data/Quests.h"
#include "client/data/RewardKind.h"
#include "client/data/SpecialUnits.h"
#include "client/items/RewardPicture.h"
#include "client/records/RewardInfo.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

using enum REWARD_TYPE;

void MileageRewardSlotScript::Initialize(const Row<MileageData>& Data) {
    Info = Data;
    SpriteInit();
    LabelUpdate();
}

static RewardInfo firstOf(const MileageData& row) {
    return {row.reward_0_type, row.reward_0_value_0, row.reward_0_value_1};
}

void MileageRewardSlotScript::SpriteInit() { showPicture(IconSprite, firstOf(*Info), 58); }

// Texts that replace the usual ones for some rewards. The value 0 stands for all rewards of the type.
static constexpr struct {
    REWARD_TYPE type;
    int value;
    const char* text;
} ownTexts[] = {{HERO, Constants::VNUM_SkillChic, "Text_Mileage_Reward_SkillChic"},
                {HERO, Constants::VNUM_Nasser_Fire, "Text_Mileage_Reward_Narserr"},
                {HERO, Constants::VNUM_TransChic, "Text_Mileage_Reward_TransChic_4"},
                {HERO, 816500, "Text_Mileage_Reward_TransChic_5"},
                {ITEM, 0, "Text_Mileage_Reward_Item6"},
                {CASH, 0, "Text_Mileage_Reward_Cash"},
                {SOUL_COIN, 0, "Text_Mileage_Reward_SoulCoin"},
                {EVENT_SCROLL, 4, "Text_Mileage_Reward_4StarSummon"},
                {EVENT_SCROLL, 5, "Text_Mileage_Reward_5StarSummon"},
                {JOB_SCROLL, 0, "Text_Mileage_Reward_4StarJobSelect"},
                {SELECT_SCROLL, 0, "Text_Mileage_Reward_4StarSelect"},
                {EXP2X, 0, "Text_Mileage_Reward_Exp"}};

void MileageRewardSlotScript::LabelUpdate() {
    const RewardInfo first = firstOf(*Info);
    std::string text = TextOf(first);
    for (auto& gift : Info->REWARD_INFOS())
        if (gift.reward != first.reward || gift.value0 != first.value0)
            text += "\n+ " + RewardKind::of(gift.reward).Line(gift);
    setText(Title, text);
}

std::string MileageRewardSlotScript::TextOf(const RewardInfo& gift) const {
    const int value = toIntOr(gift.value0, 0);
    const auto number = [&] {
        if (gift.reward == ITEM) return TypeCounting(DATATYPE::VALUE0, "NONE");
        if (gift.reward == HERO)
            return value == Constants::VNUM_SkillChic ? TypeCounting(DATATYPE::VALUE0, gift.value0) : 1;
        return gift.reward == EXP2X ? value / 1440 : value;
    };
    for (auto& own : ownTexts)
        if (own.type == gift.reward &&
            (own.value == 0 || own.value == (isPrincess(value) ? Constants::VNUM_Nasser_Fire : value)))
            return localized(own.text, number());
    return RewardKind::of(gift.reward).Line(gift);
}

int MileageRewardSlotScript::TypeCounting(DATATYPE column, const std::string& value) const {
    int count = 0;
    for (auto& gift : Info->REWARD_INFOS()) {
        if (column == DATATYPE::VALUE0) count += gift.value0 == value;
        else if (column == DATATYPE::VALUE1) count += gift.value1 == value;
        else if (column == DATATYPE::TYPE) count += enumText(gift.reward) == value;
    }
    return count;
}

REGISTER(MileageRewardSlotScript, Component) { FIELDS(Title, IconSprite); }

} // namespace game
