/*
 * Shows a cheat panel over a hero screen in developer mode and runs its cheats. A derived class
 * starts CheatProcess, which sends the cheat, awaits Reload and then tells the developer that it
 * is done. The screen behind is refreshed on ExitButton, not after each cheat.
 */
#include "client/check/CheatPanel.h"

#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/settings/ServerInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/widgets/Set.h"

namespace game {

void CheatPanel::Initalize() {
    if (!ServerInfo::Current().DevMode) {
        object().hide();
        object().destroy();
        return;
    }
    setShown(OpenBtn, true);
    setShown(MainObject, false);
    level = 1;
    ShowLevel();
    Reset();
}

void CheatPanel::OpenButton() { setShown(MainObject, true); }
void CheatPanel::ExitButton() {
    setShown(MainObject, false);
    RefreshScreen();
}

void CheatPanel::OnLevelButton() {
    // Goes round from 1 to highestLevel: with 10, level 9 becomes 10 and level 10 becomes 1.
    level = level % highestLevel + 1;
    ShowLevel();
}
void CheatPanel::ShowLevel() { setText(levelLabel, format("Lv.{0}", level)); }

Task<> CheatPanel::CheatProcess(std::string cheat, Values values) {
    {
        // The inner block ends before the message, so the busy sign is told to go before the
        // message appears.
        Ref<Object> busy = UtilFunctions::GetLoadingProgress();
        Guard done([busy] { with(busy, [](Object& sign) { sign.send("SetDestroy"); }); });
        co_await user().account().TestSetup(std::move(cheat), values[0], values[1], values[2], values[3]);
        co_await Reload();
    }
    co_await MessageBox::Tell("Cheatting! Go to lobby or retry login!!!", {}, 160000);
}

REGISTER(CheatPanel, Component) {
    FIELDS(MainObject, OpenBtn, levelLabel);
    OPERATIONS(Initalize, OpenButton, ExitButton, OnLevelButton);
}

} // namespace game
