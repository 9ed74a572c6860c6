#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Button;
class RowList;
class Toggle;
} // namespace engine

namespace game {

class HeroSlot;
class ItemSlot;

// An older panel about a hero: a tab for his information and one for each way to improve him, and a preview of how an
// item would change his stats. Its object also has a HeroSlot. Only the developers' console opens it.
class HeroScript : public Component {
public:
    // Set by the template.
    std::vector<Ref<Toggle>> menus; // tabs; the first one shows the information
    Ref<Object> InfoPanel; // has a HeroInformationScript
    Ref<Object> EvolvePanel, AwakePanel, FusionPanel;
    Ref<Object> EquipPanel; // has a label for each stat, named like "HP", with a child "Value" for the number
    Ref<RowList> items; // a slot for each of the player's items

    void Initialize(); // shows the player's leader hero, whom other players see and borrow
    void OpenHeroPanel(int64_t id);
    void ShowInformation(Toggle* toggle);
    void ShowEnvolve(Toggle* toggle);
    void ShowAwake(Toggle* toggle);
    void ShowFusion(Toggle* toggle);
    void ShowEquip();
    void EquipPreview(int slotIdx, ItemSlot* itemSlot); // itemSlot null: no preview
    void OnItem(ItemSlot* card); // shows how the slot's item would change the hero's stats
    void HideEquip();
    void SetEquipPreviewValue(const std::string& id, double value);
    void OnGrow(Button* button); // closes this panel, and calls the lobby's handler that is named like the button
    void OnClose();

private:
    HeroSlot& Card() const;
    void TellInformation();
};

} // namespace game
