#pragma once

#include <string>
#include <string_view>

#include "client/Game.h"

namespace game {

// Chooses Korean particles, which depend on how the word before them ends. Texts have both forms, as in "(은/는)".
class KoreanConvertUtil {
public:
    static std::string ConvertPostposition(std::string_view text);
};

} // namespace game
