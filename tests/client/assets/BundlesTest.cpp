/*
 * Tests how downloaded bundles open, are counted and close, what happens to damaged or unlisted
 * ones, and how long the templates, heroes and panels from them live. SetUp() writes the bundles,
 * lists them in the build version and starts the manager. The tests then load through the manager
 * and read the reference counts from its registry. A task runs up to its first wait inside
 * startFree() and goes on while the world runs frames, so the place of World::run() decides what
 * has happened before a check.
 */
#include "client/assets/AssetBundleManager.h"
#include "client/assets/PrefabLoadManager.h"
#include "client/settings/BuildVersion.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Format.h"
#include "engine/core/Template.h"
#include "engine/store/Files.h"
#include "engine/store/Json.h"
#include "engine/widgets/Button.h"
#include "tests/engine/widgets/Stage.h"

using namespace game;

namespace {

// The tasks in this file take their arguments by value, because a task can go on after startFree()
// has returned, when a reference to a temporary string would dangle.
Task<> load(std::string name) { co_await AssetBundleManager::Instance().LoadAssetBundle(name); }
// The results go into an object shared with the test. A picture that isn't found adds an empty
// entry, so the positions still match the names.
Task<> readPictures(std::vector<std::string> names, Shared<std::vector<std::optional<std::string>>> read) {
    for (const std::string& name : names) read->push_back(co_await AssetBundleManager::Instance().LoadBytesJPG(name));
}
Task<> takeHero(std::string name, Shared<Ref<Object>> taken) {
    *taken = co_await AssetBundleManager::Instance().LoadHero(name);
}

// A device with a few downloaded bundles. "uilobby", with the panels of the lobby, needs "atlas".
struct Bundles : Stage {
    // Both pointers are set in SetUp() and own nothing: the registry is a member of the manager.
    AssetBundleManager* content = nullptr;
    AssetBundleManager_Bundle* registry = nullptr;

    // Writes the bundle and lists it, since the manager refuses a bundle that isn't listed. The
    // build version must exist before the first call.
    void store(const std::string& name, const std::vector<std::pair<std::string, std::string>>& files) {
        Files::write(AssetBundleManager::DownloadedFile(name + "_Android.bundle"), packBundle(files));
        auto info = make<BuildAssetBundleInfo>();
        info->type = BuildAssetBundleInfo::BundleType::Prefabs;
        info->bundleName = name + "_Android";
        content->buildVersion->bundles.push_back(info);
    }
    // Changes a byte of this file in the bundle. Returns the path of the bundle.
    static std::string damage(const std::string& name, const std::string& path) {
        const std::string file = AssetBundleManager::DownloadedFile(name + "_Android.bundle");
        std::string bytes = Files::read(file);
        // One flipped bit keeps the length of the bundle, so it still opens and only reading this
        // file fails.
        bytes[bytes.find(path) + path.size() + 2] ^= 1; // the content of a file follows its path
        Files::write(file, bytes);
        // Lets a test check that the version is deleted together with the bundle.
        Files::write(file + ".version", "1");
        return file;
    }
    void SetUp() override {
        Stage::SetUp();
        AssetBundleManager::packageFolder = "none";
        content = &AssetBundleManager::Instance();
        registry = &content->registry;
        content->buildVersion = make<BuildVersion>();
        for (const char* name : {"ultraasset", "face", "icon", "common", "levels_common"})
            store(name, {{"texts/Nothing.txt", ""}});
        store("preui", {{"templates/Door.txt", "[Door]\n"}});
        store("atlas", {{"texts/Colours.txt", "red"}});
        store("uilobby", {{"templates/Mail.txt", "[Mail]\n"}, {"templates/Guild.txt", "[Guild]\n"}});
        BundleManifest needs;
        needs.needs.set("uilobby", {"atlas"});
        // Leads from the name of a template to its bundle. Guild is left out here, so the test of
        // the panels names its bundle in loadInfos.
        needs.templates.set("Mail", "uilobby");
        Files::write(AssetBundleManager::DownloadedFile("build_Android.bundle"),
                     packBundle({{"AssetBundleManifest.json", toJson(needs)}}));
        // The manifest must be stored before this. The frames that follow let the start finish
        // before the test begins.
        startFree(content->Startup([](int, int) {}));
        World::run(30);
    }
};

} // namespace

TEST_F(Bundles, CloseWhenAllReferencesAreReleased) {
    Ref<Bundle> first = content->LoadAssetBundleImmediate("UILobby");
    EXPECT_EQ(content->LoadAssetBundleImmediate("uilobby"), first);
    // Each load of "uilobby" also takes a reference to "atlas", which it needs, so two loads count
    // two there. Loading ignores the case of the name, while the registry is asked with the full
    // name.
    EXPECT_EQ(registry->RefCount("atlas_Android"), 2);
    registry->Release(first, Bundle::Taken::Stays);
    EXPECT_TRUE(first);
    registry->Release(first, Bundle::Taken::Stays);
    // A Ref doesn't keep the bundle open. It turns empty when the second release, matching the
    // second load, closes the bundle.
    EXPECT_FALSE(first);

    Ref<Bundle> common = content->LoadAssetBundleImmediate("preui");
    for (int i = 0; i < 5; i++) registry->Release(common, Bundle::Taken::Goes);
    EXPECT_TRUE(common); // common bundles stay open
}

