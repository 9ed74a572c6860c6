#pragma once

#include <functional>

#include "client/Game.h"
#include "engine/base/Registered.h"

namespace game {

// Lets code call a function of a folder above its own, whose headers it may not include. "Above" refers to the table of
// folders in client/README.md. The folder above sets the function:
//     static inline Hook<bool(int stage)> isOpen{[](int) { return true; }};   // folder below: the hook and its default
//     isOpen = [this](int stage) { return progress >= stage; };               // folder above: set until World::reset
//     static const bool set = isOpen.always(&Progress::IsOpen);               // folder above: set for the whole run
// Without any function, a call returns an empty value such as false, 0 or null.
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
        // A copy, because the function may assign another one to this hook while it runs.
        if (Function answer = current ? current : standard) return answer(std::forward<Arguments>(arguments)...);
        return Answer();
    }

private:
    Function standard, current;
};

} // namespace game
