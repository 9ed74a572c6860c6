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

// The costumes of a hero, who wears the chosen one on the stage behind the list.
class CostumeShopListScript : public Component {
public:
    // Set by the template.
    Ref<HeroSlot> heroSlot;
    Ref<CostumeShopListSlotScript> slotbase;
    Ref<CSUIElementViewGrid> elementViewGrid;
    Ref<Label> soulCoinAmount;
    Ref<CostumeShopBuyPopupScript> BuyPopupScript;
    Ref<Backdrop> stage; // its place has an object "Anchor" for the hero
    Ref<Object> changeEffect;
    std::vector<Ref<StatusLabelScript>> StatusLabelArr;
    Ref<Object> addsNothing; // shown instead of them

    void Initialize(HeroSlot* card);
    void GoodsRefresh(int chosen = 0); // this costume is put on, otherwise the first that the player has
    void OnTopAgain(); // the player may have got more costumes
    void OnSlotSelect(CostumeShopListSlotScript* slot);
    void OnBuy(CostumeShopListSlotScript* slot);
    void ToClose();

    void InitHero(int vnum, int costume); // 0: without one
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

// The player's best hero who can wear such a costume, in any form; null if there is none.
Shared<CharacterInformation> bestWearer(PROPERTY_TYPE prop, const std::string& name);

} // namespace game
