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
    struct MaterialGemClass { // one of the gems that a rainbow gem is made of
        GEM_TYPE GemType{};
        Ref<TextureWidget> GemIcon;
        Ref<Label> NeedAmount, CurAmount;
    };

    // Set by the template.
    std::vector<Ref<GemRefinerySlot>> slots; // one for each colour
    // The widgets for refining the chosen gem: one container for rainbow gems, one for all others.
    Ref<Object> ContainerForOthers, ContainerForRainbowGem;
    Ref<Object> Hint;                             // shown until a gem is chosen
    Ref<Area> PrevGemContainer, NextGemContainer; // faded if there is no lower or higher grade
    Ref<Label> GemName;
    Ref<TextureWidget> PrevGem, SrcGem, NextGem;
    Ref<Label> PrevAmount, SrcAmount, NextAmount;
    Ref<Label> needDecompositionGemAmount, needRefineGemAmount;
    Ref<PriceButton> refineCost, decompositionCost, refineCostForRainbowGem;
    std::vector<MaterialGemClass> GemAsMaterials;
    Ref<TextureWidget> RainbowGem;
    Ref<Label> RainbowGemAmount;
    // For each GEM_TYPE, two effects of a success: for changes between grades 0 and 1, and between grades 1 and 2.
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
    Ref<Object> craftScene; // the effect that was shown last
    bool isRefining = false;
};

} // namespace game
