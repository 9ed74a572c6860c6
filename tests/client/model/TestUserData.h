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

// The player's data for tests of screens and rules: every request is answered a frame later with what the test has said.
//
//     TestUserData& data = TestUserData::make();
//     data.answers("SetNickname", true);
//     data.changes["GetItems"] = [&] { data.newItemInfo->add(7, sword); };
//     ...
//     EXPECT_EQ(data.asked, std::vector<std::string>{"SetNickname"});
//
// A request that the test says nothing about ends without an answer.
class TestUserData : public UserDataManager {
public:
    ~TestUserData() override;
    static TestUserData& make();

    // The types must be those of the request's callback.
    template <class... Values>
    void answers(const std::string& request, Values... values) {
        told[request] = std::make_tuple(std::move(values)...);
    }
    std::map<std::string, std::function<void()>> changes; // before the answer; what it raises is the request's failure
    std::vector<std::string> asked;

protected:
    template <class... Values>
    [[gnu::noinline]] Request<Values...> answer(std::string request, Callback<Values...> response); // TestUserData.cpp

private:
    std::map<std::string, std::any> told;
};

} // namespace game
