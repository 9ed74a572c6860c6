/*
 * Runs the downloader of bundles and pictures against scripted servers that answer from memory.
 * `offer` fills both the build list and the files, `answer` serves them, and `run` starts the
 * download as a task and drives frames until it ends. Between two runs, a test changes the offer,
 * the stored files or the faults. It then compares the number of requests, the message boxes and
 * the bytes on disk.
 */
#include <gtest/gtest.h>

#include <map>

#include "client/assets/AssetBundleManager.h"
#include "client/assets/WebImageCache.h"
#include "client/settings/BuildVersion.h"
#include "client/settings/ServerInfo.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/device/Platform.h"
#include "engine/draw/Texture.h"
#include "engine/store/Files.h"
#include "engine/store/Json.h"
#include "engine/web/Http.h"
#include "tests/client/model/TestUserData.h"

using namespace game;

namespace {

// The list is requested anew in each run, so that a changed offer is noticed. The check has to be
// EXPECT: ASSERT contains a plain `return`, which a coroutine can't have.
Task<> downloadAll() {
    auto& content = AssetBundleManager::Instance();
    co_await content.GetBuildVersion();
    EXPECT_TRUE(co_await content.CheckAndDownloadBundles([](float, bool) {}, [](int, int, int64_t, int64_t) {}));
}

// A task that was started freely hands nothing back, so the result goes into a vector that the
// test and the coroutine share.
Task<> checkFiles(Shared<std::vector<std::string>> wrong) {
    *wrong = co_await AssetBundleManager::Instance().CheckWrongDownloadFiles([](int, int, int) {});
}

// `name` is taken by value, since the coroutine goes on after the caller's temporary string is
// gone.
Task<> measure(std::string name, Shared<std::vector<int>> widths) {
    auto picture = co_await AssetBundleManager::Instance().GetImageFromURL("http://pictures/" + name);
    // A failed picture adds a 0 instead of nothing, so the number of entries shows that each
    // request has ended.
    widths->push_back(picture ? picture->width() : 0);
}

Task<> showPicture(Shared<std::vector<std::string>> seen) {
    seen->push_back((co_await WebImageCache::Request("http://pictures/Road.jpg")).value_or("none"));
}

// Content servers with a few bundles. A file with an entry in `faults` fails once.
struct Download : testing::Test {
    std::map<std::string, std::string> files;
    BuildVersion offered;
    // Calls `answer` at each request, so changes to `files`, `offered` and `faults` take effect
    // even in the middle of a run.
    HttpScript servers{[this](const HttpRequest& request) { return answer(request); }};
    BoxScript boxes;
    std::map<std::string, HttpScript::Answer> faults; // by file name

    HttpScript::Answer answer(const HttpRequest& request) {
        const std::string name = request.address.substr(request.address.rfind('/') + 1);
        // `extract` also removes the entry, so the next request for this name gets the proper
        // answer. Faults come first and can hit the build list too.
        if (auto fault = faults.extract(name)) return fault.mapped();
        if (name == "build_Android.json") return {200, toJson(offered)};
        auto file = files.find(name);
        return file == files.end() ? HttpScript::Answer{404} : HttpScript::Answer{200, file->second};
    }

    void offer(const std::string& name, const std::string& bytes, int version) {
        auto info = make<BuildAssetBundleInfo>();
        info->type = BuildAssetBundleInfo::BundleType::Prefabs;
        info->bundleName = name + "_Android";
        info->version = version;
        info->size = static_cast<int64_t>(bytes.size());
        info->md5_str = md5(bytes);
        // An older entry of the same name is replaced, and the new one goes to the end.
        // `offered.bundles.pop_back()` thus withdraws whatever was offered last.
        std::erase_if(offered.bundles, [&](auto& other) { return other->bundleName == info->bundleName; });
        offered.bundles.push_back(info);
        files[info->FileName()] = bytes;
    }

    void SetUp() override {
        // This folder is static and one test changes it, so each test has to start by setting it
        // again.
        AssetBundleManager::packageFolder = "none";
        ServerInfo& info = ServerInfo::Current();
        info.CDN = info.CDN_main = "http://one/";
        info.CDN_1 = "http://two/";
        info.CDN_2 = "http://three/";
        offer("ui", "panels", 1);
        offer("bgm", std::string(300000, 'm'), 1);
    }
    void TearDown() override { World::reset(); }

