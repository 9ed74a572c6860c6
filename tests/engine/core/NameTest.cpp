/*
 * Checks that a Name made on another thread is reported yet works; the thread is joined and its
 * log messages delivered before the log is read.
 */
#include "engine/core/Name.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/base/Log.h"

namespace engine {

TEST(Name, ComplainsWhenItIsMadeOnAnotherThread) {
    LogCapture captured;
    Name name;
    std::thread([&name] { name = Name(std::string("Aside")); }).join();
    log::deliverLogFromThreads();
    EXPECT_TRUE(captured.contains("\"Aside\" is made on another thread"));
    EXPECT_EQ(name, Name("Aside")); // the name works nevertheless
    EXPECT_EQ(name.text(), "Aside");
}

} // namespace engine
