// The main program of all tests. Each test begins at the same moment, whatever the machine's clock shows, and with the same
// dice. A test about time sets a clock of its own with DateTime::setClock or startClock.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/DateTime.h"
#include "engine/base/Random.h"

using namespace engine;

namespace {

struct SameBeginning : testing::EmptyTestEventListener {
    void OnTestSuiteStart(const testing::TestSuite&) override { begin(); }
    void OnTestStart(const testing::TestInfo&) override { begin(); }

    static void begin() {
        DateTime::startClock(DateTime(2026, 12, 18, 9)); // a Friday without happy hours and without a festival
        gameRandom().seed(1);
    }
};

} // namespace

int main(int count, char** arguments) {
    testing::InitGoogleMock(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new SameBeginning);
    return RUN_ALL_TESTS();
}
