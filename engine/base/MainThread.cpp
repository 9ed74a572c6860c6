#include "engine/base/MainThread.h"

#include <thread>

namespace engine {

bool isMainThread() {
    static const std::thread::id first = std::this_thread::get_id();
    return std::this_thread::get_id() == first;
}

static const bool isNoted = isMainThread(); // at the latest before any other thread begins

} // namespace engine
