/*
 * Checks that settings keep their values and types across restarts, pauses, damaged files, writes
 * by another program and a sudden kill. The fixture points the configuration folder at a temporary
 * one and resets the world, after which the settings are read from the file at `path`. Calling
 * restart() between writing and reading makes a test see what reached the file instead of what is
 * still in memory. The last test runs the disabled one in a second process, which finds the same
 * folder through the variable KEPT_FOLDER.
 */
#include "engine/store/Settings.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <thread>

#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/store/Files.h"
#include "tests/Soon.h"
#include "tests/engine/store/KilledProgram.h"

using namespace engine;

namespace {

// With an application name, files outlast World::reset, so a reset acts like a restart of the program.
class SettingsTest : public testing::Test {
protected:
    // A process started by the kill test finds KEPT_FOLDER set and shares its parent's folder;
    // otherwise the test gets its own.
    SettingsTest() {
        if (const char* given = std::getenv("KEPT_FOLDER")) folder = given;
        else folder = Files::dataFolder();
        // The variable and the application name must be set before the folder is asked for, and
        // the reset comes last so that nothing read under the former settings remains.
        setenv("XDG_CONFIG_HOME", folder.c_str(), 1);
        Files::setApplication("lantern");
        path = Files::configFolder() + "/settings.json";
        World::reset();
    }
    // The first reset still runs with the test's folder and name. The second runs after both are
    // cleared, so the next test starts without them.
    ~SettingsTest() override {
        World::reset();
        Files::setApplication("");
        unsetenv("XDG_CONFIG_HOME");
        World::reset();
    }
    void restart() { World::reset(); }

    std::string folder, path;
};

} // namespace

TEST_F(SettingsTest, KeepTypeAndExactValueAcrossRestarts) {
    std::string odd = "lines\nand \"quotes\" \xea\xb0\x80";
    // The smallest int is written as a difference because 2147483648 doesn't fit in an int. The
    // empty name must work like any other.
    Settings::setInteger("", -2147483647 - 1);
    Settings::setNumber("BGM", 0.45f);
    // A whole number must come back as a number, though its text could pass for an integer.
    Settings::setNumber("whole", 1);
    Settings::setText("name", odd);
    // Names differ by case, and an empty text is a value: reading it must not give the fallback.
    Settings::setText("Name", "");
    Settings::setInteger("gone", 1);
    Settings::remove("gone");
    Settings::remove("never there");

    restart();
    EXPECT_EQ(Settings::integer("", 5), -2147483647 - 1);
    EXPECT_EQ(Settings::number("BGM", 1), 0.45f);
    EXPECT_EQ(Settings::number("whole"), 1.0f);
    EXPECT_EQ(Settings::text("name"), odd);
    EXPECT_EQ(Settings::text("Name", "fallback"), "");
    EXPECT_FALSE(Settings::has("gone"));
    EXPECT_EQ(Settings::integer("gone", 7), 7);
    EXPECT_EQ(Settings::integer("name", 7), 7) << "the value has another type";
}

TEST_F(SettingsTest, AreSavedAutomaticallyAndAtOnceOnPause) {
    Settings::setInteger("a", 1);
    // Nothing calls save() here, so the file has to appear by itself.
    EXPECT_TRUE(soon([&] { return Files::exists(path); }));
    EXPECT_NE(Files::read(path).find("\"a\":1"), std::string::npos);

    Settings::setInteger("a", 2);
    // The file is read right after this call without waiting, so pausing must have written it by
    // the time it returns.
    World::setPaused(true);
    EXPECT_NE(Files::read(path).find("\"a\":2"), std::string::npos);
}

TEST_F(SettingsTest, StayInMemoryOnDemand) {
    Settings::areWritten = false;
    Settings::setInteger("a", 1);
    Settings::save();
    // The flag is shared by the whole program, so it is switched back on for the tests that
    // follow.
    Settings::areWritten = true;
    EXPECT_EQ(Settings::integer("a"), 1);
    EXPECT_FALSE(Files::exists(path));
}

