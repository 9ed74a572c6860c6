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

// The workshop: gems, heroes who become soul stones, and the shop that takes these.
class CraftScript : public Component {
public:
    MEMBER_ENUM(Menu, CRAFT, SOUL_EXTRACT);

    // Set by the template.
    Ref<Toggle> gemToggle, SoulStoneToggle;
    Ref<GemRefineryScript> gemRefineryScript;
    Ref<SoulStoneScript> soulStoneScript;
    Ref<Object> soulStoneShopScript; // gets "Initialize"

    void Initialize(const std::string& menu); // the name of a menu; others open nothing
    void OnGemRefinery(Toggle* toggle);
    void OnSoulStone(Toggle* toggle);
    void OnSoulStoneShop(Toggle* toggle);
    void ToCloseSoulStonShop(); // back to the soul stones
    void ToLobby();

    bool bFristShow = true; // the gems open without a sound

private:
    void ShowPage(const Object* page);
};

} // namespace game
