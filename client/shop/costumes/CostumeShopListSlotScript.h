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

// An entry in one of two lists: all kinds of costumes, or the costumes of one hero, which begin with his own look.
class CostumeShopListSlotScript : public Component {
public:
    // Set by the template.
    Ref<Label> goodName;
    Ref<TextureWidget> iconTexture;
    Ref<Button> buyButton;
    Ref<Label> buyLabel;
    Ref<Object> SelectMarker, NewIcon;

    void Initialize(int heroVnum); // the hero's own look
    void Initialize(const Row<CShopCostumeData>& costume, bool isOwned);
    void Initialize_Sort(int SortType, bool isOwned); // a kind of costume; isOwned: the player has all of them

    int HeroVnum() const;
    int CostumeID() const; // 0: the hero's own look
    bool ISHAVE() const { return IsHave; }
    bool SELECTMARKER() const;
    void Mark(bool on);

    Row<CShopCostumeData> data; // null: the hero's own look
    bool isBase = false;

private:
    void Show(const std::string& icon, bool isOwned);
    int orginalvnum = 0;
    bool IsHave = false;
};

} // namespace game
