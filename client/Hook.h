#pragma once

#include <functional>

#include "client/Game.h"
#include "engine/base/Registered.h"

namespace game {

// A question that code asks of a folder above its own, or a notice that it gives. The folder above sets the answer:
//     static inline Hook<bool(int stage)> isOpen{[](int) { return true; }};   // below: declares it with its default
//     isOpen = [this](int stage) { return progress >= stage; };               // above: holds until World::reset
//     static const bool set = isOpen.always(&Progress::IsOpen);               // above: holds for the whole run
// Without a default the answer is an empty value.
class AnyHook : public Registered<AnyHook> {
public:
    virtual void reset() = 0;

protected:
    ~AnyHook() = default;
};

template <class Signature>
class Hook;

template <class Answer, class... Arguments>
class Hook<Answer(Arguments...)> : public AnyHook {
public:
    using Function = std::function<Answer(Arguments...)>;

    Hook() = default;
    explicit Hook(Function standard) : standard(std::move(standard)) {}

    Hook& operator=(Function answer) {
        current = std::move(answer);
        return *this;
    }
    bool always(Function answer) {
        standard = std::move(answer);
        return true;
    }
    void reset() override { current = nullptr; }

    Answer operator()(Arguments... arguments) const {
        // Copied, since an answer may replace itself.
        if (Function answer = current ? current : standard) return answer(std::forward<Arguments>(arguments)...);
        return Answer();
    }

private:
    Function standard, current;
};

} // namespace game
