/*
 * Lets a developer report a bug from within the running game. OnBugReport remembers the game
 * speed, takes the screenshot, pauses the battle and opens the panel; OnSend posts the form, and
 * OnCancel closes the panel and undoes the pause. A successful OnSend closes through OnCancel as
 * well. `isProcessing` locks all three against each other while one of them waits.
 */
#include "client/check/BugReportScript.h"

#include "client/battle/Battle.h"
#include "client/platform/Console.h"
#include "client/platform/PlatformScript.h"
#include "client/settings/GameVersion.h"
#include "client/settings/ServerInfo.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/device/Platform.h"
#include "engine/draw/Graphics.h"
#include "engine/web/Http.h"
#include "engine/widgets/Anchors.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/TextureWidget.h"

namespace game {

void BugReportScript::onStarted() {
    // Outside the developer mode the whole object removes itself, so no button is left.
    if (!ServerInfo::Current().DevMode) return object().destroy();
    object().keep();
    start(ReleaseButton());
}

void BugReportScript::onSceneLoaded(const std::string&) {
    SavedTimeScale = 1; // OnCancel() would otherwise restore the speed of the last scene
    start(ReleaseButton());
}

// Clears the anchors at the end of the frame. It runs at the start and again after each loaded
// scene.
Task<> BugReportScript::ReleaseButton() {
    co_await endOfFrame();
    with(ButtonWidget, [](Widget& button) {
        if (auto* anchors = button.object().component<Anchors>()) anchors->Clear();
    });
}

// Stops the game while the report is open. This happens late in each frame, since battles, scenes and menus also set
// the speed in each frame.
void BugReportScript::onLateFrame() {
    if (ReportPanel && ReportPanel->isShown()) setTimeScale(0);
}

// ---- The screenshot ----

Task<> BugReportScript::OnBugReport() {
    // A second call with the panel open would read the speed 0 that onLateFrame sets, and closing
    // the panel would then leave the game frozen.
    if (isProcessing || (ReportPanel && ReportPanel->isShown())) co_return;
    const During processing(isProcessing);
    SavedTimeScale = timeScale();
    // Taken before the panel is shown, so that the panel does not cover the game in the picture.
    co_await CaptureScreen();
    // If the battle is paused already, the report does not resume it afterwards.
    pausedBattle = SavedTimeScale > 0 ? Battle::Current() : nullptr;
    with(pausedBattle, [](Battle& battle) { battle.object().send("PauseGame"); });
    setText(Notice, "");
    setShown(ReportPanel, true);
}

Task<> BugReportScript::CaptureScreen() {
    savedShot.clear();
    co_await endOfFrame();
    Image picture = Graphics::picture();
    // Has to come before the next line, which moves the picture into the texture.
    savedShot = picture.jpeg();
    shownShot = std::make_unique<Texture>("BugReport", std::move(picture));
    // `shownShot` keeps the ownership. The widget gets the new texture without a wait in between,
    // so no frame is drawn with the replaced one.
    with(CapturedScreen, [&](TextureWidget& widget) { widget.texture = shownShot.get(); });
}

// ---- The report ----

Task<> BugReportScript::OnSend() {
    const std::string message = MessageInput ? MessageInput->text() : "";
    if (isProcessing || message.empty()) co_return;
    if (ServerInfo::Current().BugReporter.empty()) {
        setText(Notice, localized("Text_BugReport_NoAddress"));
        co_return;
    }
    const During processing(isProcessing);
    setText(Notice, "");
    // Works on copies. After a failure the panel stays open with the message and the screenshot,
    // and the developer can send again.
    if (!co_await Send(message, savedShot)) {
        setText(Notice, localized("Text_BugReport_Failed"));
        co_return;
    }
    // Cleared by hand, since OnCancel does nothing while it is set and `processing` lasts until
    // the end of this task.
    isProcessing = false;
    savedShot.clear();
    OnCancel();
}

Task<bool> BugReportScript::Send(std::string message, std::string shot) {
    constexpr int aboveThePanel = 200000;
    const Ref<Object> busy = UtilFunctions::GetLoadingProgress(aboveThePanel);
    // Removes the busy sign on every way out of this task, whether the report was sent or not.
    Guard done([busy] { with(busy, [](Object& sign) { sign.send("SetDestroy"); }); });

    HttpRequest form{.address = ServerInfo::Current().BugReporter, .post = true};
    auto add = [&](const char* name, std::string value) { form.fields.push_back({name, std::move(value)}); };
    add("username", PlatformScript::AccountName);
    add("os", Platform::facts().name);
    add("platform", Platform::reportId());
    add("build", GameVersion::MakeString());
    // The last value is the number of fields so far, 4 at this place. Moving this line or adding a
    // field above it changes that number.
    if (!shot.empty()) form.file = {"screenshot", "screenshot.jpeg", "image/jpeg", std::move(shot), form.fields.size()};
    if (findObject("DebugConsole")) add("log", Console::log());
    // The summary is the first line, the description the whole message without its line breaks.
    // "Crash.\nTwice." gives "Crash." and "Crash.Twice."; a message that begins with a line break
    // gets "No Title".
    const std::string title = message.substr(0, message.find('\n')), text = replaced(message, "\n", "");
    add("summary", title.empty() ? "No Title" : title);
    add("description", text.empty() ? "no description" : text);

    HttpReply reply(std::move(form));
    co_await reply.done();
    // A reply counts only if its body is exactly "true". Any other answer is logged and treated as
    // a failure.
    if (reply.succeeded() && reply.body() == "true") {
        log::info("Success to send bug report.");
        co_return true;
    }
    log::warning("Failed to send bug report. {0}", reply.body().empty() ? reply.message() : reply.body());
    co_return false;
}

void BugReportScript::OnCancel() {
    if (isProcessing) return;
    with(MessageInput, [](TextInput& input) { input.set(""); });
    setShown(ReportPanel, false);
    // Set only if this report has paused the battle, and empty if the battle has gone since.
    if (pausedBattle) pausedBattle->object().send("UnpauseGame");
    pausedBattle = nullptr;
    // Lasts only because the panel is hidden above; onLateFrame would otherwise set the speed to 0
    // again in the same frame.
    setTimeScale(SavedTimeScale);
}

REGISTER(BugReportScript, Component) {
    FIELDS(CapturedScreen, ReportPanel, ButtonWidget, MessageInput, Notice);
    OPERATIONS(OnBugReport, OnSend, OnCancel);
}

} // namespace game
