#include "client/events/LevelUpRewardListSlotScript.h"

#include "client/data/Constants.h"
#include "client/data/Levels.h"
#include "client/data/RewardKind.h"
#include "client/data/SpecialUnits.h"
#include "client/items/RewardPicture.h"
#include "client/model/UserDataManager.h"
#include "client/records/RewardInfo.h"
#include "client/records/UserInfo.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TweenScale.h"

namespace game {

using enum REWARD_TYPE;

static RewardInfo giftOf(const CUserExpData& row) {
    return {row.reward_0_type, row.reward_0_value_0, row.reward_0_value_1};
}

void LevelUpRewardListSlotScript::Initialize(const Row<CUserExpData>& Data, bool bLevelUpOpen) {
    Info = Data;
    bLevelup = bLevelUpOpen;
    setText(Level, format("Lv.{0}", Info->Level));
    SpriteInit();
    LabelUpdate();
    PlayAni();
}

void LevelUpRewardListSlotScript::SpriteInit() {
    const int value = toIntOr(Info->reward_0_value_0, 0);
    showPicture(IconSprite, giftOf(*Info), 72);
    setShown(StarContainer_4, false);
    setShown(StarContainer_5, false);
    if (Info->reward_0_type == HERO)
        StarContainerSetting(value == 816500 ? 5 : value == Constants::VNUM_TransChic ? 4 : 0);
}

void LevelUpRewardListSlotScript::StarContainerSetting(int StarIndx) {
    if (StarIndx == 5) setShown(StarContainer_5, true);
    if (StarIndx == 4) setShown(StarContainer_4, true);
}

// Gifts for which this list has texts of its own. `value` is the reward's value0; 0 fits all rewards of the type.
static constexpr struct {
    REWARD_TYPE type;
    int value;
    const char* text;
} ownTexts[] = {{HERO, 816500, "Text_LevelUpReward_TranceChic_5"},
                {HERO, Constants::VNUM_TransChic, "Text_LevelUpReward_TranceChic_4"},
                {HERO, Constants::VNUM_SkillChic, "Text_LevelUpReward_SkillChic"},
                {HERO, Constants::VNUM_Nasser_Fire, "Text_LevelUpReward_Narseer"},
                {CASH, 0, "Text_LevelUpReward_Cash"},
                {SOUL_COIN, 0, "Text_LevelUpReward_SoulCoin"},
                {EVENT_SCROLL, 5, "Text_LevelUpReward_5StartSummon"},
                {EVENT_SCROLL, 4, "Text_LevelUpReward_4StartSummon"},
                {JOB_SCROLL, 0, "Text_LevelUpReward_4StartJob"},
                {SELECT_SCROLL, 5, "Text_LevelUpReward_5StartSelect"},
                {SELECT_SCROLL, 4, "Text_LevelUpReward_4StartSelect"}};

void LevelUpRewardListSlotScript::LabelUpdate() {
    const RewardInfo gift = giftOf(*Info);
    const RewardKind& kind = RewardKind::of(gift.reward);
    const int value = toIntOr(gift.value0, 0);
    for (auto& own : ownTexts)
        if (own.type == gift.reward &&
            (own.value == 0 || own.value == (isPrincess(value) ? Constants::VNUM_Nasser_Fire : value)))
            return setText(Title, localized(own.text, kind.isCounted()      ? value
                                                      : gift.reward == HERO ? 1
                                                                            : toIntOr(gift.value1, 0)));
    setText(Title, kind.Line(gift));
}

void LevelUpRewardListSlotScript::PlayAni() {
    const int reached = user().userinfo->level;
    setShown(ClearObject, Info->Level <= reached);
    setEnabled(tweenScale, bLevelup && Info->Level == reached);
}

REGISTER(LevelUpRewardListSlotScript, Component) {
    FIELDS(Title, Level, IconSprite, ClearObject, tweenScale, StarContainer_4, StarContainer_5);
}

} // namespace game
