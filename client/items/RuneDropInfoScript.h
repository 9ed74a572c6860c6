#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class TextureWidget;
} // namespace engine

namespace game {

class RuneTypeInfoSlot;

// The pop-up that shows which grades and types of runes a rune box can contain.
class RuneDropInfoScript : public Component {
public:
    Ref<Label> RuneGradeValue, RuneName;
    Ref<TextureWidget> RuneIcon;
    Ref<RuneTypeInfoSlot> RuneTypeInfoBase; // hidden; copied for each type
    Ref<ScrollView> TypeScrollView;
    Ref<Grid> TypeGrid;

    void Initialize(const std::string& box); // box: id of the rune box; throws if there is no such box
    void OnClose();
};

} // namespace game
