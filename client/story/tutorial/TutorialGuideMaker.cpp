#include "client/story/tutorial/TutorialGuideMaker.h"

#include "client/model/UserDataManager.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/story/tutorial/TutorialScript.h"
#include "engine/core/Object.h"

namespace game {

using enum TutorialGuideMaker::CONDITION;

void TutorialGuideMaker::Initialize() {
    if (!UserDataManager::Instance) return object().hide();
    const bool isInvited = Condition == SUMMON_SHOP && PlayerPrefsScript::GetInt("Tutor_Basic") == 1;
    const bool isTaught = TutorialScript::IsInTutorials() && !ForcedDisable;
    object().show((isInvited || isTaught) && CheckCondition());
}

void TutorialGuideMaker::onFrame() {
    for (Object& picture : object().children()) picture.show(!TutorialScript::IsOnScreen());
}

static Shared<StageInfo> stage(int number) {
    return user().GetStageInfo(WORLD_TYPE::DUNGEON, 1, number, DUNGEON_DIFFICULTY::EASY);
}

bool TutorialGuideMaker::CheckCondition() {
    const auto& player = user();
    const auto fourth = stage(4);
    if (Condition == ADVENTURE) {
        if (!fourth) return player.charInfo && player.charInfo->size() > 2;
        if (fourth->clear) ForcedDisable = true;
        return !fourth->clear;
    }
    if (Condition == RESULT_TOLOBBY) {
        ForcedDisable |= fourth && fourth->clear;
        return fourth && fourth->clear;
    }
    if (!fourth || !fourth->clear || TutorialScript::CheckCondition("Tutor_6")) return false;
    if (!player.userinfo || player.userinfo->level > 5) return false;
    const auto& scrolls = player.userSummonResourceInformation;
    if (scrolls && scrolls->rare_scroll > 0) return true;
    PlayerPrefsScript::SetInt("Tutor_Basic", 0);
    ForcedDisable = true;
    return false;
}

REGISTER(TutorialGuideMaker, Component) {
    FIELDS(Condition, ForcedDisable);
    OPERATIONS(Initialize);
}

} // namespace game
