#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace engine {
class Area;
class Label;
class PriceButton;
class TextureWidget;
} // namespace engine

namespace game {

class GemRefinerySlot;

// A page of the workshop: refines gems into better ones, splits them again, and makes rainbow gems of the best.
//
// Grades count from 0 here: grade 2 is the best.
class GemRefineryScript : public Component {
public:
    struct MaterialGemClass { // a colour that a rainbow gem needs
        GEM_TYPE GemType{};
        Ref<TextureWidget> GemIcon;
        Ref<Label> NeedAmount, CurAmount;
    };

    // Set by the template.
    std::vector<Ref<GemRefinerySlot>> slots; // one for each colour
    Ref<Object> ContainerForOthers, ContainerForRainbowGem; // what can be done with the chosen gem; one is shown
    Ref<Object> Hint;                             // until a gem is chosen
    Ref<Area> PrevGemContainer, NextGemContainer; // faint if there is no such grade
    Ref<Label> GemName;
    Ref<TextureWidget> PrevGem, SrcGem, NextGem;
    Ref<Label> PrevAmount, SrcAmount, NextAmount;
    Ref<Label> needDecompositionGemAmount, needRefineGemAmount;
    Ref<PriceButton> refineCost, decompositionCost, refineCostForRainbowGem;
    std::vector<MaterialGemClass> GemAsMaterials;
    Ref<TextureWidget> RainbowGem;
    Ref<Label> RainbowGemAmount;
    // Shown after a success: two for each colour, one for the rainbow gem. An entry may be missing.
    std::vector<Ref<Object>> refineScenes, decompositionScenes;

    void Initialize();
    void SelectGem(GEM_TYPE gemType, int Grade);
    void OnRefineGem();
    void OnDecompositionGem();
    void Close();
    void OnTopAgain();

private:
    void InitRefineGemSlot(GEM_TYPE gemType, int Grade);
    void ShowGrades();
    void ShowRainbow();
    Task<> RefineGemProcess(bool bDecomposition);
    Task<> RefineRainbowGemProcess();
    void ShowSuccess(const std::vector<Ref<Object>>& scenes, int index);

    GEM_TYPE refineSelectGem{};
    int refineSelectGrade = -1; // -1: none
    Ref<Object> craftScene;     // shown last
    bool isRefining = false;
};

} // namespace game
