#include "tests/client/outside/Readers.h"

#include <gtest/gtest.h>
#include <sys/resource.h>

#include <ctime>
#include <filesystem>

#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/store/Files.h"

using namespace engine;

// Each file in `inputs` has once broken a reader. Its name says what is wrong with it.
TEST(OutsideReaders, SurviveWhatOnceBrokeThem) {
    log::setConsole(false);
    int tried = 0;
    for (auto& [name, read] : outsideReaders())
        for (auto& file : Files::list("tests/client/outside/inputs/" + name)) {
            SCOPED_TRACE(name + "/" + file);
            const std::clock_t begun = std::clock(); // processor time, since other programs may be busy
            try {
                read(Files::read("tests/client/outside/inputs/" + name + "/" + file));
            } catch (const Error&) {}
            EXPECT_LT((std::clock() - begun) / CLOCKS_PER_SEC, 5) << "seconds";
            tried++;
        }
    log::setConsole(true);
    EXPECT_GT(tried, 10);
    rusage used{};
    getrusage(RUSAGE_SELF, &used);
    EXPECT_LT(used.ru_maxrss, 600 << 10) << "kilobytes, of the whole program";
}
