#pragma once

#include <tuple>

#include "client/records/Callback.h"
#include "engine/core/Task.h"

namespace game {

namespace answers {
template <class... Values>
struct Answer {
    using Type = std::tuple<Values...>;
};
template <class Value>
struct Answer<Value> {
    using Type = Value;
};
template <>
struct Answer<> {
    using Type = void;
};
} // namespace answers

// A task that passes its result to a callback. Awaiting the task returns the same values:
//     const bool accepted = co_await player.account().SetNickname(name);
//     auto [isWon, hero] = co_await player.heroes().TranscendenceHero(target, material);
// If the request is refused, the values are empty. An exception in the request is logged, and does not reach the
// waiting task.
template <class... Values>
class [[nodiscard("a request does nothing until it is started or awaited")]] Request
    : public Task<typename answers::Answer<Values...>::Type> {
public:
    using Answer = typename answers::Answer<Values...>::Type;
    Request() = default;
    explicit Request(Task<Answer>&& task) : Task<Answer>(std::move(task)) {}
};

namespace answers {

template <class... Values>
struct RequestResult : engine::detail::PromiseBase {
    using Answer = typename Answer<Values...>::Type;

    void return_void() { answer(); }
    void unhandled_exception() noexcept {
        if (std::current_exception() != state->raised) engine::detail::logEscaped("A request");
        answer();
    }
    void answer() {
        if constexpr (!std::is_void_v<Answer>) {
            auto& value = static_cast<engine::detail::ValueState<Answer>*>(state)->value;
            if (!value) value.emplace();
        }
    }
};

// Replaces the callback among a request's arguments, so that the values passed to it also become the task's result.
template <class... Values>
struct RequestPromise : engine::detail::Promise<typename Answer<Values...>::Type, RequestResult<Values...>> {
    using Answer = typename Answer<Values...>::Type;
    using Base = engine::detail::Promise<Answer, RequestResult<Values...>>;

    RequestPromise() = default;
    template <class First, class... Rest>
    explicit RequestPromise(First& first, Rest&... rest) : Base(first, rest...) {
        (wrapCallback(rest), ...);
    }
    Request<Values...> get_return_object() { return Request<Values...>(Base::get_return_object()); }

private:
    template <class Argument>
    void wrapCallback(Argument& argument) {
        if constexpr (std::is_same_v<Argument, Callback<Values...>> && sizeof...(Values) > 0) {
            argument = [state = engine::detail::StateRef(this->state),
                        callback = std::move(argument)](Values... values) {
                static_cast<engine::detail::ValueState<Answer>*>(state.get())->value.emplace(values...);
                callback(std::move(values)...);
            };
        }
    }
};

} // namespace answers
} // namespace game

template <class... Values, class... Arguments>
struct std::coroutine_traits<game::Request<Values...>, Arguments...> {
    static_assert(engine::detail::Held<Arguments...>::value,
                  "A request holds its arguments by value: no references, pointers or views");
    using promise_type = game::answers::RequestPromise<Values...>;
};
