#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class HeroSlot;
class InventoryHeroSplitContainer;
class MailGridScript;

// Fills the developers' screens HeroColumns, which lists the player's heroes by job, and MailTitles.
class PlainLists : public Component {
public:
    std::vector<Ref<InventoryHeroSplitContainer>> heroes; // one list for each job; its template filters the heroes
    Ref<MailGridScript> mails;

    void Initialize();
    void OnClose();
};

} // namespace game
