/*
 * Makes names at run time, pointing each non-empty one at a stored copy of its text.
 */
#include "engine/core/Name.h"

#include <list>
#include <mutex>
#include <unordered_set>

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"

namespace engine {

Name::Name(std::string_view text) : hash_(hashOf(text)) {
    if (text.empty()) return;
    // The set below has no lock, so other threads use a separate list.
    if (!isMainThread()) {
        log::error("The name \"{0}\" is made on another thread", text);
        static std::mutex lock;
        static auto* others = new std::list<std::string>;
        std::lock_guard guard(lock);
        text_ = others->emplace_back(text).c_str();
        return;
    }
    static auto* remembered = new std::unordered_set<std::string>;
    // Growing the set does not move its strings.
    text_ = remembered->emplace(text).first->c_str();
}

} // namespace engine
