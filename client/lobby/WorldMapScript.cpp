#include "client/lobby/WorldMapScript.h"

#include "client/data/UtilTexts.h"
#include "client/model/UserDataManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/UserInfo.h"
#include "client/ui/BackBtnComponent_Lobby.h"
#include "client/ui/OptionScript.h"
#include "client/ui/Screens.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Set.h"

namespace game {

void WorldMapScript::onStarted() {
    auto user = UserDataManager::Instance ? UserDataManager::Instance->userinfo : nullptr;
    if (!user) return;
    setText(nameLabel, withoutCodes(user->username));
    setText(levelLabel, format("Lv. {0}", user->level));
    setText(goldLabel, UtilFunctions::GetMoneyUnit(user->gold));
    setText(cashLabel, UtilFunctions::GetMoneyUnit(user->cash));
    setText(keyLabel, format("{0} / {1}", user->dungeonCost, user->maxKey()));
}

void WorldMapScript::OnOption() {
    if (OptionScript* options = OpenPopup<OptionScript>("OptionPanel")) options->OpenOptionMenu();
}

WorldMapScript* UtilFunctions::GetWorldMapScript() {
    const Object* root = GetUIRoot();
    return root ? root->component<WorldMapScript>() : nullptr;
}

static const bool answersBackKey = BackBtnComponent_Lobby::ShowsTown.always(
    [] { return WorldMapScript::currentMenu == WorldMapScript::ECurrentMenu::Town; });

REGISTER(WorldMapScript, Component) {
    FIELDS(nameLabel, levelLabel, goldLabel, cashLabel, keyLabel);
    OPERATIONS(OnOption);
}

} // namespace game
