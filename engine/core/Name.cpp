#include "engine/core/Name.h"

#include <unordered_set>

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"

namespace engine {

Name::Name(std::string_view text) : hash_(hashOf(text)) {
    if (text.empty()) return;
    if (!isMainThread()) {
        log::error("The name \"{0}\" is made on another thread, and has no text", text);
        return;
    }
    static auto* remembered = new std::unordered_set<std::string>;
    text_ = remembered->emplace(text).first->c_str();
}

} // namespace engine
