#include "client/check/BugReportScript.h"

#include "client/battle/Battle.h"
#include "client/platform/Console.h"
#include "client/settings/GameVersion.h"
#include "client/settings/ServerInfo.h"
#include "engine/core/Time.h"
#include "engine/device/Platform.h"
#include "engine/web/Http.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/TextInput.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

namespace {

struct Hurry : Component {
    void onFrame() override { setTimeScale(3); }
};

struct BugReport : RealScreen {
    PlatformRecorder machine;
    HttpScript server{[](auto&) { return HttpScript::Answer{.body = "true", .delay = 0.5}; }};
    Ref<BugReportScript> report;

    BugReport() {
        ServerInfo::Current().DevMode = true;
        ServerInfo::Current().BugReporter = "http://reports.test/new";
        make();
    }
    ~BugReport() override { ServerInfo::Load(); }

    void make() {
        report = clone(*loadTemplate("BugReport")).component<BugReportScript>();
        wait(0.1);
    }
    Object& widget(const char* name) { return *report->object().find(name); }
    bool isOpen() const { return report->ReportPanel->isShown(); }
    void write(const char* message) {
        tap(widget("Report_Button"));
        ASSERT_TRUE(isOpen());
        report->MessageInput->set(message);
    }
    static std::string fieldsOf(const HttpRequest& request) {
        std::string all;
        for (size_t i = 0; i <= request.fields.size(); i++) {
            if (request.file && request.file->place == i) all += request.file->field + "\n";
            if (i < request.fields.size() && request.fields[i].name != "platform" && request.fields[i].name != "log")
                all += request.fields[i].name + "=" + request.fields[i].value + "\n";
        }
        return all;
    }
};

} // namespace

TEST_F(BugReport, SendsThreeLinesWithThePictureAndWithoutSecrets) {
    World::make("DebugConsole").add<Console>();
    log::maskText("session-4711");
    log::info("Logged in with session-4711 on device-1");
    log::maskText(Platform::facts().deviceId);
    write("A\nB\nC");
    tap(widget("Send"));
    report->OnCancel();
    EXPECT_TRUE(isOpen()) << "a running report cannot be cancelled";
    report->object().send("OnSend");
    wait(1);
    ASSERT_EQ(server.requests.size(), 1u);
    const HttpRequest& sent = server.requests[0];
    EXPECT_EQ(sent.address, "http://reports.test/new");
    EXPECT_EQ(fieldsOf(sent),
              "username=\nos=Linux\nbuild=" + GameVersion::MakeString() + "\nscreenshot\nsummary=A\ndescription=ABC\n");
    EXPECT_EQ(sent.file->name + " " + sent.file->type, "screenshot.jpeg image/jpeg");
    EXPECT_TRUE(Image::decode(sent.file->bytes));
    for (auto& [name, value] : sent.fields) {
        EXPECT_EQ(value.find("session-4711"), value.npos) << name;
        EXPECT_EQ(value.find("device-1"), value.npos) << name << ": guests log in with it";
        if (name == "log") EXPECT_NE(value.find("Logged in with"), value.npos);
    }
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(report->MessageInput->text(), "");
}

TEST_F(BugReport, KeepsTextAndPictureUntilTheyHaveArrived) {
    write("It is dark");
    const std::string picture = report->savedShot;
    ServerInfo::Current().BugReporter = "";
    tap(widget("Send"));
    EXPECT_EQ(server.requests.size(), 0u);
    std::string notice = report->Notice->text;
    EXPECT_NE(notice, "");
    ServerInfo::Current().BugReporter = "http://reports.test/new";
    for (const HttpScript::Answer& answer : {HttpScript::Answer{.body = "false"}, {.status = 500, .body = "true"}}) {
        server.answer = [&](auto&) { return answer; };
        tap(widget("Send"));
        wait(0.5);
        EXPECT_TRUE(isOpen());
        EXPECT_EQ(report->MessageInput->text(), "It is dark");
        EXPECT_NE(report->Notice->text, notice);
    }
    server.answer = [](auto&) { return HttpScript::Answer{.body = "true"}; };
    tap(widget("Send"));
    wait(0.5);
    EXPECT_FALSE(isOpen());
    ASSERT_EQ(server.requests.size(), 3u);
    EXPECT_EQ(server.requests[2].file->bytes, picture);
}

TEST_F(BugReport, FreezesTheGameWhateverElseSetsItsSpeed) {
    setTimeScale(2);
    World::frame(0.02);
    Battle& battle = World::make("battleObject").add<Battle>();
    for (const bool isInBattle : {true, false}) {
        write("");
        Component& other = World::make("Hurry").add<Hurry>();
        const double before = gameTime();
        World::run(5);
        EXPECT_EQ(gameTime(), before);
        other.object().destroyNow();
        tap(widget("Send"));
        EXPECT_TRUE(isOpen()) << "an empty message is not sent";
        tap(widget("Close"));
        EXPECT_FALSE(isOpen());
        wait(0.1);
        EXPECT_EQ(timeScale(), isInBattle ? 1 : 2);
        if (isInBattle) battle.object().destroyNow();
        setTimeScale(2);
        World::frame(0.02);
    }
}

TEST_F(BugReport, ExistsForDevelopersOnlyAndInAllScenes) {
    World::clearScene();
    World::announceScene("Another");
    World::run(2);
    EXPECT_TRUE(report);
    ServerInfo::Current().DevMode = false;
    make();
    EXPECT_FALSE(report);
}
