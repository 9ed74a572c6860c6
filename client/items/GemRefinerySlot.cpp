#include "client/items/GemRefinerySlot.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/assets/UtilAssets.h"
#include "client/items/crafting/GemRefineryScript.h"
#include "client/model/UserDataManager.h"
#include "client/records/GemInformation.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"

namespace game {

void GemRefinerySlot::InitTexturesAndAmounts() {
    const auto& gems = user().userGemInfo;
    const auto* icons = UtilFunctions::GetTextureLoader();
    for (size_t i = 0; i < grade.size(); i++) {
        if (icons) setTexture(grade[i], icons->GetIcon(UserGemInformation::GetIconPath(gemType, static_cast<int>(i))));
        if (gems && i < amounts.size())
            setText(amounts[i], std::to_string(gems->GetAmount(gemType, static_cast<int>(i) + 1)));
    }
}

void GemRefinerySlot::ShowChosen(int index) {
    for (int i = 0; auto& mark : chosen) setShown(mark, i++ == index);
}

void GemRefinerySlot::OnGrade(Object* gradeButton) {
    const std::string& name = gradeButton->name();
    const size_t word = name.rfind("Grade");
    const int number = word == std::string::npos ? 0 : toIntOr(name.substr(word + 5), 0);
    if (gemRefineScript && number > 0) gemRefineScript->SelectGem(gemType, number - 1);
}

REGISTER(GemRefinerySlot, Component) {
    FIELDS(gemType, grade, amounts, chosen, gemRefineScript);
    OPERATIONS(OnGrade, OnTopAgain);
}

} // namespace game
