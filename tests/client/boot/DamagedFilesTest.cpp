// Starts the game with one of its files damaged: it must reach the lobby, or say what is wrong and what to do.
//
// A few cases run with all tests. The command below damages every file of the package and of the player in every way,
// with and without a content server, and takes some minutes:
//     EVERY_FILE=1 build/client-boot-tests --gtest_filter='DamagedFiles.*'
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <map>

#include "client/assets/AssetBundleManager.h"
#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "client/boot/StartGame.h"
#include "client/settings/ServerInfo.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Log.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"
#include "engine/device/Platform.h"
#include "engine/store/Files.h"
#include "engine/web/Http.h"

using namespace game;
namespace fs = std::filesystem;

namespace {

using Contents = std::map<std::string, std::string>; // contents of files by path

Contents readFolder(const fs::path& folder) {
    Contents files;
    if (!fs::exists(folder)) return files;
    for (auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) files[fs::relative(entry.path(), folder)] = Files::read(entry.path());
    return files;
}

void writeFolder(const fs::path& folder, const Contents& files) {
    for (auto& [path, bytes] : files) Files::write(folder / path, bytes);
}

enum class Damage { Missing, Cut, Emptied, Unreadable, FirstByte, MiddleByte, LastByte };
constexpr const char* names[] = {"missing", "cut", "emptied", "unreadable", "first byte", "middle byte", "last byte"};

void damage(const fs::path& file, Damage how) {
    std::string bytes = Files::read(file);
    auto change = [&](size_t at) {
        if (at < bytes.size()) bytes[at] = static_cast<char>(bytes[at] ^ 1);
    };
    Files::remove(file);
    switch (how) {
        case Damage::Missing: return;
        case Damage::Unreadable: fs::create_directory(file); return; // even root cannot read a folder as a file
        case Damage::Cut: bytes.resize(bytes.size() / 2); break;
        case Damage::Emptied: bytes.clear(); break;
        case Damage::FirstByte: change(0); break;
        case Damage::MiddleByte: change(bytes.size() / 2); break;
        case Damage::LastByte: change(bytes.size() - 1); break;
    }
    Files::write(file, bytes);
}

struct DamagedFiles : testing::Test {
    const Contents package = readFolder(fs::read_symlink("/proc/self/exe").parent_path() / "package");
    fs::path folder = Files::dataFolder() + "/damaged";
    std::map<std::string, int> results;

    void SetUp() override {
        log::setConsole(false);
        ASSERT_TRUE(package.contains("application.bundle"));
    }
    void TearDown() override {
        World::reset();
        fs::remove_all(folder);
        log::setConsole(true);
        for (auto& [result, count] : results) std::printf("%5d %s\n", count, result.c_str());
    }

    // Ends the game and deletes its files. The application's own bundle has to be closed here, since the game keeps it
    // open until the program ends.
    void reset() {
        if (Ref<Bundle> application = Bundle::open(folder / "application.bundle"))
            application->close(Bundle::Taken::Goes);
        World::reset();
        fs::remove_all(folder);
    }

    // Returns how the start ends, such as "lobby" or "box, then quit". Empty: the game hangs, or quits without a
    // message.
    std::string play(bool hasServer) {
        HttpScript server([this](const HttpRequest& request) {
            auto file = package.find("Android/" + request.address.substr(request.address.rfind('/') + 1));
            return file == package.end() ? HttpScript::Answer{404} : HttpScript::Answer{200, file->second};
        });
        PlatformRecorder platform;
        // The player agrees to all boxes, but quits at the one that tells him to install the game again.
        BoxScript boxes([](const BoxText& box) { return box.text.find("install the game again") == box.text.npos; });
        LogCapture captured;
        if (!StartGame(folder))
            return captured.contains("Please install the game again") ? "message of the system" : "";
        ServerInfo& servers = ServerInfo::Current();
        if (hasServer) servers.CDN = servers.CDN_main = servers.CDN_1 = servers.CDN_2 = "http://content/";
        for (int frame = 0; frame < 3000; frame++) {
            World::frame(0.05);
            if (World::wantsToQuit()) return boxes.shown.empty() ? "" : "box, then quit";
            if (currentScene() == "WorldMap") return boxes.shown.empty() ? "lobby" : "box, then lobby";
            Object* touch = findObject("Touch");
            if (touch && touch->isActive()) touch->send("OnClick");
        }
        return "";
    }

