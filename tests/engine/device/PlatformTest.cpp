/*
 * Checks what the engine asks of a Linux system: facts about the machine, the stored device id,
 * the language and opening web pages. The tests work on the real environment and data folder, so
 * they put back the variables they change. Most of them end with World::reset() so that the next
 * one starts with an empty world. Opening a page needs a press by the player, which the tests make
 * with Input::tap() and a frame.
 */
#include "engine/device/Platform.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/device/WebView.h"
#include "engine/input/Input.h"
#include "engine/store/Files.h"
#include "tests/Soon.h"

using namespace engine;

TEST(Platform, ReportsTheMachine) {
    PlatformFacts facts = Platform::facts();
    EXPECT_EQ(facts.name, "Linux");
    EXPECT_FALSE(facts.processor.empty());
    EXPECT_EQ(facts.deviceId.size(), 32u);
    EXPECT_EQ(Platform::facts().deviceId, facts.deviceId);

    MemoryFigures memory = Platform::memory();
    EXPECT_GT(memory.available, 1 << 20);
    EXPECT_GT(memory.total, memory.available);
    EXPECT_GT(memory.threshold, 0);

    Platform::setClipboard("1001");
    EXPECT_EQ(Platform::clipboard(), "1001");
    World::reset();
}

TEST(Platform, NeverOverwritesTheKeyToAnAccount) {
    const std::string path = Files::dataFolder() + "/device", known = "0123456789abcdef0123456789abcdef";
    const std::string fresh = Platform::facts().deviceId;
    EXPECT_EQ(Files::read(path), fresh + "\n");
    Files::write(path, known);
    // The file is read again on every call, so an id that was put there from outside takes effect
    // at once and wins over the one this machine would make.
    EXPECT_EQ(Platform::facts().deviceId, known);

    LogCapture log;
    int damaged = 0;
    // Zero bytes, an empty file and an id of 31 characters all count as damaged. The new id equals
    // the first one in each case, so it can be made again and is not random.
    for (const std::string& content : {std::string(4, '\0'), std::string(), known.substr(1)}) {
        Files::write(path, content);
        EXPECT_EQ(Platform::facts().deviceId, fresh);
        EXPECT_EQ(Files::read(path), fresh + "\n");
        // The damaged content is kept beside the file under a name not yet taken: .broken, then
        // .broken2, then .broken3.
        EXPECT_EQ(Files::read(path + (++damaged == 1 ? ".broken" : format(".broken{0}", damaged))), content);
    }
    EXPECT_EQ(Platform::facts().deviceIdFault, "");

    Files::remove(path);
    Files::write(path + "/kept", known); // a folder instead of the file cannot be read, even by root
    const PlatformFacts facts = Platform::facts();
    EXPECT_EQ(facts.deviceId, fresh);
    // If the file cannot be read at all, the id is still given, but the fault is reported and
    // whatever is at the path stays untouched.
    EXPECT_NE(facts.deviceIdFault, "");
    EXPECT_EQ(Files::read(path + "/kept"), known);
    World::reset();
}

TEST(Platform, ReportsTheSystemLanguage) {
    struct {
        const char* locale;
        const char* name;
    } cases[] = {
        {"ko_KR.UTF-8", "Korean"},
        {"zh_TW.UTF-8", "ChineseTraditional"},
        {"zh_CN", "ChineseSimplified"},
        {"de@euro", "German"},
        {"C", "English"},
        {"", "English"},
    };
    for (auto& c : cases) {
        // LC_ALL takes precedence over the other locale variables, so the result does not depend
        // on the settings of the machine that runs the test.
        setenv("LC_ALL", c.locale, 1);
        EXPECT_EQ(Platform::facts().language, c.name) << c.locale;
    }
    unsetenv("LC_ALL");
}

TEST(Platform, OpensOnlyWebAddressesWithoutAShell) {
    const std::string folder = Files::dataFolder(), note = folder + "/note", path = std::getenv("PATH");
    std::filesystem::create_directories(folder);
    setenv("NOTE", note.c_str(), 1);
    // Programs are looked up in this folder first, so the one found there runs in place of the
    // real browser. The path starts at the working directory, so the tests have to be run from the
    // top folder of the project.
    setenv("PATH", (std::filesystem::current_path().string() + "/tests/engine/device/browser:" + path).c_str(), 1);

    std::string address = "HTTPS://server/?a='b' \"c\"&d=$(touch " + folder + "/harm);`touch " + folder + "/harm`";
    EXPECT_FALSE(Platform::openAddress(address)) << "the player has pressed nothing";
    Input::tap({});
    World::frame(0.02);
    EXPECT_TRUE(Platform::openAddress(address));
    EXPECT_FALSE(Platform::openAddress(address)) << "one page for each press";
    // The browser is a process of its own, so its note appears some time after openAddress() has
    // returned.
    EXPECT_TRUE(soon([&] { return Files::exists(note); }));
    // The address must arrive unchanged, with its quotes, backquotes and $(). Had a shell read it,
    // the text would differ and the harm file would exist.
    EXPECT_EQ(Files::read(note), "1|" + address + "|");
    EXPECT_FALSE(Files::exists(folder + "/harm"));

    Files::remove(note);
    // A new press, so that the addresses below are refused for what they are and not because no
    // press is left.
    Input::tap({});
    World::frame(0.02);
    LogCapture log;
    for (const char* refused : {"", "file:///etc/passwd", "javascript:alert(1)", "/bin/sh", "--help", "httpx://server"})
        EXPECT_FALSE(Platform::openAddress(refused)) << refused;
    EXPECT_EQ(log.count(LogKind::Warning), 6);
    EXPECT_FALSE(Files::exists(note));
    setenv("PATH", path.c_str(), 1);
    unsetenv("NOTE");
    World::reset();
}

TEST(WebView, OpensEachPageOnce) {
    PlatformRecorder platform;
    WebView& view = World::make("View").add<WebView>();
    std::vector<std::string> heard;
    view.onLoaded = [&](const std::string& address) { heard.push_back("loaded " + address); };
    view.onError = [&](const std::string& address) { heard.push_back("failed " + address); };
    view.load("https://server/notice");
    EXPECT_TRUE(platform.opened.empty()) << "not before it is visible";
    view.setVisible(true);
    // Hiding and showing the view again must not open the page a second time, so only one address
    // is recorded below.
    view.setVisible(false);
    view.setVisible(true);
    view.load("file:///etc/passwd");
    World::frame(0.02);
    EXPECT_EQ(platform.opened, std::vector<std::string>{"https://server/notice"});
    EXPECT_EQ(heard, (std::vector<std::string>{"loaded https://server/notice", "failed file:///etc/passwd"}));
    World::reset();
}
