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

// Changes what heroes wear, from anywhere: the list of all heroes beside the equipment of the chosen one.
class BattleEquipmentScript : public Component {
public:
    // Set by the template.
    Ref<HeroInventoryDoc> heroPortraitsInventoryScript;
    Ref<Object> heroEquipmentScript; // gets "Initialize" and "OnHero" with the id of the hero
    Ref<Label> heroAmountLabel;
    Ref<HeroSlot> heroSummary; // his name

    void Initialize();
    void RefreshHeroInventory();
    void OnHeroUID(int64_t uid);
    void OnHero(HeroSlot* card);
    void OnRefreshHeroes();
    void RefreshHeroAmount(); // after places were bought
    void OnClose();

    int64_t SelectedCharacterID = 0; // 0: no hero
    Shared<CharacterInformation> SELECTED_CHARINFO() const;

    void onEnabled() override { ShowFigure(); }

private:
    void ShowFigure();
};

} // namespace game
