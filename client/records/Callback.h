#pragma once

#include <functional>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"

namespace game {

// Called once at the end of a request. Calling an empty one does nothing.
template <class... Values>
class Callback {
public:
    Callback() = default;
    template <class F>
        requires std::invocable<F&, Values...>
    Callback(F f) : call(std::move(f)) {}

    void operator()(Values... values) const {
        if (call) call(std::move(values)...);
    }
    explicit operator bool() const { return static_cast<bool>(call); }

private:
    std::function<void(Values...)> call;
};

// Shared lists and maps of records. A request hands over null if it was refused.
template <class T>
using ListOf = Shared<std::vector<Shared<T>>>;
template <class T>
using ById = Shared<OrderedMap<int64_t, Shared<T>>>;

} // namespace game
