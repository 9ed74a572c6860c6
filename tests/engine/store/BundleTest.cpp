#include "engine/store/Bundle.h"

#include <gtest/gtest.h>

#include "engine/base/Log.h"

namespace engine {
namespace {

struct Note : Asset {
    static constexpr const char* kind = "note";
    Note(std::string name, std::string text) : Asset(std::move(name)), text(std::move(text)) {}
    std::string text;
};
const AssetKind notes("note", "notes", {".note"}, [](std::string name, std::string text, const ContentSource&) {
    if (text == "broken") throw FormatError("no note");
    return std::make_unique<Note>(std::move(name), std::move(text));
});

const std::vector<std::pair<std::string, std::string>> files = {
    {"notes/hello.note", "Hello"}, {"notes/deep/er.note", std::string(5000, 'x')}, {"notes/bad.note", "broken"}, {"notes/empty.note", ""}};

TEST(Bundle, GivesWhatWasPacked) {
    std::string bytes = packBundle(files);
    EXPECT_EQ(bytes, packBundle(files));
    auto bundle = Bundle::openBytes("notes", bytes);
    ASSERT_TRUE(bundle);
    for (auto& [path, content] : files) EXPECT_EQ(bundle->read(path), content);
    EXPECT_FALSE(bundle->read("notes/none.note") || bundle->read("../notes/hello.note"));
    EXPECT_TRUE(bundle->has("deep/er") && !bundle->has("none"));

    content::add(bundle);
    Ref<Note> hello = loadAsset<Note>("hello");
    EXPECT_EQ(hello->text, "Hello");
    EXPECT_EQ(loadAsset<Note>("hello"), hello); // the same one
    LogCapture log;
    EXPECT_FALSE(loadAsset<Note>("bad"));
    EXPECT_TRUE(log.contains("no note"));
    EXPECT_FALSE(loadAsset<Note>("none"));
    content::remove(bundle);

    Ref<Note> deep = bundle->load<Note>("deep/er");
    bundle->leaveLoaded(); // closed, but what was taken out stays
    Ref<Note> again = bundle->load<Note>("hello");
    bundle.reset();
    EXPECT_TRUE(hello && deep);
    EXPECT_FALSE(again);
}

TEST(Bundle, RefusesWhatIsCutOrBroken) {
    std::string bytes = packBundle(files);
    LogCapture log;
    for (size_t length : {size_t(0), size_t(10), bytes.size() / 2, bytes.size() - 1})
        EXPECT_FALSE(Bundle::openBytes("cut", bytes.substr(0, length))) << length;
    EXPECT_TRUE(log.contains("The bundle \"cut\" cannot be opened"));
    EXPECT_FALSE(Bundle::open("/nowhere/none.bundle"));

    size_t at = bytes.find("Hello"); // packed as it is, for being so short
    if (at == std::string::npos) at = bytes.find("notes/hello.note") + 17;
    bytes[at] ^= 1;
    if (auto bundle = Bundle::openBytes("changed", bytes)) EXPECT_FALSE(bundle->read("notes/hello.note"));
}

TEST(Bundle, TheManifestKnowsWhatABundleNeeds) {
    BundleManifest manifest;
    manifest.needs = {{"hero", {"common", "sounds"}}, {"common", {"fonts"}}, {"sounds", {"common"}}, {"fonts", {"hero"}}};
    EXPECT_EQ(manifest.allDependencies("hero"), (std::vector<std::string>{"fonts", "common", "sounds"}));
    EXPECT_TRUE(manifest.allDependencies("other").empty());
}

} // namespace
} // namespace engine
