#include "client/items/GemRefinerySlot.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/assets/UtilAssets.h"
#include "client/model/UserDataManager.h"
#include "client/records/GemInformation.h"
#include "engine/widgets/Set.h"

namespace game {

void GemRefinerySlot::InitTexturesAndAmounts() {
    const auto& gems = UserDataManager::Instance->userGemInfo;
    const auto* icons = UtilFunctions::GetTextureLoader();
    for (size_t i = 0; i < grade.size(); i++) {
        if (icons) setTexture(grade[i], icons->GetIcon(UserGemInformation::GetIconPath(gemType, static_cast<int>(i))));
        if (gems && i < amounts.size())
            setText(amounts[i], std::to_string(gems->GetAmount(gemType, static_cast<int>(i) + 1)));
    }
}

REGISTER(GemRefinerySlot, Component) { FIELDS(gemType, grade, amounts); }

} // namespace game
