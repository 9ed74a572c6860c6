#include "client/events/LevelUpRewardListSlotScript.h"

#include "client/data/Levels.h"
#include "client/data/UtilRewards.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TweenScale.h"

namespace game {

static bool isPrincess(int hero) { return hero >= 80100 && hero <= 80500 && hero % 100 == 0; }

void LevelUpRewardListSlotScript::Initialize(const Row<CUserExpData>& Data, bool bLevelUpOpen) {
    Info = Data;
    bLevelup = bLevelUpOpen;
    setText(Level, format("Lv.{0}", Info->Level));
    SpriteInit();
    LabelUpdate();
    PlayAni();
}

void LevelUpRewardListSlotScript::SpriteInit() {
    setShown(StarContainer_4, false);
    setShown(StarContainer_5, false);
    if (!IconSprite) return;
    const std::string atlas = IconSprite->atlas ? IconSprite->atlas->name() : "";
    IconSprite->name =
        UtilFunctions::GetRewardSpriteName(Info->reward_0_type, Info->reward_0_value_0, Info->reward_0_value_1, atlas)
            .value_or("");
    const auto size = [this](int width, int height) {
        IconSprite->width = width;
        IconSprite->height = height;
    };
    const int value = toIntOr(Info->reward_0_value_0, 0);
    switch (Info->reward_0_type) {
        case REWARD_TYPE::HERO:
            if (value == 816500) StarContainerSetting(5);
            if (value == 815500) StarContainerSetting(4);
            if (isPrincess(value)) size(62, 62);
            break;
        case REWARD_TYPE::SOUL_COIN: size(62, 62); break;
        case REWARD_TYPE::CASH: value == 100 ? size(74, 58) : size(76, 76); break;
        default: break;
    }
}

void LevelUpRewardListSlotScript::StarContainerSetting(int StarIndx) {
    if (StarIndx == 5) setShown(StarContainer_5, true);
    if (StarIndx == 4) setShown(StarContainer_4, true);
}

// Rewards that the texts do not know keep the template's title.
void LevelUpRewardListSlotScript::LabelUpdate() {
    const int value0 = toIntOr(Info->reward_0_value_0, 0), value1 = toIntOr(Info->reward_0_value_1, 0);
    const auto say = [this](const char* kind, int amount) {
        setText(Title, localized(std::string("Text_LevelUpReward_") + kind, amount));
    };
    using enum REWARD_TYPE;
    switch (Info->reward_0_type) {
        case HERO:
            if (value0 == 816500) say("TranceChic_5", 1);
            if (value0 == 815500) say("TranceChic_4", 1);
            if (value0 == 801500) say("SkillChic", 1);
            if (isPrincess(value0)) say("Narseer", 1);
            break;
        case CASH: say("Cash", value0); break;
        case SOUL_COIN: say("SoulCoin", value0); break;
        case EVENT_SCROLL:
            if (value0 == 5) say("5StartSummon", value1);
            if (value0 == 4) say("4StartSummon", value1);
            break;
        case JOB_SCROLL: say("4StartJob", value1); break;
        case SELECT_SCROLL:
            if (value0 == 5) say("5StartSelect", value1);
            if (value0 == 4) say("4StartSelect", value1);
            break;
        default: break;
    }
}

void LevelUpRewardListSlotScript::PlayAni() {
    const int reached = UserDataManager::Instance->userinfo->level;
    setShown(ClearObject, Info->Level <= reached);
    setEnabled(tweenScale, bLevelup && Info->Level == reached);
}

REGISTER(LevelUpRewardListSlotScript, Component) {
    FIELDS(Title, Level, IconSprite, ClearObject, tweenScale, StarContainer_4, StarContainer_5);
}

} // namespace game