TEST_F(SettingsTest, ResetAndKeepACopyOfADamagedFile) {
    // An empty file, an object cut off in the middle, valid JSON that is not an object, and a file
    // of zero bytes.
    for (std::string broken : std::vector<std::string>{"", "{\"integers\":{\"a\":1", "[1]", std::string(40, '\0')}) {
        Files::write(path, broken);
        restart();
        LogCapture log;
        EXPECT_EQ(Settings::integer("a", 5), 5);
        EXPECT_EQ(log.count(LogKind::Error), 1) << broken;
        EXPECT_EQ(Files::read(path + ".broken"), broken);
        Settings::setInteger("a", 6);
        // Nothing has called save(), so the reset itself must write the changed value.
        restart();
        EXPECT_EQ(Settings::integer("a"), 6);
    }
}

TEST_F(SettingsTest, KeepWhatAnotherProgramHasWrittenMeanwhile) {
    Settings::setInteger("speed", 1);
    Settings::setInteger("gone", 1);
    Settings::setText("name", "Ann");
    // Saving first means that speed=1 is no longer a pending change. Of the values written next,
    // speed=2 and new=3 therefore survive, while the later changes to name and gone win over the
    // file.
    Settings::save();
    Files::write(path, R"({"integers":{"speed":2,"gone":1,"new":3},"numbers":{},"texts":{"name":"Bo"}})");
    Settings::setText("name", "Cid");
    Settings::remove("gone");
    restart();
    EXPECT_EQ(Settings::integer("speed"), 2);
    EXPECT_EQ(Settings::integer("new"), 3);
    EXPECT_EQ(Settings::text("name"), "Cid");
    EXPECT_FALSE(Settings::has("gone"));
}

TEST_F(SettingsTest, AreNotWrittenOverAFileThatCannotBeRead) {
    const std::string kept = path + "/kept"; // makes `path` a folder, which even root cannot read as a file
    Files::write(kept, "x");
    LogCapture log;
    Settings::setInteger("a", 1);
    Settings::save();
    EXPECT_EQ(Files::read(kept), "x");
    EXPECT_EQ(log.count(LogKind::Error), 2) << "once for reading, once for writing";
    // With the folder out of the way the same change can be written, although the earlier attempt
    // failed.
    Files::removeFolder(path);
    Settings::save();
    restart();
    EXPECT_EQ(Settings::integer("a"), 1) << "kept until the file can be written";
}

// Changes two settings together in an endless loop. The next test runs it in a separate process, which it kills.
TEST_F(SettingsTest, DISABLED_ChangeWithoutEnd) {
    // Counting goes on from the saved value, so the count keeps growing from one process to the
    // next.
    for (int i = Settings::integer("count");;) {
        Settings::setInteger("count", ++i);
        // The text has 0 to 99,000 characters, for example 50,000 at 250, so the file's size
        // changes with every save.
        Settings::setText("padding", std::string(static_cast<size_t>(i % 100) * 1000, 'x'));
        Settings::save();
    }
}

TEST_F(SettingsTest, SurviveAKillDuringWriting) {
    // The new process inherits the environment, so this must be set before it starts.
    setenv("KEPT_FOLDER", folder.c_str(), 1);
    int last = 0;
    for (int round = 0; round < 15; round++) {
        std::string before = Files::exists(path) ? Files::read(path) : "";
        {
            // The end of this block kills the process and waits for it, so nobody writes to the
            // file when it is read below.
            KilledProgram program("*ChangeWithoutEnd");
            // Waits until the file differs from what the last round left, which shows that this
            // process has saved at least once. It also stops if the program ends or takes too
            // long.
            while (program.runs() && (!Files::exists(path) || Files::read(path) == before))
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
            // The delay grows from 0 to 9.8 milliseconds, so the kills strike at different moments
            // of the writing.
            std::this_thread::sleep_for(std::chrono::microseconds(round * 700));
        }

        restart();
        LogCapture log;
        int count = Settings::integer("count");
        // A larger count shows that saved progress was kept, and the empty log that the file was
        // not found damaged.
        EXPECT_GT(count, last);
        EXPECT_EQ(log.entries.size(), 0u);
        last = count;
    }
    // Otherwise later tests in this process would share this folder.
    unsetenv("KEPT_FOLDER");
}
