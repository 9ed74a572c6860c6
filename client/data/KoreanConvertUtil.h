#pragma once

#include <string>
#include <string_view>

#include "client/Game.h"

namespace game {

// Korean particles depend on how the word before them ends. Texts carry both forms, as in "(은/는)".
class KoreanConvertUtil {
public:
    static std::string ConvertPostposition(std::string_view text); // only while the language is Korean
};

} // namespace game
