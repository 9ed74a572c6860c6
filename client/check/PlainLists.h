#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class HeroSlot;
class InventoryHeroSplitContainer;
class MailGridScript;

// Lists for developers: HeroColumns shows the player's heroes by trade, MailTitles the titles of his mails.
class PlainLists : public Component {
public:
    std::vector<Ref<InventoryHeroSplitContainer>> heroes; // each shows those that its filter lets through
    Ref<MailGridScript> mails;

    void Initialize();
    void OnClose();
};

} // namespace game
