#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Task.h"

namespace engine {
class Widget;
}

namespace game {

class CharacterSlot;

// Shows the model of a hero in a part of the screen. A button leads to the catalogue of all heroes.
class HeroPreviewScript : public Component {
public:
    // Set by the template.
    Ref<Object> PreviewModelObject; // the parent of the model
    Ref<Object> PreviewCamera;
    Ref<Widget> PreviewTopLeft, PreviewBottomRight; // corners of the area on the screen that shows the model
    Ref<CharacterSlot> HeroInfo;

    void Open(CharacterSlot& slot, const Ref<Object>& returnPanel);
    void ShowModel(int vnum); // 0: no model
    void OnDrag(Vector2 delta);
    void OnClose();
    void OnPreview();

private:
    Task<> ShowModelProcess(int vnum);
    void FitPicture() const;

    Ref<Object> ReturnPanel; // shown again by OnClose
    int previewVnum = 0, wantedVnum = 0;
    bool bEnteringPreview = false;
};

} // namespace game
