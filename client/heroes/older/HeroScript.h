#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Toggle;
}

namespace game {

class HeroSlot;
class ItemSlot;

// The frame of a hero with a tab for each panel, and a preview of what a chosen item would change. Beside a HeroSlot. No
// button leads here.
class HeroScript : public Component {
public:
    // Set by the template.
    std::vector<Ref<Toggle>> menus; // the first one is the information
    Ref<Object> InfoPanel;          // has a HeroInformationScript
    Ref<Object> EvolvePanel, AwakePanel, FusionPanel;
    Ref<Object> EquipPanel; // has a label for each stat of the preview, "HP" and the like, with a label "Value"

    void OpenHeroPanel(int64_t id);
    void ShowInformation(Toggle* toggle);
    void ShowEnvolve(Toggle* toggle);
    void ShowAwake(Toggle* toggle);
    void ShowFusion(Toggle* toggle);
    void ShowEquip();
    void EquipPreview(int slotIdx, ItemSlot* itemSlot); // null: no item
    void HideEquip();
    void SetEquipPreviewValue(const std::string& id, double value);

private:
    HeroSlot& Card() const;
    void TellInformation();
};

} // namespace game