TEST_F(Bundles, LoadedTwiceAtTheSameTimeOpenOnce) {
    startFree(load("uilobby"));
    startFree(load("uilobby"));
    World::run(10);
    EXPECT_EQ(registry->RefCount("uilobby_Android"), 2);
}

// The player can return to the title while the loading screen of a battle still opens bundles.
TEST_F(Bundles, LoadingEndsWhenTheTitleCleansUp) {
    startFree(load("uilobby"));
    // No frame has run since the load was started. The count of 0 shows that the load leaves no
    // reference behind when it ends after the clean-up.
    content->CleanUp();
    World::run(10);
    EXPECT_EQ(registry->RefCount("uilobby_Android"), 0);
}

TEST_F(Bundles, WithAnUnreadableFileAreReportedAndDeleted) {
    BoxScript boxes;
    const std::string file = damage("uilobby", "templates/Mail.txt");
    Ref<Bundle> lobby = content->LoadAssetBundleImmediate("uilobby");
    ASSERT_TRUE(lobby);
    // The damage is noticed only when the file is read, not when the bundle opens.
    EXPECT_FALSE(lobby->read("templates/Mail.txt"));
    World::run(10);
    ASSERT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(boxes.shown[0].text, "Text_AssetFileNotFound");
    // The version has to go too, since a bundle without one is downloaded again.
    EXPECT_FALSE(Files::exists(file) || Files::exists(file + ".version"));
    // The bundle stays closed until the title screen has downloaded it again.
    EXPECT_FALSE(content->LoadAssetBundleImmediate("uilobby"));
}

TEST_F(Bundles, ThatAreReadOnlyOnceAreReportedToo) {
    BoxScript boxes;
    // The digits after "H0" lead to the bundle: H045300 is looked for in "heroes45" and H046300 in
    // "heroes46".
    store("heroes45", {{"templates/H045300_Harpy.txt", "[H045300_Harpy]\n"}});
    const std::string file = damage("heroes45", "templates/H045300_Harpy.txt");
    const auto taken = make<Ref<Object>>();
    startFree(takeHero("H045300_Harpy", taken));
    World::run(10);
    EXPECT_FALSE(*taken);
    EXPECT_EQ(boxes.shown.size(), 1u);
    EXPECT_FALSE(Files::exists(file));
}

// LoadHero() must not wait for UnloadUnusedAssets(), which takes a frame in every tenth call.
TEST_F(Bundles, GiveHeroesAtOnce) {
    std::vector<std::string> names;
    // Twelve heroes, from 45300 to 45311, so that a tenth call is among them.
    for (int number = 45300; number < 45312; number++) names.push_back(format("H0{0}_Harpy", number));
    std::vector<std::pair<std::string, std::string>> files;
    for (auto& name : names) files.emplace_back("templates/" + name + ".txt", "[" + name + "]\n");
    store("heroes45", files);
    for (auto& name : names) {
        const auto taken = make<Ref<Object>>();
        startFree(takeHero(name, taken));
        // No frame runs between the start and this check, so the hero must arrive before the task
        // waits for the first time.
        EXPECT_TRUE(*taken) << name;
    }
}

TEST_F(Bundles, TemplatesOfClosedOnesStayUntilTheTitle) {
    Ref<Bundle> lobby = content->LoadAssetBundleImmediate("uilobby");
    Ref<Template> mail = lobby->load<Template>("Mail");
    // This was the only reference, so the bundle closes. Its template remains because of
    // Taken::Stays, until CleanUp() deletes it.
    registry->Release(lobby, Bundle::Taken::Stays);
    EXPECT_FALSE(lobby);
    EXPECT_TRUE(mail);
    content->CleanUp();
    EXPECT_FALSE(mail);
}

TEST_F(Bundles, TrimmingDeletesTheTemplatesThatNobodyUses) {
    Ref<Bundle> lobby = content->LoadAssetBundleImmediate("uilobby");
    Ref<Template> mail = lobby->load<Template>("Mail"), guild = lobby->load<Template>("Guild");
    Event& onClick = World::make("Button").add<Button>().onClick;
    // The argument of a button's event is what counts as a use of the mail template. The Refs of
    // this test don't count, or the guild template would stay as well.
    onClick.bindings.emplace_back().argument.set(&mail->root);
    registry->Release(lobby, Bundle::Taken::Stays);
    content->start(content->MinimizingUsedMemory());
    World::run(3);
    EXPECT_TRUE(mail);
    EXPECT_FALSE(guild);
}

