#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Task.h"

namespace engine {
class Widget;
}

namespace game {

class CharacterSlot;

// Shows the hero of a plain list entry in a part of the screen, and leads on to the book of all heroes.
class HeroPreviewScript : public Component {
public:
    // Set by the template.
    Ref<Object> PreviewModelObject; // the parent of the model
    Ref<Object> PreviewCamera;      // with the component of that name
    Ref<Widget> PreviewTopLeft, PreviewBottomRight; // the corners of its picture
    Ref<CharacterSlot> HeroInfo;

    void Open(CharacterSlot& slot, const Ref<Object>& returnPanel);
    void ShowModel(int vnum); // 0: no figure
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
