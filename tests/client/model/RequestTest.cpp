#include "client/model/Request.h"

#include <gtest/gtest.h>

#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"

namespace game {
namespace {

// Has requests that end in each possible way: with an answer, a refusal or an error, or stopped before the answer.
class Oracle : public Component {
public:
    Request<int> Double(int n, Callback<int> response = {}) {
        co_await nextFrame();
        if (n < 0) co_return; // refused: the callback is not called
        if (n == 0) throw FormatError("nothing to double");
        response(2 * n);
    }
    Request<int, std::string> Both(Callback<int, std::string> response = {}) {
        const int four = co_await Double(2);
        response(four, "four");
    }
    Request<int> Lost(Callback<int> response = {}) {
        co_await stopHere();
        response(1);
    }
};

class Requests : public testing::Test {
protected:
    void SetUp() override { log::setConsole(false); }
    void TearDown() override {
        World::reset();
        log::setConsole(true);
    }
    Oracle& oracle = World::make("Oracle").add<Oracle>();
};

Task<> askAll(Ref<Oracle> oracle, Shared<std::vector<std::string>> heard) {
    for (int n : {3, -1, 0}) heard->push_back(std::to_string(co_await oracle->Double(n)));
    auto [number, word] = co_await oracle->Both([heard](int, std::string text) { heard->push_back("told " + text); });
    heard->push_back(word + std::to_string(number));
    Guard left([heard] { heard->push_back("left"); });
    co_await oracle->Lost();
    heard->push_back("never");
}

TEST_F(Requests, GiveTheirCallbacksValuesToWhoeverAwaitsThem) {
    auto heard = make<std::vector<std::string>>();
    auto asking = oracle.start(askAll(Ref<Oracle>(oracle), heard));
    World::run(10);
    EXPECT_EQ(*heard, (std::vector<std::string>{"6", "0", "0", "told four", "four4", "left"}));
    EXPECT_TRUE(asking.wasStopped());
}

} // namespace
} // namespace game