    void playWithDamage(const std::string& file, Damage how, bool hasServer) {
        writeFolder(folder, package);
        damage(folder / file, how);
        const std::string result = play(hasServer);
        EXPECT_NE(result, "") << file << ": " << names[static_cast<int>(how)] << (hasServer ? ", with a server" : "");
        if (hasServer && file != "application.bundle")
            EXPECT_TRUE(result.ends_with("lobby")) << file << ": " << names[static_cast<int>(how)] << ": " << result;
        results[result]++;
        reset();
    }
};

bool everyFile() { return std::getenv("EVERY_FILE"); }

} // namespace

TEST_F(DamagedFiles, OfThePackage) {
    const std::pair<const char*, Damage> few[] = {{"application.bundle", Damage::MiddleByte},
                                                  {"Android/build_Android.json", Damage::Cut},
                                                  {"Android/build_Android.bundle", Damage::Emptied},
                                                  {"Android/localization_Android.bundle", Damage::MiddleByte},
                                                  {"Android/table_Android.bundle", Damage::Unreadable},
                                                  {"Android/000_worldmap_Android.bundle", Damage::Missing}};
    for (bool hasServer : {false, true}) {
        if (!everyFile())
            for (auto& [file, how] : few) playWithDamage(file, how, hasServer);
        else
            for (auto& [file, bytes] : package)
                for (int how = 0; how < 7; how++) playWithDamage(file, static_cast<Damage>(how), hasServer);
    }
}

// Nothing can replace the damaged screen, but the rest of the game must go on.
TEST_F(DamagedFiles, OfAScreenLeadBackIntoTheGame) {
    writeFolder(folder, package);
    damage(folder / "Android/uiguild_Android.bundle", Damage::Missing);
    PlatformRecorder platform;
    BoxScript boxes;
    ASSERT_TRUE(StartGame(folder));
    const auto reachesLobby = [] {
        for (int frame = 0; frame < 3000; frame++) {
            World::frame(0.05);
            if (currentScene() == "WorldMap") return true;
            Object* touch = findObject("Touch");
            if (touch && touch->isActive()) touch->send("OnClick");
        }
        return false;
    };
    ASSERT_TRUE(reachesLobby()) << (boxes.shown.empty() ? "" : boxes.shown.back().text) << currentScene();
    for (int tries = 1; tries <= 2; tries++) {
        boxes.shown.clear();
        UtilFunctions::GetPrefabLoadManager()->GetAsset("Guild");
        for (int frame = 0; frame < 200 && currentScene() == "WorldMap"; frame++) World::frame(0.05);
        EXPECT_TRUE(reachesLobby());
        ASSERT_EQ(boxes.shown.size(), 1u);
        EXPECT_NE(boxes.shown[0].text.find("install the game again"), std::string::npos) << boxes.shown[0].text;
    }
    reset();
}

// Damages files that earlier starts have left on the device.
TEST_F(DamagedFiles, OfThePlayer) {
    const Contents application{{"application.bundle", package.at("application.bundle")}};
    writeFolder(folder, application); // without the other bundles, so that the game downloads them
    ASSERT_EQ(play(true), "box, then lobby");
    const Contents data = readFolder(Files::dataFolder()), config = readFolder(Files::configFolder());
    reset();
    ASSERT_TRUE(data.contains("build.version.json"));

    auto check = [&](bool isConfig, const std::string& file, Damage how) {
        writeFolder(folder, application);
        writeFolder(Files::dataFolder(), data);
        writeFolder(Files::configFolder(), config);
        damage(fs::path(isConfig ? Files::configFolder() : Files::dataFolder()) / file, how);
        const std::string result = play(true);
        EXPECT_TRUE(result.ends_with("lobby")) << file << ": " << names[static_cast<int>(how)] << ": " << result;
        results[result]++;
        reset();
    };
    if (!everyFile()) {
        check(false, "build.version.json", Damage::Unreadable);
        check(false, "bundles/table_Android.bundle", Damage::MiddleByte);
        return;
    }
    for (int how = 0; how < 7; how++) {
        for (auto& [file, bytes] : data) check(false, file, static_cast<Damage>(how));
        for (auto& [file, bytes] : config) check(true, file, static_cast<Damage>(how));
    }
}
