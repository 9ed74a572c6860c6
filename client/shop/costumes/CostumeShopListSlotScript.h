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

// A kind of costume, or a costume of the chosen hero. The first one of a hero is his own look.
class CostumeShopListSlotScript : public Component {
public:
    // Set by the template.
    Ref<Label> goodName;
    Ref<TextureWidget> iconTexture;
    Ref<Button> buyButton;
    Ref<Label> buyLabel;
    Ref<Object> SelectMarker, NewIcon;

    void Initialize(int heroVnum); // his own look
    void Initialize(const Row<CShopCostumeData>& costume, bool isOwned);
    void Initialize_Sort(int SortType, bool isOwned); // a kind, which the player may have for all heroes

    int HeroVnum() const;
    int CostumeID() const; // 0: his own look
    bool ISHAVE() const { return IsHave; }
    bool SELECTMARKER() const;
    void Mark(bool on);

    Row<CShopCostumeData> data; // null: his own look
    bool isBase = false;

private:
    void Show(const std::string& icon, bool isOwned);
    int orginalvnum = 0;
    bool IsHave = false;
};

} // namespace game
