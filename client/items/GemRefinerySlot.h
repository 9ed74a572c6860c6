#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

class GemRefineryScript;

// Shows how many gems of a colour the player has, for each grade. In the refinery he chooses a gem here.
class GemRefinerySlot : public Component {
public:
    GEM_TYPE gemType{};
    std::vector<Ref<TextureWidget>> grade; // icons of the grades, from the lowest; rainbow gems have only one grade
    std::vector<Ref<Label>> amounts;
    std::vector<Ref<Object>> chosen; // one mark for each grade; only the mark of the chosen grade is shown
    Ref<GemRefineryScript> gemRefineScript;

    void InitTexturesAndAmounts();
    void OnTopAgain() { InitTexturesAndAmounts(); }
    void ShowChosen(int index); // index of the grade; -1: none
    void OnGrade(Object* gradeButton); // gradeButton: named like Grade1
};

} // namespace game
