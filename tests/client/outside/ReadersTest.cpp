#include "tests/client/outside/Readers.h"

#include <gtest/gtest.h>
#include <sys/resource.h>

#include <chrono>
#include <filesystem>

#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/store/Files.h"

using namespace engine;

// What once broke a reader. The name of a file says what was wrong with it.
TEST(OutsideReaders, SurviveWhatOnceBrokeThem) {
    log::setConsole(false);
    int tried = 0;
    for (auto& [name, read] : outsideReaders())
        for (auto& file : Files::list("tests/client/outside/inputs/" + name)) {
            SCOPED_TRACE(name + "/" + file);
            const auto begun = std::chrono::steady_clock::now();
            try {
                read(Files::read("tests/client/outside/inputs/" + name + "/" + file));
            } catch (const Error&) {}
            EXPECT_LT(std::chrono::steady_clock::now() - begun, std::chrono::seconds(5));
            tried++;
        }
    log::setConsole(true);
    EXPECT_GT(tried, 10);
    rusage used{};
    getrusage(RUSAGE_SELF, &used);
    EXPECT_LT(used.ru_maxrss, 600 << 10) << "kilobytes, of the whole program";
}
