#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

// What puts things in their place once, when it starts. All fields are filled by templates.
namespace game {

// ---- By the shape of the screen ----

class BaseAutoPosition : public Component {
public:
    Vector2 baseAspect{1280, 720}; // the screen that the place was made for
    float oriPosX = 0, oriPosY = 0;
    bool bResize = true; // further out on narrower screens; else by the screen's pixels

    void onStarted() override;
};

// Makes things smaller on screens that are narrower than the narrowest that they were made for.
class UIAutoResizer : public Component {
public:
    std::vector<Ref<Object>> resizeAnchor; // hear "OnSizeChange", with all below them
    Vector2 minimumAspect{800, 480};

    void onStarted() override;
};

class TextureAutoResizer : public Component {
public:
    Vector2 basePos; // on a square screen

    void onStarted() override;
};

// ---- By each other ----

// A frame of nine pictures that grows to the right and down.
class UIScalePanel : public Component {
public:
    Ref<Object> Sprite_TopLeft, Sprite_TopCenter, Sprite_TopRight, Sprite_MiddleLeft, Sprite_MiddleRight,
        Sprite_BottomLeft, Sprite_BottomCenter, Sprite_BottomRight, Sprite_Background;
    float Width = 100, Height = 100; // by so much

    void UpdateSize();
    void onStarted() override;

private:
    struct Part;
    static const Part parts[];
    std::vector<Vector3> initial; // of the parts
};

// Labels in a row, each behind the one before.
class CSUI_RepositionLabels : public Component {
public:
    MEMBER_ENUM(Direction, Direction_Hor, Direction_Ver)

    std::vector<Ref<Label>> labels;
    float padding = 10;
    Direction dir = Direction::Direction_Hor; // to the right, or up by their widths

    void RepositionNow();
    void onStarted() override { RepositionNow(); }
};

// The widgets below its own get depths in the order of the tree.
class CSUI_ResortDepth : public Component {
public:
    bool StartResort = false; // by itself

    void ResetDepth();
    void onStarted() override;
};

// Its object and the children go to the layer of previews, or to the one of unknown things.
class UILayerSetting : public Component {
public:
    bool bPreviewUI = false;

    void onStarted() override;
};

// Moves an item slot aside for longer texts.
class SlotTextRepositionScript : public Component {
public:
    std::vector<Ref<Object>> TextObjects;
    Ref<Object> MainStatObject, SlotObject;
    bool IsObjectsReposition = false; // aside, or back
    float OrigrinPosX = 0, RepositionPosX = 0;
    float OrigrinSlotPosX = 0, RepositionSlotPosX = 0;

    void Repostion();
};

} // namespace game
