#include "client/items/crafting/GemRefineryScript.h"

#include <algorithm>

#include "client/assets/LoadFaceIcons.h"
#include "client/data/Constants.h"
#include "client/items/GemRefinerySlot.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ItemRequests.h"
#include "client/records/GemInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/ShowPrice.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/core/Template.h"
#include "engine/core/Time.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

using namespace Constants;
using enum UISoundManager::UISOUNDKEY;

static constexpr int bestGrade = MATERIAL_GEM_GRADE_FOR_RAINBOWGEM - 1;
// Seconds after a click during which another click is ignored, so that nobody pays twice.
static constexpr double doubleClick = 0.5;

static int amountOf(GEM_TYPE type, int grade) {
    const auto& gems = user().userGemInfo;
    return gems ? gems->GetAmount(type, grade + 1) : 0;
}
static void showIcon(const Ref<TextureWidget>& picture, GEM_TYPE type, int grade) {
    setTexture(picture, LoadFaceIcons().GetIcon(UserGemInformation::GetIconPath(type, grade)));
}
static void showNeed(const Ref<Label>& label, int need, bool isThere) {
    setText(label, format("(-{0})", need));
    setColor(label, isThere ? Color{} : themeColor("loss"));
}
static void showGold(const Ref<PriceButton>& button, int gold) { showPrice(button, {{REWARD_TYPE::GOLD, gold}}); }

static bool hasGems() {
    for (int type = 0; type <= static_cast<int>(GEM_TYPE::RAINBOW_GEM); type++)
        for (int grade = 0; grade <= bestGrade; grade++)
            if (amountOf(static_cast<GEM_TYPE>(type), grade) > 0) return true;
    return false;
}

// ---- What is shown ----

void GemRefineryScript::Initialize() {
    refineSelectGem = {};
    refineSelectGrade = -1;
    setShown(Hint, true);
    if (Localized* text = Hint ? Hint->below<Localized>() : nullptr) {
        text->key = hasGems() ? "Text_RefineSelectGemPlease" : "Text_Refine_NoGems";
        text->OnLocalize();
    }
    setShown(ContainerForOthers, true);
    setShown(ContainerForRainbowGem, false);
    for (auto& picture : {PrevGem, SrcGem, NextGem}) setTexture(picture, nullptr);
    for (auto& label : {GemName, PrevAmount, SrcAmount, NextAmount, needRefineGemAmount, needDecompositionGemAmount})
        setText(label, "");
    for (auto& button : {refineCost, decompositionCost}) showNoPrice(button);
    for (auto& slot : slots)
        with(slot, [](GemRefinerySlot& colour) {
            colour.InitTexturesAndAmounts();
            colour.ShowChosen(-1);
        });
}

void GemRefineryScript::SelectGem(GEM_TYPE gemType, int Grade) {
    UISoundManager::PlaySound(UI_SlotOn);
    InitRefineGemSlot(gemType, Grade);
}

void GemRefineryScript::InitRefineGemSlot(GEM_TYPE gemType, int Grade) {
    refineSelectGem = gemType;
    refineSelectGrade = Grade;
    const bool isRainbow = gemType == GEM_TYPE::RAINBOW_GEM;
    setShown(Hint, false);
    const auto reward = static_cast<REWARD_TYPE>(static_cast<int>(REWARD_TYPE::GEM_RED) + static_cast<int>(gemType));
    setText(GemName, localized(format("TextCommonEtc_{0}_{1}", enumText(reward), isRainbow ? 0 : Grade + 1)));
    setShown(ContainerForRainbowGem, isRainbow);
    setShown(ContainerForOthers, !isRainbow);
    if (isRainbow) ShowRainbow();
    else ShowGrades();
    for (auto& slot : slots)
        if (slot) slot->ShowChosen(slot->gemType == gemType ? Grade : -1);
}

