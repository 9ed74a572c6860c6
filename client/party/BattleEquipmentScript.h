#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

class CharacterInformation;
class HeroSlot;
class HeroInventoryDoc;

// The screen that lists the player's heroes and changes the equipment of the selected hero.
class BattleEquipmentScript : public Component {
public:
    // Set by the template.
    Ref<HeroInventoryDoc> heroPortraitsInventoryScript;
    Ref<Object> heroEquipmentScript; // receives the calls "Initialize" and "OnHero" with the hero's id
    Ref<Label> heroAmountLabel;
    Ref<HeroSlot> heroSummary; // the selected hero's name

    void Initialize();
    void RefreshHeroInventory();
    void OnHeroUID(int64_t uid);
    void OnHero(HeroSlot* card);
    void OnRefreshHeroes();
    void RefreshHeroAmount(); // call it after slots for heroes were bought
    void OnClose();

    int64_t SelectedCharacterID = 0; // 0: no hero
    Shared<CharacterInformation> SELECTED_CHARINFO() const;

    void onEnabled() override { ShowFigure(); }

private:
    void ShowFigure();
};

} // namespace game
