#include "client/data/NameList.h"

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/widgets/Localization.h"

namespace game {

// Joins equal names: "Pip" and "Pip" become "2 x Pip".
static std::vector<std::string> counted(const std::vector<std::string>& names) {
    OrderedMap<std::string, int> counts;
    for (auto& name : names) counts[name]++;
    std::vector<std::string> different;
    for (auto& [name, count] : counts)
        different.push_back(count == 1 ? name : localized("Text_NameList_Times", name, count));
    return different;
}

std::string nameList(const std::vector<std::string>& all) {
    constexpr size_t maximum = 3;
    const auto names = counted(all);
    std::string list = names.empty() ? "" : names.front();
    for (size_t i = 1; i < names.size() && i < maximum; i++)
        list = localized(i + 1 == names.size() ? "Text_NameList_Last" : "Text_NameList", list, names[i]);
    return names.size() > maximum ? localized("Text_NameList_More", list) : list;
}

} // namespace game
