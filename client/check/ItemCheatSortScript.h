#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace engine {
class Toggle;
}

namespace game {

// A group of toggles in the panel of ItemCheatScript. Each toggle's object is named after its choice, such as "RARE".
class ItemCheatSortScript : public Component {
public:
    MEMBER_ENUM(SORTTYPE, ITEM, SET, GRADE, STAR, NONE);
    SORTTYPE SortType = SORTTYPE::NONE;
    std::vector<Ref<Toggle>> Toggles;
    std::vector<Ref<Object>> Selected; // marks, each named like its toggle; only the mark of the chosen toggle is shown

    std::string KeyName; // the name of the chosen toggle
    std::string CheatKeyString; // code of the chosen toggle for the server; empty if the toggle has none

    void Initialize();
    void OnToggle(Toggle& toggle);

private:
    void Choose(const std::string& name);
    void UpdateSelected();
};

} // namespace game