    // Downloads all bundles that are missing or old. Returns how many were requested.
    size_t run() {
        size_t before = servers.requests.size();
        auto running = startFree(downloadAll());
        // At most 3000 frames of 0.05 s, or 150 simulated seconds. A download that hangs fails the
        // check below instead of blocking the tests.
        for (int i = 0; i < 3000 && running.isRunning(); i++) World::frame(0.05);
        EXPECT_FALSE(running.isRunning());
        size_t lists = 0;
        for (size_t i = before; i < servers.requests.size(); i++)
            lists += servers.requests[i].address.ends_with(".json");
        // Requests for the list don't count, however often it was tried: one list and two bundles
        // give 2.
        return servers.requests.size() - before - lists;
    }
    // A missing file and an empty one both give "".
    static std::string stored(const std::string& file) {
        const std::string path = AssetBundleManager::DownloadedFile(file);
        return Files::exists(path) ? Files::read(path) : "";
    }
};

} // namespace

TEST_F(Download, FetchesOnlyWhatHasChanged) {
    EXPECT_EQ(run(), 2u);
    EXPECT_EQ(stored("ui_Android.bundle"), "panels");
    EXPECT_EQ(stored("ui_Android.bundle.version"), "1");
    EXPECT_EQ(run(), 0u);

    offer("ui", "new panels", 2);
    EXPECT_EQ(run(), 1u);
    EXPECT_EQ(stored("ui_Android.bundle"), "new panels");

    // The version file is missing, as after an interrupted download.
    Files::remove(AssetBundleManager::DownloadedFile("bgm_Android.bundle.version"));
    // The bundle itself is still there, but without its version file it counts as missing.
    EXPECT_EQ(run(), 1u);

    offered.bundles.pop_back(); // "ui" is no longer offered
    offer("table", "rows", 1);
    run();
    EXPECT_EQ(stored("ui_Android.bundle"), "");
    // Only the bundle is deleted; its version file stays behind.
    EXPECT_EQ(stored("ui_Android.bundle.version"), "2");
}

TEST_F(Download, IsDeletedIfThePackageIsNewer) {
    run();
    const std::string package = Files::dataFolder() + "/package";
    AssetBundleManager::packageFolder = package;
    offer("ui", "new panels", 2);
    // This list also names "bgm" in version 1. That is no newer than the downloaded one, which
    // therefore stays.
    Files::write(package + "/Android/build_Android.json", toJson(offered));
    Files::write(package + "/Android/ui_Android.bundle", "new panels");
    EXPECT_EQ(run(), 0u);
    EXPECT_EQ(stored("ui_Android.bundle"), ""); // deleted, since it would hide the newer bundle of the package
    EXPECT_EQ(stored("bgm_Android.bundle").size(), 300000u);
}

TEST_F(Download, SavesTheListAfterAnInterruptedStart) {
    const std::string savedList = Files::dataFolder() + "/build.version.json";
    run();
    offer("table", "rows", 1);
    // Read before the second run, so it names "ui" and "bgm" but not yet "table".
    const std::string list = Files::read(savedList);
    EXPECT_TRUE(list.ends_with("}\n"));
    run();
    Files::write(savedList, list); // as if the program had ended before it saved the new list
    // Nothing is requested, as "table" is already stored. If the old list stayed on disk, no list
    // would name "table" once it is withdrawn below.
    EXPECT_EQ(run(), 0u);
    offered.bundles.pop_back();
    run();
    EXPECT_EQ(stored("table_Android.bundle"), "");
}

TEST_F(Download, FindsBrokenFiles) {
    run();
    TestUserData& player = TestUserData::make();
    const std::string panels = AssetBundleManager::DownloadedFile("ui_Android.bundle");
    Files::write(panels, "pan");
    Files::remove(AssetBundleManager::DownloadedFile("bgm_Android.bundle"));
    auto wrong = make<std::vector<std::string>>();
    startFree(checkFiles(wrong));
    World::run(10);
    // Only the file that was cut to 3 of its 6 bytes is reported, not the one that is missing
    // altogether.
    EXPECT_EQ(*wrong, std::vector<std::string>{panels});
    EXPECT_EQ(player.asked, std::vector<std::string>{"SendClientLog"});

    AssetBundleManager::DeleteVersionFiles(*wrong);
    // "ui" is fetched for lack of a version file, "bgm" for lack of the bundle.
    EXPECT_EQ(run(), 2u);
    EXPECT_EQ(stored("ui_Android.bundle"), "panels");
}

TEST_F(Download, ReplacesAFolderInPlaceOfABundle) {
    const std::string panels = AssetBundleManager::DownloadedFile("ui_Android.bundle");
    for (const bool hasVersionFile : {false, true}) {
        // In the second round, the first has left a proper file here, which must go before a
        // folder can take its name.
        Files::removeFolder(panels);
        Files::remove(panels);
        Files::write(panels + "/inside", "?");
        if (hasVersionFile) {
            Files::write(panels + ".version", "1");
            AssetBundleManager::DeleteVersionFiles({panels});
        }
        run();
        EXPECT_EQ(stored("ui_Android.bundle"), "panels");
        EXPECT_EQ(boxes.shown.size(), 1u); // the question before the download, and no error
        boxes.shown.clear();
    }
}

