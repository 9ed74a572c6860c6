#pragma once

#include <memory>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Material;
class TextureWidget;
class WorldText;
} // namespace engine

// What shows the same as something else. All fields are filled by templates.
namespace game {

// The label on its object takes over what is chosen of another one.
class Widg_Clone_Label : public Component {
public:
    Ref<Label> source;
    bool isAlwaysUpdate = false; // else each time it is shown
    bool isCloneText = true, isCloneColor = false, isCloneFont = false;
    bool isClonePosition = false, isCloneScale = false, isClonePivot = false;

    void Copy();
    void onEnabled() override { Copy(); }
    void onStarted() override;
    void onLateFrame() override;
};

// The texture widget on its object takes over another one's picture each time it is shown.
class Widg_CloneTexture : public Component {
public:
    Ref<TextureWidget> target;
    bool withMaterial = true, withShader = true, withColor = true;

    Widg_CloneTexture();
    ~Widg_CloneTexture() override;
    void onEnabled() override;

private:
    std::unique_ptr<Material> own; // with the shader alone
};

// These follow all the time: a label's text, a widget's texture, a text in the world.
class UILabelReferenced : public Component {
public:
    Ref<Label> ReferenceLabel;
    void onLateFrame() override;
};
class UITextureReferenced : public Component {
public:
    Ref<TextureWidget> ReferenceTexture;
    void onLateFrame() override;
};
class TextMeshReferenced : public Component {
public:
    Ref<WorldText> ReferenceTarget;
    void onLateFrame() override;
};

} // namespace game
