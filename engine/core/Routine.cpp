/*
 * Runs a coroutine from wait to wait and counts the handles that share it; the last one released
 * destroys it.
 */
#include "engine/core/Routine.h"

namespace engine {

bool Routine::step() {
    if (isFinished()) return false;
    Routine kept(*this); // keeps the routine alive, even if its code drops this handle
    auto& promise = handle.promise();
    if (promise.running) throw Error("The routine \"" + std::string(promise.name) + "\" cannot step itself");
    // Must precede resume(), which may set the next routine to wait for.
    promise.setOther(nullptr);
    promise.running = true;
    kept.handle.resume();
    promise.running = false;
    if (auto failure = std::exchange(promise.failure, nullptr)) std::rethrow_exception(failure);
    return !kept.handle.done();
}

RoutineWait Routine::nextWait() const {
    // isFinished() comes first because an empty routine has no promise for wait() to read.
    if (isFinished() || wait() == Wait::Frame || wait() == Wait::Other) return {RoutineWait::For::Frame, 0, false};
    if (wait() == Wait::Step) return {RoutineWait::For::Step, 0, false};
    return {RoutineWait::For::Seconds, waitSeconds(), waitsRealSeconds()};
}

void Routine::release(std::coroutine_handle<promise_type> handle) {
    // destroy() also runs ~promise_type, which releases the routine waited for.
    if (handle && --handle.promise().holders == 0) handle.destroy();
}

void Routine::promise_type::setOther(std::coroutine_handle<promise_type> routine) {
    // Counted before the old one is released, so setting the same routine again cannot destroy it.
    if (routine) routine.promise().holders++;
    release(std::exchange(other, routine));
}

// Returns "Attack" for "Routine Unit::Attack(int)".
std::string_view Routine::promise_type::functionName(std::string_view signature) {
    // In "Routine (anonymous namespace)::Fade(float)", the first parenthesis is passed over and
    // the one before "float" ends the name, giving "Fade".
    size_t open = signature.find('(');
    while (signature.substr(open + 1).starts_with("anonymous")) open = signature.find('(', open + 1);
    signature = signature.substr(0, open);
    size_t from = signature.find_last_of(": ");
    return from == std::string_view::npos ? signature : signature.substr(from + 1);
}

} // namespace engine
