#include "client/items/GemSlot.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/model/UserDataManager.h"
#include "client/records/GemInformation.h"
#include "engine/base/Format.h"
#include "engine/widgets/Set.h"

namespace game {

void GemSlot::Initialize(REWARD_TYPE material_type, int inGrade, int need_gem) {
    gem_type = material_type;
    grade = inGrade;
    const auto& gems = user().userGemInfo;
    const int have = gems ? gems->GetAmount(material_type, grade) : 0;
    const std::string text = need_gem == -1 ? std::to_string(have) : format("{0}/{1}", have, need_gem);
    const bool isMissing = have < need_gem;
    setText(AmountLabel, text);
    setText(AmountLabelNotEnough, text);
    if (AmountLabelNotEnough) setEnabled(AmountLabel, !isMissing);
    setEnabled(AmountLabelNotEnough, isMissing);
    setTexture(GemTexture, nullptr);
    onFrame();
}

// Tries again to set the icon, which may still have been loading.
void GemSlot::onFrame() {
    if (gem_type != REWARD_TYPE::NONE && GemTexture && !GemTexture->texture)
        GemTexture->texture = LoadFaceIcons().GetIcon(UserGemInformation::GetIconPath(gem_type, grade));
}

REGISTER(GemSlot, Component) { FIELDS(AmountLabel, AmountLabelNotEnough, GemTexture); }

} // namespace game
