#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Toggle;
}

namespace game {

class CSUIElementViewGrid;
class CostumeShopHeroListScript;
class CostumeShopListScript;
class CostumeShopListSlotScript;

// The costume shop, with two lists: all kinds of costumes, and all heroes who can wear costumes.
class CostumeShopScript : public Component {
public:
    // Set by the template.
    Ref<Toggle> CostumeListToggle, HeroListToggle;
    Ref<Object> ListsContainer, CostumeContainer, HeroContainer;
    Ref<CostumeShopHeroListScript> HeroListScript;
    Ref<CostumeShopHeroListScript> HeroListPopupScript; // the heroes who can wear the chosen costume
    Ref<CostumeShopListScript> costumeShopList;
    Ref<CostumeShopListSlotScript> CoustumeBase;
    Ref<CSUIElementViewGrid> elementViewGridScript_Costume;

    void Initialize();
    void OnCostumeList(Toggle* toggle);
    void OnHeroList(Toggle* toggle);
    void OnCostumeSlot(CostumeShopListSlotScript* kind);
    void CloseHeroesOfKind();
    void CloseCostumeShopList();
    void ToLobby();

    int ToggleIndx = 1; // 1: costumes, 2: heroes

private:
    Task<> ShowOffer();
    void ShowKinds();
    std::vector<Ref<Object>> CostumeslotList;
    std::string chosenKind; // the selected kind of costume, given by the name of its icon
};

} // namespace game
