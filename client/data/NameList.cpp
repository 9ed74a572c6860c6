#include "client/data/NameList.h"

#include "client/Game.h"
#include "engine/widgets/Localization.h"

namespace game {

std::string nameList(const std::vector<std::string>& names) {
    constexpr size_t most = 3;
    std::string list = names.empty() ? "" : names.front();
    for (size_t i = 1; i < names.size() && i < most; i++)
        list = localized(i + 1 == names.size() ? "Text_NameList_Last" : "Text_NameList", list, names[i]);
    return names.size() > most ? localized("Text_NameList_More", list) : list;
}

} // namespace game
