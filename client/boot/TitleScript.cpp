/*
 * Takes the player from a cold start to the login. onCreated ends the previous session and resets
 * shared state, then onStarted launches StartUp, a task that awaits one step after the other,
 * because each step needs the result of the one before: the bundle list, the bundles, the texts
 * and the tables. The steps report to the player through one status line. A step that cannot go on
 * does not return an error but waits forever, so code after it can rely on its success.
 */
#include "client/boot/TitleScript.h"

#include "client/assets/AssetBundleManager.h"
#include "client/boot/DownloadProgressScript.h"
#include "client/data/GameDataTable.h"
#include "client/data/LocalizationTable.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/net/NetworkUtilFunctions.h"
#include "client/platform/PlatformScript.h"
#include "client/presentation/UtilScene.h"
#include "client/settings/ServerInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/OptionScript.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/device/Platform.h"
#include "engine/draw/Fader.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/TweenAlpha.h"

namespace game {

void TitleScript::onCreated() {
    NetworkUtilFunctions::SetCryptKey(""); // a session that has ended leaves its key behind
    UtilFunctions::EndSession();
    AssetBundleManager::Instance().CleanUp();
    WorldMapScript::currentMenu = WorldMapScript::ECurrentMenu::Town;
    for (auto& hidden : {GuestLoginButton, TestIDLoginButton, TestIDInputObject}) setShown(hidden, false);
    // The terms are pages of the support site (CSFormat). Without this site, they are hidden.
    setShown(TermObj, !ServerInfo::Current().CSFormat.empty());
}

void TitleScript::onStarted() {
    // Removes a story that was still playing when the player returned to the title.
    if (Object* story = findObject("ScenarioPlayer")) story->destroy();
    OptionScript::ApplyOption();
    with(BlackUITexture, [](Fader& curtain) {
        curtain.alpha = 1;
        curtain.show(2);
    });
    start(StartUp());
}

void TitleScript::onFrame() {
    // The frame time as a factor keeps the turning speed the same at every frame rate.
    with(RotationTarget, [](Object& object) { object.transform().turn({0, 1, 0}, 5 * frameTime()); });
}

// ---- The status line ----

void TitleScript::SetStatus(const std::string& text) {
    with(statusLabel, [&](Object& object) { setText(object.component<Label>(), text); });
}

// Plays the label's tween in one direction and waits only for the part that is left, since an
// earlier fade may have stopped half way. With a duration of 2 seconds and a factor of 0.25,
// fading in waits 1.5 seconds and fading out 0.5. Without a label or a tween it ends at once.
static Task<> fade(Ref<Object> label, bool in) {
    TweenAlpha* tween = label ? label->component<TweenAlpha>() : nullptr;
    if (!tween) co_return;
    const float left = in ? 1 - tween->factor() : tween->factor();
    in ? tween->PlayForward() : tween->PlayReverse();
    co_await realSeconds(tween->duration * left);
}
Task<> TitleScript::Status(std::string text) {
    SetStatus(text);
    co_await fade(statusLabel, true);
}
Task<> TitleScript::StatusAway() { co_await fade(statusLabel, false); }

// ---- From the start to the tables ----

Task<> TitleScript::StartUp() {
    co_await AssetBundleManager::Instance().UnloadUnusedAssets(true);
    setShown(statusLabel, true);
    co_await PlatformScript::Initialize();
    log::info("[Platform] AccountName: {0}", PlatformScript::AccountName);
    // Kept until the list is there: a developer who skips the update still gets the build version
    // and goes on to the login, but without a download.
    const bool downloads = co_await MayDownload();
    co_await GetBundleList();
    if (downloads) co_await DownloadContent();
    // The empty callback ignores the progress, so the status line keeps its text during this step.
    co_await AssetBundleManager::Instance().Startup([](int, int) {});
    co_await InitializeProcess();
    co_await LoginProcess();
}

Task<bool> TitleScript::MayDownload() {
    bool needsUpdate = false;
    // The callback writes to a variable in this task's frame, so it must not run after the task
    // has ended.
    co_await user().account().CheckVersion(tiedToTask([&](bool needed) { needsUpdate = needed; }));
    if (!needsUpdate) {
        // Waits for the old text to fade out, because GetBundleList sets the next one and fades it
        // in.
        co_await StatusAway();
        log::info("version alright!");
        co_return true;
    }
    log::info("[need native update]");
    if (ServerInfo::Current().DevMode) {
        if (!co_await MessageBox::Confirm("Text_UpdateAPK", "Text_OK", "Text_Ignore")) {
            log::info("Ignore apk download.");
            co_return false;
        }
    } else co_await MessageBox::Tell("Text_UpdateAPK");
    // Reached by players who have confirmed the message and by developers who have chosen to
    // update.
    Platform::openAddress(ServerInfo::Current().APK);
    co_await realSeconds(1);
    World::quit();
    // The code goes on after quit(). Without this wait, StartUp would continue with the bundles
    // and the login while the game is closing.
    co_await forever();
    co_return false;
}

// Reports a damaged bundle, then waits forever: ReportDamage loads the title again, which ends this task.
Task<> TitleScript::StopAtDamage(std::string bundleName) {
    co_await AssetBundleManager::Instance().ReportDamage(std::move(bundleName));
    co_await forever();
}

// Runs once from StartUp and again after each failed download, so that a new attempt starts from a
// fresh build version.
Task<> TitleScript::GetBundleList() {
    start(Status(localized("Text_CheckAndDownload"))); // fades in while the servers are asked
    Running<> warning = start(WarnOfSilence());
    co_await AssetBundleManager::Instance().GetBuildVersion();
    // Without this, an answer after 3 seconds would still be followed by the warning at 8 seconds,
    // over the text of a later step.
    warning.stop();
    SetStatus(localized("Text_CheckAndDownload")); // replaces the warning, if that was shown
    // StopAtDamage does not return, so callers can rely on a build version being set.
    if (!AssetBundleManager::Instance().buildVersion) co_await StopAtDamage("build");
}

// Tells the player after 8 seconds that no content server has answered yet. GetBuildVersion keeps trying.
Task<> TitleScript::WarnOfSilence() {
    co_await realSeconds(8);
    SetStatus(localized("Text_NoContentServer"));
}

// Returns null if the template, the UI root or the script is missing. The download then runs
// without a display. The panel starts hidden and appears with the first progress report.
static DownloadProgressScript* makeDownloadPanel() {
    Object* prefab = loadTemplate("PageDoor/DownloadProgress");
    Object* parent = UtilFunctions::GetUIRoot();
    if (!prefab || !parent) return nullptr;
    Object& panel = clone(*prefab, *parent);
    panel.hide();
    return panel.component<DownloadProgressScript>();
}

// Tries until all bundles are there. After a failure the player has to confirm a message before
// the next attempt, which keeps the loop from hammering the servers.
Task<> TitleScript::DownloadContent() {
    for (bool success = false; !success;) {
        // One panel serves all attempts; it is made again only if it has gone in the meantime.
        if (!downloadPanel) downloadPanel = makeDownloadPanel();
        // The callbacks capture this reference instead of the component, and with() skips them if
        // the panel no longer exists.
        Ref<DownloadProgressScript> panel = downloadPanel;
        success = co_await AssetBundleManager::Instance().CheckAndDownloadBundles(
            [panel](float progress, bool bigDownload) {
                with(panel, [&](DownloadProgressScript& download) {
                    download.object().show();
                    // Called with each progress report of a big download, so SetWebtoonMode has to
                    // bear repeated calls.
                    if (bigDownload) download.SetWebtoonMode();
                    download.UpdateDownload(progress);
                });
            },
            [panel](int index, int count, int64_t bytes, int64_t size) {
                with(panel, [&](DownloadProgressScript& download) {
                    download.UpdateDownloadLength(index, count, bytes, size);
                });
            });
        if (success) break;
        co_await MessageBox::Tell("Error_BadAnswer");
        co_await GetBundleList();
    }
    // If there is no panel, both this call and the wait below pass at once.
    with(downloadPanel, [](DownloadProgressScript& download) { download.EndDownload(); });
    // A large download shows a comic, which the player may still be reading.
    co_await until([panel = downloadPanel] { return !panel || !panel->object().isActive(); });
}

// Loads the texts before the tables. Each bundle is unloaded as soon as its content has been taken
// over.
Task<> TitleScript::InitializeProcess() {
    auto& content = AssetBundleManager::Instance();
    start(Status(localized("Text_Initialize")));

    log::info("Load Localization Table");
    Ref<Object> prefab = co_await content.LoadLocalizationTable();
    LocalizationTable* texts = prefab ? clone(*prefab).component<LocalizationTable>() : nullptr;
    // Does not return, so `texts` is not null from here on.
    if (!texts) co_await StopAtDamage("localization");
    texts->InitializeLocalization();
    co_await content.UnloadLocalizationTableBundle();
    log::info("Load Localization Table Done");

    log::info("Load Game Data Table");
    co_await content.LoadGameDataTableBundle();
    // A failure arrives as a value instead of ending this task, so the bundle is unloaded in
    // either case before the damage is reported. A progress of 0.376 is shown as "Loading... 37%".
    const auto loaded = co_await outcomeOf(GameDataTable::Instance().InitializeAllAsync(
        [this](float progress) { SetStatus(format("Loading... {0}%", cutToInt(progress * 100))); }));
    co_await content.UnloadGameDataTableBundle();
    if (loaded != Outcome::Ended) co_await StopAtDamage("table");
    log::info("Loaded Game Data Table Done");
}

REGISTER(TitleScript, Component) {
    FIELDS(latecomers, statusLabel, startLabel, firstLoginButton, UnregistaerBtn, nicknameBox, GuestLoginButton,
           TestIDLoginButton, TestIDInputObject, TermObj, RotationTarget, BlackUITexture, titleParts);
    OPERATIONS(OnPushStart, OnPushGuestStart, OnTestIDButton, InputTestIDOK, OnOrvaneLogin, OnNickname, OnUnRegister,
               OnToggleTermButton1, OnToggleTermButton2, OnTermLink, OnPrivacyLink);
}

} // namespace game
