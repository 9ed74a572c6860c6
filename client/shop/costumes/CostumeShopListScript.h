#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/Vector.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
} // namespace engine

namespace game {

class Backdrop;
class CharacterInformation;
class CSUIElementViewGrid;
class CostumeShopBuyPopupScript;
class CostumeShopListSlotScript;
class HeroSlot;
class StatusLabelScript;

// Lists the costumes of a hero. Behind the list, the hero is shown in the selected costume.
class CostumeShopListScript : public Component {
public:
    // Set by the template.
    Ref<HeroSlot> heroSlot;
    Ref<CostumeShopListSlotScript> slotbase;
    Ref<CSUIElementViewGrid> elementViewGrid;
    Ref<Label> soulCoinAmount;
    Ref<CostumeShopBuyPopupScript> BuyPopupScript;
    Ref<Backdrop> stage; // the hero stands at the object "Anchor" of this scenery
    Ref<Object> changeEffect;
    std::vector<Ref<StatusLabelScript>> StatusLabelArr;
    Ref<Object> addsNothing; // shown if the costume changes no stat

    void Initialize(HeroSlot* slot);
    void GoodsRefresh(int chosen = 0); // puts the costume `chosen` on the hero; 0: the first one that the player owns
    void OnTopAgain(); // called when another screen has closed: the player may have bought costumes there
    void OnSlotSelect(CostumeShopListSlotScript* slot);
    void OnBuy(CostumeShopListSlotScript* slot);
    void ToClose();

    void InitHero(int vnum, int costume); // costume 0: none
    void ShowStat(int costume);
    void OnDrag(Vector2 delta);
    void OnTouchAnim();

    int SelectHeroVnum = 0;

private:
    struct Look {
        int vnum = 0, costume = 0;
        bool operator==(const Look&) const = default;
    };
    Task<> LoadLook();

    std::vector<Ref<Object>> slotList;
    Ref<CostumeShopListSlotScript> lastSlot;
    Ref<Object> previewModelInst;
    Look wanted;
    bool bHeorLoading = false;
};

// Returns the player's hero with this element and name, or null. Of several heroes, returns the one with the highest
// level.
Shared<CharacterInformation> bestWearer(PROPERTY_TYPE prop, const std::string& name);

} // namespace game
