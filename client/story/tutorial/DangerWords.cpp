#include "client/story/tutorial/DangerWords.h"

#include "client/data/KoreanConvertUtil.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {

std::string dangerWords(const std::string& key, std::array<std::string, 4> values) {
    const std::string sentence = localized(key);
    for (size_t i = 0; i < values.size(); i++) {
        if (!values[i].empty()) continue;
        const std::string place = format("{{{0}}}", i);
        const bool isSkill =
            sentence.find("\"" + place) != sentence.npos || sentence.find("“" + place) != sentence.npos;
        values[i] = localized(isSkill ? "Text_Danger_AnySkill" : "Text_Danger_Somebody");
    }
    return KoreanConvertUtil::ConvertPostposition(localized(key, values[0], values[1], values[2], values[3]));
}

} // namespace game
