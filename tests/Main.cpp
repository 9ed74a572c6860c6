// The main program of all tests. Each test begins at the same time of the game's clock and with the same random
// numbers, whatever the machine's clock shows. Each suite begins without the texts that other suites have loaded. A
// test about time sets a clock of its own with DateTime::setClock or startClock.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/base/DateTime.h"
#include "engine/base/Random.h"
#include "engine/widgets/Localization.h"

using namespace engine;

namespace {

struct SameBeginning : testing::EmptyTestEventListener {
    void OnTestSuiteStart(const testing::TestSuite&) override {
        begin();
        Localization::clear();
    }
    void OnTestStart(const testing::TestInfo&) override { begin(); }

    static void begin() {
        DateTime::startClock(DateTime(2026, 12, 18, 9)); // a Friday without happy hours and without a festival
        gameRandom().seed(1);
    }
};

// Makes the tests independent of the machine's screen, graphics card and language: they open no window, draw without a
// graphics card, and use English.
void forgetMachine() {
    for (const char* name :
         {"DISPLAY", "WAYLAND_DISPLAY", "XDG_RUNTIME_DIR", "SDL_VIDEODRIVER", "LC_ALL", "LC_MESSAGES", "LANG"})
        unsetenv(name);
    setenv("LIBGL_ALWAYS_SOFTWARE", "true", 1);
    // Only Mesa's drivers obey LIBGL_ALWAYS_SOFTWARE, so only these may be loaded.
    setenv("__EGL_VENDOR_LIBRARY_FILENAMES", "/usr/share/glvnd/egl_vendor.d/50_mesa.json", 1);
}

} // namespace

int main(int count, char** arguments) {
    forgetMachine();
    testing::InitGoogleMock(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new SameBeginning);
    return RUN_ALL_TESTS();
}