TEST_F(Bundles, TrimmingLeavesHeroesThatAScreenPrepares) {
    store("heroes45", {{"templates/H045300_Harpy.txt", "[H045300_Harpy]\n"}});
    store("heroes46", {{"templates/H046300_Imp.txt", "[H046300_Imp]\n"}});
    const auto taken = make<Ref<Object>>(), later = make<Ref<Object>>();
    startFree(takeHero("H045300_Harpy", taken));
    World::run(3);
    ASSERT_TRUE(*taken);
    // The first round looks at the harpy just after it was loaded. The second comes after another
    // 6 + 5 frames of one second each, past the ten seconds, while the imp was asked for only
    // about five seconds before.
    for (const bool isNew : {true, false}) {
        World::setPaused(true); // minimising the window frees memory
        World::setPaused(false);
        World::run(3);
        EXPECT_EQ(taken->get() != nullptr, isNew);
        World::run(6, 1);
        // Templates of heroes stay in memory for ten seconds. Loading the imp must not extend this time for the harpy.
        startFree(takeHero("H046300_Imp", later));
        World::run(5, 1);
    }
    EXPECT_TRUE(*later);
}

TEST_F(Bundles, OpenOnlyIfListed) {
    BoxScript boxes;
    // SetUp() stores "uilobby" last, so this takes just that bundle off the list, while its file
    // stays on the device. Unlike a damaged bundle, an unlisted one is refused without a message.
    content->buildVersion->bundles.pop_back();
    EXPECT_FALSE(content->LoadAssetBundleImmediate("uilobby"));
    EXPECT_TRUE(boxes.shown.empty());
}

TEST_F(Bundles, StayOpenWhilePanelsUseThem) {
    auto& all = World::make("PrefabLoadingManager").add<PrefabLoadManager>();
    // The folder before the backslash isn't part of the name, so the first panel is asked for as
    // "Guild", and its bundle "lobby" is opened as "uilobby". "Bar" is looked for in the scene.
    // "Gone" is listed, but its bundle has no such template.
    for (const char* name : {"lobby\\Guild", "Bar", "Gone"}) {
        PrefabLoadManager::LoadInfo info;
        info.assetName = name;
        info.assetBundle = "lobby";
        info.bFindInScene = info.assetName == "Bar";
        all.loadInfos.push_back(info);
    }
    EXPECT_FALSE(all.IsInstantiate("Mail"));
    Ref<Object> mail = all.GetAsset("Mail"), guild = all.GetAsset("Guild");
    ASSERT_TRUE(mail && guild);
    EXPECT_EQ(all.GetAsset("Mail"), mail.get());
    EXPECT_TRUE(all.IsActive("Mail"));
    EXPECT_EQ(all.GetAsset("Gone"), nullptr);
    // Both panels share one reference to their bundle, which is given back only with the last of
    // them. The failed request for "Gone" adds none.
    EXPECT_EQ(registry->RefCount("uilobby_Android"), 1);
    all.Release("Mail");
    EXPECT_EQ(registry->RefCount("uilobby_Android"), 1);
    all.Release("Guild");
    EXPECT_EQ(registry->RefCount("uilobby_Android"), 0);
    frame();
    EXPECT_FALSE(mail || guild);

    Ref<Object> bar = root->addChild("Bar"); // part of the scene: Release() and UnloadAll() must not destroy it
    EXPECT_FALSE(all.IsInstantiate("Bar"));
    EXPECT_EQ(all.GetAsset("Bar"), bar.get());
    all.Release("Bar");
    // A destroyed object may last until the next frame, so a frame must pass before the check, or
    // a wrong deletion could go unnoticed.
    frame();
    EXPECT_TRUE(bar);
    // An object of the scene counts as instantiated once GetAsset() has found it. Release()
    // doesn't change that, but UnloadAll() does.
    EXPECT_TRUE(all.IsInstantiate("Bar"));
    all.UnloadAll();
    frame();
    EXPECT_TRUE(bar);
    EXPECT_FALSE(all.IsInstantiate("Bar"));
}

TEST_F(Bundles, GiveThePicturesOfOffersAsTheyStand) {
    store("bytesjpg", {{"pictures/offers/starter_package.jpg", "not text"}});
    auto read = make<std::vector<std::optional<std::string>>>();
    startFree(readPictures({"starter_package.jpg", "none.jpg"}, read));
    World::run(30);
    EXPECT_EQ(*read, (std::vector<std::optional<std::string>>{"not text", std::nullopt}));
    // The bundle must be closed again after both requests, although the second picture doesn't
    // exist.
    EXPECT_EQ(registry->RefCount("bytesjpg_Android"), 0);
}
