#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"

namespace engine {
class TextInput;
}

namespace game {

class SelectWindowPopup;

// The kinds of grants, as the server knows them.
ENUM(CHEAT_TYPE, NONE, hero, mixhero, item, itembuildmax, superitem, rune, rune2, grinderset, sendmail, user_exp, gem,
     summonresources, cash, friendship, soulcion, honor, guildcoin, grinder, arenascore, stageclear, resetraid,
     resetdungeons, resetworldbossjoin, resetworldbossscore);

// A text of the cheat panel, written or chosen from a list.
class CheatInputSlot : public Component {
public:
    MEMBER_ENUM(CHEATSLOT_TYPE, TYPE, VALUE00, VALUE01, VALUE02, VALUE03);
    Ref<TextInput> input;
    Ref<SelectWindowPopup> popupList; // shared by all
    Ref<Object> listButton;           // hidden where there is nothing to choose from
    CHEATSLOT_TYPE slotType{};

    void Initialize(CHEAT_TYPE kind);
    void AddList(const std::vector<std::string>& texts);
    void OnPopupListShow();

private:
    void OnValueChange(const std::string& chosen);
    std::vector<std::string> HeroDataSetting();

    std::vector<std::string> choices;

    CHEAT_TYPE cheatType{};
    OrderedMap<std::string, int64_t> HeroVnum; // by the name in the player's language
};

} // namespace game
