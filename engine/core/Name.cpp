#include "engine/core/Name.h"

#include <unordered_set>

namespace engine {

Name::Name(std::string_view text) : hash_(hashOf(text)) {
    static auto* remembered = new std::unordered_set<std::string>;
    if (!text.empty()) text_ = remembered->emplace(text).first->c_str();
}

} // namespace engine
