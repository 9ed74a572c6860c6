/*
 * Packs small files into bundles, opens them from bytes or from disk and loads assets through
 * them. Two kinds of asset registered here show the two ways of loading: a note is made in one go,
 * while a book is parsed first, possibly on another thread, and finished later. The tests follow
 * assets through opening, loading and closing, where the argument of close() decides whether
 * loaded assets vanish or stay. Damaged bundles and the order of dependencies are checked as well.
 */
#include "engine/store/Bundle.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/store/Files.h"
#include "tests/Soon.h"

namespace engine {
namespace {

struct Note : Asset {
    static constexpr const char* kind = "note";
    Note(std::string name, std::string text) : Asset(std::move(name)), text(std::move(text)) {}
    std::string text;
    Ref<Note> other; // the note "b" if the text is "see b"
    // Loads the next note of a chain: "see b" leaves "b" after its first four characters. That
    // note does the same in turn, so a chain is followed to its end.
    void loadRest() override {
        if (text.starts_with("see ")) other = loadAsset<Note>(text.substr(4));
    }
};
// Registers the kind when the program starts, before any test runs. An exception thrown here turns
// into a failed load with its message in the log.
const AssetKind notes("note", "notes", {".note"}, [](std::string name, std::string text, const ContentSource&) {
    if (text == "broken") throw FormatError("no note");
    return std::make_unique<Note>(std::move(name), std::move(text));
});

// Covers a nested path, a long repetitive text, content the loader refuses, and an empty file,
// which must not be confused with a missing one.
const std::vector<std::pair<std::string, std::string>> files = {{"notes/hello.note", "Hello"},
                                                                {"notes/deep/er.note", std::string(5000, 'x')},
                                                                {"notes/bad.note", "broken"},
                                                                {"notes/empty.note", ""}};

TEST(Bundle, ReturnsPackedFilesUnchanged) {
    std::string bytes = packBundle(files);
    // Packing the same files twice must give the same bytes.
    EXPECT_EQ(bytes, packBundle(files));
    std::string file = Files::dataFolder() + "/notes.bundle";
    Files::write(file, bytes);
    for (bool fromFile : {false, true}) {
        Ref<Bundle> bundle = fromFile ? Bundle::open(file) : Bundle::openBytes("notes", bytes);
        ASSERT_TRUE(bundle);
        for (auto& [path, content] : files) EXPECT_EQ(bundle->read(path), content);
        EXPECT_FALSE(bundle->read("notes/none.note") || bundle->read("../notes/hello.note"));
        // A name can be given in full or by its last part: "er" finds "deep/er".
        EXPECT_TRUE(bundle->has("deep/er") && bundle->has("note", "er") && !bundle->has("none"));
        Ref<Note> hello = loadAsset<Note>("hello");
        EXPECT_EQ(hello->text, "Hello");
        EXPECT_EQ(loadAsset<Note>("hello"), hello); // not loaded twice
        EXPECT_EQ(loadAsset<Note>("er"), loadAsset<Note>("deep/er"));
        LogCapture log;
        EXPECT_FALSE(loadAsset<Note>("bad"));
        EXPECT_TRUE(log.contains("no note"));
        EXPECT_FALSE(loadAsset<Note>("none"));
        bundle->close(Bundle::Taken::Goes);
        // After closing with Goes, existing references turn empty, to the bundle as well as to its
        // assets.
        EXPECT_FALSE(bundle || hello || loadAsset<Note>("hello"));
    }
    World::reset();
}

// An asset whose file another thread can read before the asset is used.
struct Book : Asset {
    static constexpr const char* kind = "book";
    Book(std::string name, std::string text) : Asset(std::move(name)), text(std::move(text)) {}
    std::string text;
    // The thread that parsed a book last; atomic because the test thread reads it while others may
    // write.
    static inline std::atomic<std::thread::id> reader;
};
// The outer function does the parsing and can run on any thread. The function it returns makes the
// asset once the name is known, and holds a copy of the text, which may be gone by then.
const AssetKind books("book", "books", {".book"}, [](const std::string& text) -> AssetKind::Finish {
    if (text == "broken") throw FormatError("no book");
    Book::reader = std::this_thread::get_id();
    return [text](std::string name) { return std::make_unique<Book>(std::move(name), text); };
});

TEST(Bundle, IsReadByOtherThreadsAheadOfItsUse) {
    const std::string bytes =
        packBundle({{"books/long.book", std::string(5000, 'x')}, {"books/bad.book", "broken"}, {"books/a.book", "a"}});
    // Keeps all requests alive until each is done. Failed ones must become done too, or the wait
    // would fail.
    const auto read = [](auto... name) {
        std::vector<content::Ahead> all{{Book::kind, name}...};
        for (auto& each : all) EXPECT_TRUE(soon([&] { return each.isDone(); }));
    };
    Ref<Bundle> bundle = Bundle::openBytes("books", bytes);
    read("long", "long", "bad", "none");
    // Also clears the reader, so that a second parsing when the book is loaded would show up
    // below.
    EXPECT_NE(Book::reader.exchange({}), std::this_thread::get_id());
    const Ref<Book> book = loadAsset<Book>("long");
    ASSERT_TRUE(book);
    EXPECT_EQ(book->text, std::string(5000, 'x'));
    EXPECT_EQ(Book::reader.load(), std::thread::id()) << "it was read twice";
    LogCapture log;
    // The error met while reading ahead comes out only when the asset is asked for.
    EXPECT_FALSE(loadAsset<Book>("bad"));
    EXPECT_TRUE(log.contains("no book"));

    content::Ahead late(Book::kind, "a");
    // Closes the bundle while the request may still be under way; it must finish all the same.
    bundle->close(Bundle::Taken::Goes);
    EXPECT_TRUE(soon([&] { return late.isDone(); }));
    EXPECT_FALSE(bundle || book || loadAsset<Book>("a"));
    World::reset();
}

TEST(Bundle, KeepsLoadedAssetsOnRequest) {
    std::string bytes = packBundle(files);
    Ref<Bundle> bundle = Bundle::openBytes("notes", bytes);
    EXPECT_EQ(Bundle::openBytes("notes", bytes), bundle); // a bundle that is open already is returned
    Ref<Note> hello = bundle->load<Note>("hello");
    bundle->close(Bundle::Taken::Stays);
    EXPECT_TRUE(!bundle && hello);

    bundle = Bundle::openBytes("notes", bytes);
    Ref<Note> deep = bundle->load<Note>("er");
    EXPECT_EQ(bundle->load<Note>("hello"), hello); // reopening a bundle does not load kept assets again
    bundle->close(Bundle::Taken::Goes);
    // Only what this opening has loaded goes. The note kept from the earlier one survives,
    // although it was requested again.
    EXPECT_TRUE(hello && !deep);

    // Other content under the same bundle name: the kept "Hello" must not be returned for it.
    bundle = Bundle::openBytes("notes", packBundle({{"notes/hello.note", "Goodbye"}}));
    EXPECT_EQ(bundle->load<Note>("hello")->text, "Goodbye");
    bundle->close(Bundle::Taken::Goes);
    ContentSource::deleteLeftovers();
    EXPECT_FALSE(hello);
}

TEST(Bundle, KeepsAssetsThatAreReferencedLater) {
    Ref<Bundle> bundle =
        Bundle::openBytes("chain",
                          packBundle({{"notes/a.note", "see b"}, {"notes/b.note", "see c"}, {"notes/c.note", "end"}}));
    // Only "a" is asked for; "b" and "c" come in through their references and must be usable after
    // the bundle is closed.
    Ref<Note> first = bundle->load<Note>("a");
    bundle->close(Bundle::Taken::Stays);
    EXPECT_EQ(first->other->other->text, "end");
}

TEST(Bundle, RejectsTruncatedAndDamagedFiles) {
    std::string bytes = packBundle(files);
    LogCapture log;
    // Tries every seventh length at first and every single one in the last 60 bytes, down to one
    // byte missing.
    for (size_t length = 0; length < bytes.size(); length += length < bytes.size() - 60 ? 7 : 1)
        EXPECT_FALSE(Bundle::openBytes("cut", bytes.substr(0, length))) << length;
    EXPECT_TRUE(log.contains("Cannot open the bundle \"cut\""));
    EXPECT_FALSE(Bundle::open("/nowhere/none.bundle"));

    for (size_t at = 0; at < bytes.size(); at++) { // a changed bit is either detected or harmless
        std::string changed = bytes;
        // Flips one bit per byte, a different one each time: bit 0 in byte 0, bit 1 in byte 9.
        changed[at] ^= 1 << at % 8;
        Ref<Bundle> bundle = Bundle::openBytes("changed", changed);
        if (!bundle) continue;
        for (auto& [path, content] : files)
            for (const auto& read : {bundle->read(path), bundle->reader(path) ? bundle->reader(path)() : std::nullopt})
                if (read) EXPECT_EQ(*read, content) << at;
        bundle->close(Bundle::Taken::Goes);
    }
}

TEST(Bundle, ManifestListsDependenciesInLoadingOrder) {
    BundleManifest manifest;
    manifest.needs = {{"hero", {"common", "sounds"}},
                      {"common", {"fonts"}},
                      {"sounds", {"common"}},
                      {"fonts", {"hero"}}};
    // Whatever a bundle needs comes before it: "common" needs "fonts", so "fonts" is first.
    // "fonts" needs "hero" again, but the starting bundle is left out and the circle ends.
    // "sounds" finds "common" already listed.
    EXPECT_EQ(manifest.allDependencies("hero"), (std::vector<std::string>{"fonts", "common", "sounds"}));
    EXPECT_TRUE(manifest.allDependencies("other").empty());
}

} // namespace
} // namespace engine
