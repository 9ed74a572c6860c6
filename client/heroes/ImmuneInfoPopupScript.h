#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class RowList;
} // namespace engine

namespace game {

// Lists what a hero or monster is immune to.
class ImmuneInfoPopupScript : public Component {
public:
    // Set by templates.
    Ref<Label> title;
    Ref<RowList> rows; // each row has an ImmuneInfoPopupSlotScript

    void Initialize(int vnum, const std::string& name);
    static bool ImmuneInfo(int vnum); // whether the hero or monster is immune to anything
    void OnClose();
};

} // namespace game
