#pragma once

#include <functional>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"

namespace game {

// A function that receives the results of a request. If the request fails, the function gets null or false, or is not
// called at all. Calling an empty Callback does nothing.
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

// Lists and maps of records, as requests return them: null if the request was refused.
template <class T>
using ListOf = Shared<std::vector<Shared<T>>>;
template <class T>
using ById = Shared<OrderedMap<int64_t, Shared<T>>>;

} // namespace game
