#include "tests/client/model/TestUserData.h"

#include "tests/client/model/AllTestRequests.h"

namespace game {

TestUserData::~TestUserData() = default;
AllTestRequests::~AllTestRequests() = default;

TestUserData& TestUserData::make() {
    TestUserData& data = World::make("UserDataManager").add<AllTestRequests>();
    data.userinfo = std::make_shared<UserInfo>();
    return data;
}

template <class... Values>
Request<Values...> TestUserData::answer(std::string request, Callback<Values...> response) {
    asked.push_back(request);
    co_await nextFrame();
    if (changes.contains(request)) changes[request]();
    if (auto values = told.find(request); values != told.end())
        std::apply(response, std::any_cast<std::tuple<Values...>>(values->second));
}

} // namespace game
