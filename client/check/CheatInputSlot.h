#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"

namespace engine {
class PickList;
class TextInput;
} // namespace engine

namespace game {

// The kinds of grants, as the server knows them.
ENUM(CHEAT_TYPE, NONE, hero, mixhero, item, itembuildmax, superitem, rune, rune2, grinderset, sendmail, user_exp, gem,
     summonresources, cash, friendship, soulcion, honor, guildcoin, grinder, arenascore, stageclear, resetraid,
     resetdungeons, resetworldbossjoin, resetworldbossscore);

// A text of the cheat panel, written or chosen from a list.
class CheatInputSlot : public Component {
public:
    MEMBER_ENUM(CHEATSLOT_TYPE, TYPE, VALUE00, VALUE01, VALUE02, VALUE03);
    Ref<TextInput> input;
    Ref<PickList> popupList;
    CHEATSLOT_TYPE slotType{};

    void Initialize(CHEAT_TYPE kind);
    void AddList(const std::vector<std::string>& texts);
    void OnValueChange();
    void OnPopupListShow();

private:
    std::vector<std::string> HeroDataSetting();

    CHEAT_TYPE cheatType{};
    OrderedMap<std::string, int64_t> HeroVnum; // by the name in the player's language
};

} // namespace game
