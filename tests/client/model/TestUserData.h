#pragma once

#include <any>
#include <functional>
#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "engine/core/World.h"

namespace game {

// The player's data for tests of screens and rules. Each request is answered a frame later, with the values that the
// test has set:
//
//     TestUserData& data = TestUserData::make();
//     data.answers("SetNickname", true);
//     data.changes["GetItems"] = [&] { data.newItemInfo->add(7, sword); };
//     ...
//     EXPECT_EQ(data.asked, std::vector<std::string>{"SetNickname"});
//
// A request for which the test has set no values ends without calling its callback.
class TestUserData : public UserDataManager {
public:
    ~TestUserData() override;
    static TestUserData& make();

    // Sets the values that `request` passes to its callback. They must have the types of the callback's parameters.
    template <class... Values>
    void answers(const std::string& request, Values... values) {
        told[request] = std::make_tuple(std::move(values)...);
    }
    // Functions that are called before the answer. The key is the name of the request. If a function throws, the
    // request fails.
    std::map<std::string, std::function<void()>> changes;
    std::vector<std::string> asked;

protected:
    template <class... Values>
    // Defined in TestUserData.cpp. `noinline` lets other sources call the instances that are compiled there.
    [[gnu::noinline]] Request<Values...> answer(std::string request, Callback<Values...> response);

private:
    std::map<std::string, std::any> told;
};

} // namespace game
