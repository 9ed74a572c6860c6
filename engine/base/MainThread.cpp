#include "engine/base/MainThread.h"

#include <thread>

namespace engine {

bool isMainThread() {
    static const std::thread::id first = std::this_thread::get_id();
    return std::this_thread::get_id() == first;
}

// The thread of the first call counts as the main thread, so this call is made before main().
static const bool isNoted = isMainThread();

} // namespace engine
