#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Sprite;
class Stars;
class TextureWidget;
} // namespace engine

namespace game {

class BaseInformation;

// Base of the slots that show a hero, an item, a rune or a grinder. All widgets are optional.
class SlotBase : public Component {
public:
    // Set by the object's template.
    Ref<TextureWidget> portrait;
    Ref<Label> displayName;
    Ref<Sprite> star; // a row of stars
    Ref<Sprite> selectMarker; // not used; see selectMarkers
    Ref<Label> level;
    std::vector<Ref<Sprite>> selectMarkers; // first: chosen; second: chosen to be sold or used up

    int64_t UID = 0; // id of the shown record; 0 while there is none

    virtual bool isEmpty() const { return UID == 0; }
    virtual void Initialize(const Shared<BaseInformation>& record) = 0;

    void ShowSelectMarker(bool show) { ShowSelectMarker(0, show); }
    void ShowSelectMarker(int idx, bool bShow); // false hides all markers
};

} // namespace game