TEST_F(Download, AsksWhenNothingCanBeStored) {
    Files::write(Files::dataFolder() + "/bundles", "a file where the folder should be");
    // Confirming the box means another attempt, which succeeds because the obstacle has been
    // removed by then.
    boxes.confirms = [&](const BoxText& box) {
        if (box.text == "Text_Cant_Write_To_Disk") Files::remove(Files::dataFolder() + "/bundles");
        return true;
    };
    // One request for each bundle: the failure to store caused no additional one.
    EXPECT_EQ(run(), 2u);
    EXPECT_EQ(boxes.shown[1].text, "Text_Cant_Write_To_Disk");
    EXPECT_EQ(stored("ui_Android.bundle"), "panels");
}

TEST_F(Download, TriesTheNextServerUntilAFileIsComplete) {
    // "pan" has the wrong size. "Panels" has the right size of 6 bytes, so only its checksum gives
    // it away.
    struct {
        const char* what;
        HttpScript::Answer fault;
    } cases[] = {{"refused", {500}},
                 {"silent", {200, "", 0, HttpState::TimedOut}},
                 {"cut", {200, "pan"}},
                 {"changed on the way", {200, "Panels"}}};
    for (auto& [what, fault] : cases) {
        SCOPED_TRACE(what);
        // Makes the bundle missing again, so that each round has to download it.
        Files::remove(AssetBundleManager::DownloadedFile("ui_Android.bundle"));
        boxes.shown.clear();
        faults["ui_Android.bundle"] = fault;
        run();
        EXPECT_EQ(stored("ui_Android.bundle"), "panels");
        ASSERT_EQ(boxes.shown.size(), 2u);
        EXPECT_EQ(boxes.shown[1].text, "Error_NetworkFail");
    }
}

TEST_F(Download, WaitsForAReadableList) {
    faults["build_Android.json"] = {200, "<html>"};
    EXPECT_EQ(run(), 2u);
    // The answer had status 200 but was no JSON, so the next server is asked, after a pause.
    EXPECT_EQ(servers.requests[1].address, "http://two/build_Android.json");
    EXPECT_GE(realTime(), 1);
}

TEST_F(Download, IgnoresBundlesThatCouldOverwriteOtherFiles) {
    offer("../evil", "x", 1);
    offer(".hidden", "x", 1);
    offer("device", "x", 1);
    auto& device = *offered.bundles.back();
    // A bundle of an unknown type is stored without a file ending. This one would overwrite the file "device", which
    // contains the device's ID.
    device.type = static_cast<BuildAssetBundleInfo::BundleType>(7);
    // `offer` appends "_Android", so the bare name has to be set afterwards.
    device.bundleName = "device";
    const std::string login = Platform::facts().deviceId;
    EXPECT_EQ(run(), 2u);
    EXPECT_FALSE(Files::exists(AssetBundleManager::DownloadedFile("../evil_Android.bundle")));
    EXPECT_EQ(Platform::facts().deviceId, login);
}

TEST_F(Download, ShowsPicturesOfTheDay) {
    files["Road.png"] = Files::read("content/pictures/theme/background.png");
    files["Page.png"] = "<html>";
    auto widths = make<std::vector<int>>();
    for (const char* name : {"Road.png", "Page.png", "Gone.png"}) {
        startFree(measure(name, widths));
        // Lets each picture finish before the next one starts, which keeps the widths in the order
        // of the names.
        World::run(5);
    }
    ASSERT_EQ(widths->size(), 3u);
    EXPECT_GT(widths->at(0), 1);
    EXPECT_EQ(widths->at(1) + widths->at(2), 0);
}

TEST_F(Download, KeepsPicturesForAWeek) {
    const std::string picture = Image(2, 1, {1, 0, 0, 1}).jpeg();
    files["Road.jpg"] = "<html>";
    auto seen = make<std::vector<std::string>>();
    auto ask = [&] {
        startFree(showPicture(seen));
        World::run(5);
    };
    DateTime::setClock(DateTime(2026, 1, 1));
    ask();
    files["Road.jpg"] = picture;
    ask();
    ask();
    // The unreadable answer was not kept, so the second call asked again. The third was served
    // from the cache.
    EXPECT_EQ(servers.requests.size(), 2u);
    DateTime::advanceClock(TimeSpan::days(7) + TimeSpan::seconds(1));
    ask();
    EXPECT_EQ(servers.requests.size(), 3u);
    files.clear();
    DateTime::advanceClock(TimeSpan::days(8));
    // The kept picture is 8 days old and the server has none, so the result is "none" rather than
    // the old picture.
    ask();
    EXPECT_EQ(*seen, (std::vector<std::string>{"none", picture, picture, picture, "none"}));
    DateTime::setClock({});
}
