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

// How many gems of a colour the player has, by grade. In the refinery the player chooses one here.
class GemRefinerySlot : public Component {
public:
    GEM_TYPE gemType{};
    std::vector<Ref<TextureWidget>> grade; // a slot may have fewer than three grades
    std::vector<Ref<Label>> amounts;
    std::vector<Ref<Object>> chosen; // marks
    Ref<GemRefineryScript> gemRefineScript;

    void InitTexturesAndAmounts();
    void OnTopAgain() { InitTexturesAndAmounts(); }
    void ShowChosen(int index); // -1: none
    void OnGrade(Object* gradeButton); // its name ends in "Grade" and the grade, from 1
};

} // namespace game
