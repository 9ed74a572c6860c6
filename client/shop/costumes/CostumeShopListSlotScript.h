#pragma once

#include <string>

#include "client/Game.h"
#include "client/data/Row.h"
#include "engine/core/Component.h"

namespace engine {
class Button;
class Label;
class TextureWidget;
} // namespace engine

namespace game {

struct CShopCostumeData;

// An entry in the costume shop: a costume of one hero, or a kind of costume that several heroes can wear.
class CostumeShopListSlotScript : public Component {
public:
    // Set by the template.
    Ref<Label> goodName;
    Ref<TextureWidget> iconTexture;
    Ref<Button> buyButton;
    Ref<Label> buyLabel;
    Ref<Object> SelectMarker, NewIcon;

    void Initialize(int heroVnum); // shows the hero without a costume
    void Initialize(const Row<CShopCostumeData>& costume, bool isOwned);
    // Shows a kind of costume. isOwned: the player has all costumes of this kind.
    void Initialize_Sort(int SortType, bool isOwned);

    int HeroVnum() const;
    int CostumeID() const; // 0: no costume
    bool ISHAVE() const { return IsHave; }
    bool SELECTMARKER() const;
    void Mark(bool on);

    Row<CShopCostumeData> data; // null: no costume
    bool isBase = false;

private:
    void Show(const std::string& icon, bool isOwned);
    int orginalvnum = 0;
    bool IsHave = false;
};

} // namespace game