void GemRefineryScript::OnTopAgain() {
    if (refineSelectGrade >= 0) InitRefineGemSlot(refineSelectGem, refineSelectGrade);
}

void GemRefineryScript::ShowGrades() {
    const int grade = refineSelectGrade;
    const bool hasNext = grade < bestGrade, hasPrev = grade > 0;
    const int have = amountOf(refineSelectGem, grade);
    const auto show = [&](const Ref<Area>& part, const Ref<TextureWidget>& picture, const Ref<Label>& label,
                          bool exists, int shown, int gained) {
        setAlpha(part, exists ? 1 : 0.3f);
        setTexture(picture, nullptr);
        if (exists) showIcon(picture, refineSelectGem, shown);
        setText(label, exists ? format("{0}(+{1})", amountOf(refineSelectGem, shown), gained) : "");
    };
    showIcon(SrcGem, refineSelectGem, grade);
    setText(SrcAmount, std::to_string(have));
    show(NextGemContainer, NextGem, NextAmount, hasNext, grade + 1, DECOMPOSITION_GEM_AMOUNT);
    show(PrevGemContainer, PrevGem, PrevAmount, hasPrev, grade - 1, REFINE_GEM_AMOUNT);
    showNeed(needRefineGemAmount, REFINE_GEM_AMOUNT, have >= REFINE_GEM_AMOUNT);
    showNeed(needDecompositionGemAmount, DECOMPOSITION_GEM_AMOUNT, have >= DECOMPOSITION_GEM_AMOUNT);
    if (!hasNext) setText(needRefineGemAmount, "");
    if (!hasPrev) setText(needDecompositionGemAmount, "");
    if (hasNext) showGold(refineCost, REFINE_GRADE_COSTS.at(static_cast<size_t>(grade)));
    else showNoPrice(refineCost);
    if (hasPrev) showGold(decompositionCost, DECOMPOSITION_GRADE_COSTS.at(static_cast<size_t>(grade)));
    else showNoPrice(decompositionCost);
}

void GemRefineryScript::ShowRainbow() {
    for (auto& material : GemAsMaterials) {
        const int have = amountOf(material.GemType, bestGrade);
        showIcon(material.GemIcon, material.GemType, bestGrade);
        setText(material.CurAmount, std::to_string(have));
        showNeed(material.NeedAmount, EACH_GEM_MATERIAL_COUNT_FOR_RAINBOWGEM,
                 have >= EACH_GEM_MATERIAL_COUNT_FOR_RAINBOWGEM);
    }
    showIcon(RainbowGem, GEM_TYPE::RAINBOW_GEM, refineSelectGrade);
    setText(RainbowGemAmount, format("{0}(+1)", amountOf(GEM_TYPE::RAINBOW_GEM, refineSelectGrade)));
    showGold(refineCostForRainbowGem, REFINE_COST_FOR_RAINBOWGEM);
}

// ---- Refining and splitting ----

void GemRefineryScript::OnRefineGem() {
    if (isRefining) return;
    if (refineSelectGem == GEM_TYPE::RAINBOW_GEM) start(RefineRainbowGemProcess());
    else if (refineSelectGrade == bestGrade) MessageBox::Tell("Text_RefineLastGrade");
    else start(RefineGemProcess(false));
}
void GemRefineryScript::OnDecompositionGem() {
    if (isRefining) return;
    if (refineSelectGrade == 0) MessageBox::Tell("Text_RefineDecompositionMinGrade");
    else start(RefineGemProcess(true));
}

