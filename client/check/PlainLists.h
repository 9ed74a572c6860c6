#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class HeroSlot;
class InventoryHeroSplitContainer;
class MailGridScript;

// Fills two screens for developers: HeroColumns lists the player's heroes, and MailTitles lists his mails.
class PlainLists : public Component {
public:
    std::vector<Ref<InventoryHeroSplitContainer>> heroes;
    Ref<MailGridScript> mails;

    void Initialize();
    void OnClose();
};

} // namespace game
