/*
 * Exercises file access below the data folder: round trips, errors, interrupted and simultaneous
 * writes, and the choice of the folder itself. The tests share that folder and environment
 * variables, so each one tidies up at its end.
 */
#include "engine/store/Files.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <thread>

#include "engine/core/World.h"

using namespace engine;

TEST(Files, WriteReadAppendListAndRemove) {
    std::string folder = Files::dataFolder() + "/letters/old";
    // The length is given because the text contains a zero byte, at which the constructor would
    // otherwise stop.
    std::string all("a\0b\xff\n", 5);
    EXPECT_TRUE(Files::list(folder).empty());
    Files::write(folder + "/b", all);
    EXPECT_EQ(Files::read(folder + "/b"), all);
    // The parts are written one after another without separators and replace the old content.
    Files::write(folder + "/b", std::vector<std::string>{"one", "", "two"});
    Files::append(folder + "/b", "!");
    EXPECT_EQ(Files::read(folder + "/b"), "onetwo!");
    Files::append(folder + "/a", "new");
    EXPECT_EQ(Files::list(folder), (std::vector<std::string>{"a", "b"}));

    EXPECT_TRUE(Files::remove(folder + "/a"));
    EXPECT_FALSE(Files::remove(folder + "/a"));
    EXPECT_FALSE(Files::exists(folder + "/a"));
    EXPECT_THROW(Files::read(folder + "/a"), FileError);
    EXPECT_THROW(Files::read(folder), FileError);
    EXPECT_THROW(Files::write(folder + "/b/c", "below a file"), FileError);

    World::reset();
    EXPECT_FALSE(Files::exists(Files::dataFolder())) << "a reset removes all files";
}

TEST(Files, FailedWriteKeepsTheOldContent) {
    std::string path = Files::dataFolder() + "/mail";
    Files::write(path, "old");
    // Makes "mail.new" a folder with something in it. This blocks the name the write uses before
    // it replaces the file, so the write fails with the old file untouched.
    Files::write(path + ".new/in the way", "");
    EXPECT_THROW(Files::write(path, "new"), FileError);
    EXPECT_EQ(Files::read(path), "old");
    World::reset();
}

TEST(Files, ConcurrentWritesNeverMix) {
    std::string path = Files::dataFolder() + "/contested";
    Files::write(path, std::string(50000, 'a'));
    std::vector<std::jthread> writers;
    for (char letter : {'b', 'c', 'd'})
        writers.emplace_back([=] {
            // The length depends on the letter, 98000 for 'b' and 100000 for 'd', so a mixed or
            // half-written file is recognised by its first letter and size.
            for (int i = 0; i < 15; i++) Files::write(path, std::string(static_cast<size_t>(letter) * 1000, letter));
        });
    for (int i = 0; i < 200; i++) {
        std::string seen = Files::read(path);
        ASSERT_FALSE(seen.empty());
        ASSERT_EQ(seen, std::string(seen[0] == 'a' ? 50000 : static_cast<size_t>(seen[0]) * 1000, seen[0]));
    }
    // Destroying the threads joins them, so no write is under way when the folder is listed.
    writers.clear();
    EXPECT_EQ(Files::list(Files::dataFolder()).size(), 1u) << "no temporary files remain";
    World::reset();
}

TEST(Files, FoldersFollowTheEnvironmentVariables) {
    struct {
        const char* home;
        const char* data;
        std::string expected;
    } cases[] = {
        {"/home/ann", "/disk/data", "/disk/data/lantern"},
        {"/home/ann", "relative", "/home/ann/.local/share/lantern"},
        {"/home/ann", "", "/home/ann/.local/share/lantern"},
    };
    // Copied into a string, because setenv can invalidate what getenv returned.
    std::string home = std::getenv("HOME") ? std::getenv("HOME") : "";
    Files::setApplication("lantern");
    for (auto& c : cases) {
        setenv("HOME", c.home, 1);
        setenv("XDG_DATA_HOME", c.data, 1);
        EXPECT_EQ(Files::dataFolder(), c.expected);
    }
    Files::setApplication("");
    unsetenv("XDG_DATA_HOME");
    setenv("HOME", home.c_str(), 1);
}
