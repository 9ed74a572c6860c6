// Downloads over a real connection: from a content server that fails, and by a program that is killed.
#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <thread>

#include "client/assets/AssetBundleManager.h"
#include "client/assets/WebImageCache.h"
#include "client/settings/BuildVersion.h"
#include "client/settings/ServerInfo.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/draw/Image.h"
#include "engine/store/Files.h"
#include "engine/store/Json.h"
#include "engine/store/Settings.h"
#include "tests/engine/store/KilledProgram.h"
#include "tests/engine/web/LocalServer.h"

using namespace game;

namespace {

std::string pictureOfTheDay() { return Image(300, 200).png(); }
std::string contentOf(int version) { return std::string(400000, static_cast<char>('a' + version % 26)); }

Task<> download() {
    auto& content = AssetBundleManager::Instance();
    co_await content.GetBuildVersion();
    co_await content.CheckAndDownloadBundles([](float, bool) {}, [](int, int, int64_t, int64_t) {});
}

bool runDownload(const std::string& address) {
    BoxScript boxes;
    ServerInfo& servers = ServerInfo::Current();
    servers.CDN = servers.CDN_main = servers.CDN_1 = servers.CDN_2 = address;
    servers.cdn_timeout_s = 1;
    servers.cdn_buffer_size = 10000;
    auto running = startFree(download());
    for (auto end = std::chrono::steady_clock::now() + std::chrono::seconds(100);
         running.isRunning() && std::chrono::steady_clock::now() < end;) {
        World::measuredFrame();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return !running.isRunning();
}

std::string listWith(int version) {
    const std::string bytes = contentOf(version);
    BuildVersion list;
    list.bundles = {make<BuildAssetBundleInfo>()};
    *list.bundles[0] = {BuildAssetBundleInfo::BundleType::Prefabs, "ui_Android", version,
                        static_cast<int64_t>(bytes.size()), md5(bytes)};
    return toJson(list);
}

// A content server with one bundle, whose content changes with each request for the list of bundles.
struct ContentServer {
    // The first call of listWith() creates `Name` objects, which only the main thread may do. `first` is not used
    // otherwise.
    const std::string first = listWith(0);
    std::atomic<int> version = 0;
    std::atomic<int> faults = 0; // how many of the next downloads fail
    std::function<void(const Caller&, const std::string& bytes)> fault;
    LocalServer server{[this](const Caller& caller) {
        if (caller.head.find("build_Android.json") != caller.head.npos) caller.reply(listWith(++version));
        else if (caller.head.find(".png ") != caller.head.npos) caller.reply(pictureOfTheDay());
        else if (faults-- > 0) fault(caller, contentOf(version));
        else caller.reply(contentOf(version));
    }};
};

std::string stored(const std::string& ending = "") {
    const std::string file = AssetBundleManager::DownloadedFile("ui_Android.bundle" + ending);
    return Files::exists(file) ? Files::read(file) : "";
}

} // namespace

TEST(ContentServer, FailureIsFollowedByACompleteDownload) {
    struct {
        const char* what;
        std::function<void(const Caller&, const std::string& bytes)> fault;
    } cases[] = {
        {"500",
         [](const Caller& caller, const std::string&) { caller.send("HTTP/1.1 500 Oh\r\nContent-Length: 0\r\n\r\n"); }},
        {"silence", [](const Caller& caller, const std::string&) { caller.waitUntilGone(); }},
        {"silence in the middle",
         [](const Caller& caller, const std::string& bytes) {
             caller.send("HTTP/1.1 200 OK\r\nContent-Length: 400000\r\n\r\n" + bytes.substr(0, 90000));
             caller.waitUntilGone();
         }},
        {"another content",
         [](const Caller& caller, const std::string& bytes) { caller.reply("x" + bytes.substr(1)); }},
        {"cut",
         [](const Caller& caller, const std::string& bytes) {
             caller.send("HTTP/1.1 200 OK\r\nContent-Length: 400000\r\n\r\n" + bytes.substr(0, 90000));
         }},
        {"slow, and right",
         // The download takes longer than the time limit, which only counts the time without any data.
         [](const Caller& caller, const std::string& bytes) {
             caller.send("HTTP/1.1 200 OK\r\nContent-Length: 400000\r\n\r\n");
             for (size_t at = 0; at < bytes.size(); at += 100000) {
                 std::this_thread::sleep_for(std::chrono::milliseconds(400));
                 caller.send(bytes.substr(at, 100000));
             }
         }},
    };
    ContentServer content;
    for (auto& [what, fault] : cases) {
        SCOPED_TRACE(what);
        content.fault = fault;
        content.faults = 1;
        ASSERT_TRUE(runDownload(content.server.address()));
        EXPECT_EQ(stored(), contentOf(content.version));
        EXPECT_EQ(stored(".version"), std::to_string(content.version));
    }
    World::reset();
}

namespace {

// Requests pictures and stores settings in an endless loop, so that the program can be killed while it writes a picture
// or a setting.
Task<> lookAtPictures(std::string address) {
    for (int day = Settings::integer("day") + 1;; day++) {
        Settings::setInteger("day", day);
        Settings::setText("padding", std::string(static_cast<size_t>(day % 100) * 1000, 'x'));
        co_await WebImageCache::Request(format("{0}{1}.png", address, day));
        if (day % 10 == 0) Settings::save();
    }
}

} // namespace

// The next test runs this one in a process of its own, and kills it.
TEST(ContentServer, DISABLED_PlaysForEver) {
    Files::setApplication("killed");
    log::setConsole(false);
    const std::string address = std::getenv("CONTENT_SERVER");
    const auto looking = startFree(lookAtPictures(address));
    for (;;) runDownload(address);
}

// With --gtest_repeat=10, this test kills the program more than a hundred times.
TEST(ContentServer, ProgramKilledAtAnyMomentLeavesItsFilesWhole) {
    ContentServer content;
    const std::string home = Files::dataFolder() + "/home";
    for (const char* folder : {"XDG_DATA_HOME", "XDG_CACHE_HOME", "XDG_CONFIG_HOME"})
        setenv(folder, (home + "/" + folder).c_str(), 1);
    setenv("CONTENT_SERVER", content.server.address().c_str(), 1);
    Files::setApplication("killed"); // uses the same folders as the killed program
    static Random chance{1}; // static: with --gtest_repeat, each run of the test kills at other moments
    int bundles = 0, pictures = 0, lastDay = 0;
    for (int round = 0; round < 12; round++) {
        const int before = content.version;
        {
            KilledProgram program("*PlaysForEver");
            while (program.runs() && content.version < before + 2)
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
            std::this_thread::sleep_for(std::chrono::microseconds(chance.range(0, 100000)));
        }

        World::reset(); // the settings are read again
        LogCapture log;
        EXPECT_GE(Settings::integer("day"), lastDay);
        lastDay = Settings::integer("day");
        EXPECT_EQ(log.count(LogKind::Error), 0);
        // A bundle without a version is downloaded again, so its content doesn't matter.
        if (const std::string version = stored(".version"); !version.empty()) {
            bundles++;
            EXPECT_EQ(md5(stored()), md5(contentOf(toInt(version))));
        }
        for (auto& file : Files::list(Files::cacheFolder()))
            if (file.ends_with(".bytes")) {
                pictures++;
                EXPECT_EQ(Files::read(Files::cacheFolder() + "/" + file), pictureOfTheDay()) << file;
            }
    }
    EXPECT_GT(bundles, 0);
    EXPECT_GT(pictures, 0);
    EXPECT_GT(lastDay, 0);
    EXPECT_TRUE(runDownload(content.server.address()));
    EXPECT_EQ(stored(), contentOf(content.version));
    World::reset();
    Files::setApplication("");
    for (const char* variable : {"XDG_DATA_HOME", "XDG_CACHE_HOME", "XDG_CONFIG_HOME", "CONTENT_SERVER"})
        unsetenv(variable);
    World::reset();
}
