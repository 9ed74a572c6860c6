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

// Tells which grades and types of runes a rune box can give.
class RuneDropInfoScript : public Component {
public:
    Ref<Label> RuneGradeValue, RuneName;
    Ref<TextureWidget> RuneIcon;
    Ref<RuneTypeInfoSlot> RuneTypeInfoBase; // the source of all lines
    Ref<ScrollView> TypeScrollView;
    Ref<Grid> TypeGrid;

    void Initialize(const std::string& box); // its id; throws if there is no such box
    void OnClose();
};

} // namespace game