Task<> GemRefineryScript::RefineGemProcess(bool bDecomposition) {
    const During refining(isRefining);
    const double end = realTime() + doubleClick;
    auto& player = user();
    const GEM_TYPE type = refineSelectGem;
    const int grade = refineSelectGrade;
    if (grade < 0) {
        co_await MessageBox::Tell(bDecomposition ? "Text_RefineCompositionSelectGemPlease"
                                                 : "Text_RefineSelectGemPlease");
        co_return;
    }
    const auto place = static_cast<size_t>(grade);
    const int have = amountOf(type, grade);
    const int cost = bDecomposition ? DECOMPOSITION_GRADE_COSTS.at(place) : REFINE_GRADE_COSTS.at(place);
    std::string why;
    if (bDecomposition && have < DECOMPOSITION_GEM_AMOUNT) why = "Text_RefineDecompositionNotEnoughGem";
    else if (!bDecomposition && have < REFINE_GEM_AMOUNT) why = "Text_RefineNotEnoughGem";
    else if (player.userinfo->gold < cost) why = "Text_RefineNotEnoughGold";
    if (!why.empty()) {
        co_await MessageBox::Tell(why);
        co_return;
    }
    bool accepted = false;
    {
        BusySign busy;
        co_await player.items().RefineGem(type, grade, bDecomposition,
                                          tiedToTask([&](bool answer) { accepted = answer; }));
    }
    if (!accepted) co_return;
    ShowSuccess(bDecomposition ? decompositionScenes : refineScenes,
                static_cast<int>(type) * 2 + grade - (bDecomposition ? 1 : 0));
    co_await until([end] { return realTime() >= end; });
}

Task<> GemRefineryScript::RefineRainbowGemProcess() {
    const During refining(isRefining);
    const double end = realTime() + doubleClick;
    auto& player = user();
    const bool hasGems = std::ranges::all_of(GemAsMaterials, [](auto& material) {
        return amountOf(material.GemType, bestGrade) >= EACH_GEM_MATERIAL_COUNT_FOR_RAINBOWGEM;
    });
    const bool hasGold = player.userinfo->gold >= REFINE_COST_FOR_RAINBOWGEM;
    if (!hasGold || !hasGems) {
        co_await MessageBox::Tell(hasGold ? "Text_RefineNotEnoughGem" : "Text_RefineNotEnoughGold");
        co_return;
    }
    bool accepted = false;
    {
        BusySign busy;
        co_await player.items().RefineRainbowGem(tiedToTask([&](bool answer) { accepted = answer; }));
    }
    if (!accepted) co_return;
    ShowSuccess(refineScenes, static_cast<int>(GEM_TYPE::RAINBOW_GEM) * 2);
    co_await until([end] { return realTime() >= end; });
}

// Plays the effect of a success. Hides the previous effect first, so that an effect can also play twice in a row.
void GemRefineryScript::ShowSuccess(const std::vector<Ref<Object>>& scenes, int index) {
    UISoundManager::PlaySound(UI_Craftsmanship);
    Close();
    craftScene = static_cast<size_t>(index) < scenes.size() ? scenes[static_cast<size_t>(index)] : nullptr;
    with(craftScene, [](Object& scene) {
        scene.show();
        restartTweens(scene);
    });
    for (auto& slot : slots)
        if (slot) slot->InitTexturesAndAmounts();
    if (refineSelectGrade >= 0) SelectGem(refineSelectGem, refineSelectGrade);
}

void GemRefineryScript::Close() { setShown(craftScene, false); }

RECORD(GemRefineryScript::MaterialGemClass) { FIELDS(GemType, GemIcon, NeedAmount, CurAmount); }
REGISTER(GemRefineryScript, Component) {
    FIELDS(slots, ContainerForOthers, ContainerForRainbowGem, Hint, GemName, PrevGemContainer, NextGemContainer,
           PrevGem, SrcGem, NextGem, PrevAmount, SrcAmount, NextAmount, needDecompositionGemAmount, needRefineGemAmount,
           refineCost, decompositionCost, refineCostForRainbowGem, GemAsMaterials, RainbowGem, RainbowGemAmount,
           refineScenes, decompositionScenes);
    OPERATIONS(Initialize, OnRefineGem, OnDecompositionGem, Close, OnTopAgain);
}

} // namespace game
