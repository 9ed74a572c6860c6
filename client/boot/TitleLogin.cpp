#include <utility>

#include "client/assets/AssetBundleManager.h"
#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "client/boot/TitleScript.h"
#include "client/data/GameDataTable.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/StageEntry.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/platform/OrvanePlatform.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/ServerInfo.h"
#include "client/settings/StoredKeys.h"
#include "client/ui/MessageBox.h"
#include "client/ui/PageDoorScript.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/device/Platform.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Toggle.h"

namespace game {

// ---- Buttons ----

void TitleScript::OnPushStart() {
    bPushed = true;
    bGuestMode = false;
}
void TitleScript::OnPushGuestStart() { bPushed = bGuestMode = true; }

void TitleScript::OnTestIDButton() {
    if (ServerInfo::Current().DevMode) setShown(TestIDInputObject, true);
}
void TitleScript::InputTestIDOK(const std::string& text) {
    if (!ServerInfo::Current().DevMode) return; // otherwise players could enter any account
    if (characterCount(text) <= 4) {
        MessageBox::Tell("Test id length is greater 4.(minumum 5.)");
        return;
    }
    testID = text;
    setShown(TestIDInputObject, false);
    OnPushGuestStart();
}

void TitleScript::OnNickname() {
    TextInput* input = nicknameBox ? nicknameBox->below<TextInput>() : nullptr;
    if (input) start(SetNickname(std::string(trimmed(input->text()))));
}
void TitleScript::WriteNickname() {
    if (TextInput* line = nicknameBox ? nicknameBox->below<TextInput>() : nullptr) line->Write();
}
void TitleScript::OnUnRegister() { start(StartCheckUnregister()); }
void TitleScript::OnOrvaneLogin() { StartPortal(); }

// ---- Terms ----

void TitleScript::OnToggleTermButton1(Toggle* toggle) {
    term1 = toggle;
    CheckTerms();
}
void TitleScript::OnToggleTermButton2(Toggle* toggle) {
    term2 = toggle;
    CheckTerms();
}
void TitleScript::CheckTerms() {
    if (term1 && term2 && term1->isOn() && term2->isOn()) setShown(TermObj, false);
}

static void openPolicy(const std::string& page) {
    const std::string& support = ServerInfo::Current().CSFormat;
    const size_t host = support.find("://");
    const std::string site = support.substr(0, support.find('/', host == support.npos ? 0 : host + 3));
    Platform::openAddress(site + "/policy/" + page + "?companyCd=VELMORA&langCd=ko");
}
void TitleScript::OnTermLink() { openPolicy("terms"); }
void TitleScript::OnPrivacyLink() { openPolicy("privacy"); }

// ---- The account ----

// Whether somebody has logged in since the program started. Without a server, accounts are lost when the program ends.
static bool hasLoggedIn = false;
[[maybe_unused]] static const bool forgets = (World::addReset([] { hasLoggedIn = false; }), true);

static bool mayHaveAccount() {
    const bool hasServer = !ServerInfo::Current().GameServer.empty();
    return hasLoggedIn || (hasServer && PlayerPrefsScript::HasServerPlayer());
}

Task<> TitleScript::LoginProcess() {
    bool loggedIn = false;
    while (!loggedIn) {
        co_await StatusAway();
        bPushed = false;
        setShown(startLabel, true);
        setShown(firstLoginButton, true);
        setShown(UnregistaerBtn, mayHaveAccount());
        if (const Ref<Object> runners = std::exchange(latecomers, nullptr)) clone(*runners);
        if (ServerInfo::Current().DevMode) setShown(TestIDLoginButton, true);
        StartPortal();
        co_await until([this] { return bPushed; });
        if (bGuestMode && !co_await MessageBox::Confirm("Text_AskGuestMode")) continue;
        setShown(startLabel, false);
        setShown(firstLoginButton, false);
        setShown(TestIDLoginButton, false);
        start(Status(localized("Text_TryLogin"))); // fades in during the login
        loggedIn = co_await Login();
    }
    start(StatusAway());
    const bool bFirstLogin = user().userinfo->username.empty();
    if (bFirstLogin && nicknameBox) {
        nicknameBox->show();
        co_await nextFrame();
        WriteNickname();
        co_await until([this] { return !nicknameBox || !nicknameBox->isShown(); });
    }
    co_await IntoTheWorld(bFirstLogin);
}

Task<bool> TitleScript::Login() {
    WorldMapScript::EndVisit(); // the player may have come here from another player's town
    const bool accepted = co_await user().account().Login(Platform::facts().model, bGuestMode, testID);
    hasLoggedIn |= accepted;
    co_return accepted;
}

void TitleScript::StartPortal() {
    if (!portal.isRunning()) portal = start(OrvaneLoginProcess());
}

// The publisher's portal opens again until the player has logged in there, which counts as pressing start.
Task<> TitleScript::OrvaneLoginProcess() {
    OrvanePlatform::Initialize();
    while (!OrvanePlatform::bLoginSuccess) {
        OrvanePlatform::Login();
        co_await until([] { return !OrvanePlatform::bLoginProcessing; });
        co_await nextFrame();
    }
    bPushed = true;
}

Task<> TitleScript::SetNickname(std::string nickname) {
    if (nickname.empty()) {
        co_await MessageBox::Tell("Text_TypeNickname");
    } else if (!isName(nickname)) { // checked here, since some servers accept any name
        co_await MessageBox::Tell("Text_NickName_Error");
    } else if (co_await user().account().SetNickname(nickname)) {
        setShown(nicknameBox, false);
        co_return;
    }
    WriteNickname(); // puts the cursor back, so that the player can correct the name
}

Task<> TitleScript::StartCheckUnregister() {
    // The texts differ: a server keeps a deleted account for some days, the device doesn't.
    const std::string place = ServerInfo::Current().GameServer.empty() ? "_Device" : "";
    const bool stays = co_await MessageBox::Confirm("Text_UnregisterConfirm" + place, "Text_Cancel", "Text_Unregister");
    if (stays || !co_await Login()) co_return; // without a login the server would not know whose account it is
    const bool isDeleted = co_await user().account().Unregister();
    co_await MessageBox::Tell(isDeleted ? "Text_Unregistered" + place : "Error_Refused");
    if (!isDeleted) co_return;
    World::quit();
}

// ---- Into the world ----

// For new players, the game opens with the story before the first stage. Returns the stage whose story is due: 1 for a
// new player, a later stage if the game was closed during the opening, 0 if the opening is over.
static int dueOpening(bool bFirstLogin) {
    if (!GameDataTable::Instance().HasScenario(WORLD_TYPE::DUNGEON, DUNGEON_DIFFICULTY::EASY, 0, 1, SCENE_TYPE::PRE))
        return 0;
    log::info("First Login:{0}", bFirstLogin ? "True" : "False");
    if (bFirstLogin) {
        PlayerPrefsScript::ForgetPlayer();
        return 1;
    }
    // The stored stage may belong to another account, so it only counts for a player without experience.
    const UserInfo& self = *user().userinfo;
    return self.level == 1 && self.exp == 0 ? PlayerPrefsScript::GetInt(StoredKeys::OpeningStage) : 0;
}

static bool playOpening(Object* panel, int stage) {
    if (!StageEntry::DoScenario(panel, WORLD_TYPE::DUNGEON, 0, stage, DUNGEON_DIFFICULTY::EASY, SCENE_TYPE::PRE))
        return false;
    PlayerPrefsScript::SetInt("Played_Intro", 1);
    PlayerPrefsScript::SetInt(StoredKeys::OpeningStage, stage);
    return true;
}

Task<> TitleScript::IntoTheWorld(bool bFirstLogin) {
    const int opening = dueOpening(bFirstLogin);
    PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager();
    if (panels) {
        panels->UnloadAll();
        panels->LoadPreloadings();
    }
    co_await AssetBundleManager::Instance().UnloadUnusedAssets(true);

    panels = UtilFunctions::GetPrefabLoadManager();
    if (Object* panel = panels ? panels->GetAsset(StageEntry::panel) : nullptr) {
        if (opening > 0 && playOpening(panel, opening)) {
            for (auto& part : titleParts) setShown(part, false); // the story begins on a black screen
            co_return;
        }
        if (StageEntry::ToWorld(panel, true)) co_return;
    }
    if (!PageDoorScript::LeaveForLobby()) throw Error("The loading screen is missing");
}

} // namespace game
