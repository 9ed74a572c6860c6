#pragma once

#include <string>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace engine {
class Toggle;
}

namespace game {

class GemRefineryScript;
class SoulStoneScript;

// The workshop with three pages: refining gems, turning heroes into soul stones, and a shop that takes soul stones.
class CraftScript : public Component {
public:
    MEMBER_ENUM(Menu, CRAFT, SOUL_EXTRACT);

    // Set by the template.
    Ref<Toggle> gemToggle, SoulStoneToggle;
    Ref<GemRefineryScript> gemRefineryScript;
    Ref<SoulStoneScript> soulStoneScript;
    Ref<Object> soulStoneShopScript; // receives the message "Initialize" when it opens

    void Initialize(const std::string& menu); // menu: the name of a Menu value, such as CRAFT; other names are ignored
    void OnGemRefinery(Toggle* toggle);
    void OnSoulStone(Toggle* toggle);
    void OnSoulStoneShop(Toggle* toggle);
    void ToCloseSoulStonShop(); // returns from the shop to the page of soul stones
    void ToLobby();

    bool bFristShow = true; // true: the gem page opens without a sound, since the player hasn't touched its tab

private:
    void ShowPage(const Object* page);
};

} // namespace game
