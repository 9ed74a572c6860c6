#include "client/ui/QuitQuestion.h"

#include "client/model/UserDataManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/UserInfo.h"
#include "client/settings/ServerInfo.h"
#include "client/ui/MessageBox.h"
#include "engine/core/World.h"

namespace game {

static constexpr int aboveAll = 700000; // depth of the box: above everything, even the texts of the tutorial

// Whether quitting loses the account: without a server, the account is only in memory.
static bool endsAccount() {
    const auto* player = UserDataManager::Instance.get();
    return ServerInfo::Current().GameServer.empty() && player && player->userinfo && player->userinfo->pzguid != 0;
}

bool QuitQuestion::IsOpen() { return findAny<QuitQuestion>(); }

bool QuitQuestion::Ask() {
    if (IsOpen() || !UtilFunctions::GetUIRoot()) return false;
    Object& object = World::make("QuitQuestion");
    object.keep();
    auto& question = object.add<QuitQuestion>();
    question.start(question.Wait());
    return true;
}

Task<> QuitQuestion::Wait() {
    const Guard answered([this] { object().destroy(); });
    Outcome how = Outcome::Stopped;
    while (how == Outcome::Stopped) { // if a change of scene destroys the box, it opens again
        co_await until([] { return UtilFunctions::GetUIRoot() != nullptr; });
        const Running<bool> box =
            MessageBox::Show({.text = endsAccount() ? "Text_Quit_EndsAccount" : "Text_Quit_Content",
                              .confirm = "Text_Quit",
                              .refuse = "Text_Cancel",
                              .depth = aboveAll});
        how = co_await outcomeOf(box);
        if (how == Outcome::Ended && !co_await box) World::quit();
    }
}

REGISTER(QuitQuestion, Component) {}

} // namespace game
