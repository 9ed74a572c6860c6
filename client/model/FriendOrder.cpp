#include "client/model/FriendOrder.h"

#include <algorithm>
#include <compare>

#include "client/model/UserDataManager.h"
#include "client/records/FriendInformation.h"
#include "client/settings/PlayerPrefsScript.h"

namespace game {

template <class T>
static void readChoice(const char* key, T& choice) {
    if (auto stored = PlayerPrefsScript::GetString(key)) choice = tryEnum<T>(*stored).value_or(choice);
}

FriendOrder FriendOrder::Stored() {
    FriendOrder order;
    readChoice("FriendSortType", order.sortType);
    readChoice("FriendOrderType", order.orderType);
    return order;
}

void FriendOrder::Store() const {
    PlayerPrefsScript::SetString("FriendSortType", enumText(sortType));
    PlayerPrefsScript::SetString("FriendOrderType", enumText(orderType));
}

static std::strong_ordering compareHearts(const FriendInformation& x, const FriendInformation& y, DateTime now) {
    return (y.nextFriendshipSendableDate <= now) <=> (x.nextFriendshipSendableDate <= now);
}

// Returns "less" if `x` comes before `y` in descending order. `now` must be the same in all comparisons of one sorting.
static std::strong_ordering compare(const FriendInformation& x, const FriendInformation& y, FriendOrder::SortType type,
                                    DateTime now) {
    using enum FriendOrder::SortType;
    const auto level = y.level <=> x.level;
    const auto time = y.lastPlayTime <=> x.lastPlayTime;
    const auto hearts = type == HONOR ? compareHearts(x, y, now) : std::strong_ordering::equal;
    const auto first = type == DEFAULT ? level : time;
    const auto second = type == DEFAULT ? time : level;
    if (hearts != 0) return hearts;
    if (first != 0) return first;
    if (second != 0) return second;
    return y.pzguid <=> x.pzguid;
}

void FriendOrder::Sort(std::vector<Shared<FriendInformation>>& friends) const {
    const DateTime now = UserDataManager::Now();
    std::ranges::sort(friends, [&](auto& x, auto& y) { return compare(*x, *y, sortType, now) < 0; });
    if (orderType == OrderType::ASCENDING) std::ranges::reverse(friends);
}

} // namespace game
