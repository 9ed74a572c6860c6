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

// The kinds of cheats, by their names on the server: gifts such as `hero`, and resets such as `resetraid`.
ENUM(CHEAT_TYPE, NONE, hero, mixhero, item, itembuildmax, superitem, rune, rune2, grinderset, sendmail, user_exp, gem,
     summonresources, cash, friendship, soulcion, honor, guildcoin, grinder, arenascore, stageclear, resetraid,
     resetdungeons, resetworldbossjoin, resetworldbossscore);

// A text field of the cheat panel. Its text is typed, or chosen from a list.
class CheatInputSlot : public Component {
public:
    MEMBER_ENUM(CHEATSLOT_TYPE, TYPE, VALUE00, VALUE01, VALUE02, VALUE03);
    Ref<TextInput> input;
    Ref<SelectWindowPopup> popupList; // shows the choices; all text fields share this pop-up
    Ref<Object> listButton;           // opens the list; hidden if there are no choices
    CHEATSLOT_TYPE slotType{};

    void Initialize(CHEAT_TYPE kind);
    void AddList(const std::vector<std::string>& texts);
    void OnPopupListShow();

private:
    void OnValueChange(const std::string& chosen);
    std::vector<std::string> HeroDataSetting();

    std::vector<std::string> choices;

    CHEAT_TYPE cheatType{};
    OrderedMap<std::string, int64_t> HeroVnum; // hero numbers by the heroes' names in the player's language
};

} // namespace game
