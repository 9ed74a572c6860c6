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

// The frame of a hero with a tab for each panel, and a preview of what a chosen item would change. Beside a HeroSlot. Only
// the console opens it.
class HeroScript : public Component {
public:
    // Set by the template.
    std::vector<Ref<Toggle>> menus; // the first one is the information
    Ref<Object> InfoPanel; // has a HeroInformationScript
    Ref<Object> EvolvePanel, AwakePanel, FusionPanel;
    Ref<Object> EquipPanel; // has a label for each stat of the preview, "HP" and the like, with a label "Value"
    Ref<RowList> items; // all that he could wear, as cards

    void Initialize(); // with the hero who stands for the player
    void OpenHeroPanel(int64_t id);
    void ShowInformation(Toggle* toggle);
    void ShowEnvolve(Toggle* toggle);
    void ShowAwake(Toggle* toggle);
    void ShowFusion(Toggle* toggle);
    void ShowEquip();
    void EquipPreview(int slotIdx, ItemSlot* itemSlot); // null: no item
    void OnItem(ItemSlot* card); // previews it in its place
    void HideEquip();
    void SetEquipPreviewValue(const std::string& id, double value);
    void OnGrow(Button* button); // leads to the hub; named like the operation of the lobby
    void OnClose();

private:
    HeroSlot& Card() const;
    void TellInformation();
};

} // namespace game
