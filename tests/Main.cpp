// The main program of all tests. Each test begins at the same moment, whatever the machine's clock shows, and with the same
// dice; each suite begins without the texts of the one before. A test about time sets a clock of its own with
// DateTime::setClock or startClock.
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

// Whoever runs the tests may have a screen, a graphics card and another language. The tests open no window there, draw by
// software, and speak English.
void forgetMachine() {
    for (const char* name :
         {"DISPLAY", "WAYLAND_DISPLAY", "XDG_RUNTIME_DIR", "SDL_VIDEODRIVER", "LC_ALL", "LC_MESSAGES", "LANG"})
        unsetenv(name);
    setenv("LIBGL_ALWAYS_SOFTWARE", "true", 1);
    // Drivers that are not Mesa's ignore that.
    setenv("__EGL_VENDOR_LIBRARY_FILENAMES", "/usr/share/glvnd/egl_vendor.d/50_mesa.json", 1);
}

} // namespace

int main(int count, char** arguments) {
    forgetMachine();
    testing::InitGoogleMock(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new SameBeginning);
    return RUN_ALL_TESTS();
}
