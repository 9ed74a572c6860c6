#include "client/heroes/ImmuneInfoPopupSlotScript.h"

#include "client/battle/statuses/StatusKind.h"
#include "client/data/MemberText.h"
#include "engine/widgets/Set.h"

namespace game {

void ImmuneInfoPopupSlotScript::Initialize(ImmuneType type) {
    setSprite(sprite, format("Debuff_{0:D3}", GetImmuneNumber(type)));
    setText(title, memberText<"Text_Immune_">(type));
}

int ImmuneInfoPopupSlotScript::GetImmuneNumber(ImmuneType type) {
    if (type == ImmuneType::Knockback) return 31; // a knockback is no status, so StatusKind has no icon for it
    for (auto& kind : StatusKind::All())
        if (kind.immunity == type && type != ImmuneType()) return kind.icon;
    return 0;
}

std::vector<ImmuneType> ImmuneInfoPopupSlotScript::Told(int flags) {
    std::vector<ImmuneType> kinds;
    for (ImmuneType type : enumValues<ImmuneType>())
        if ((static_cast<uint32_t>(flags) & static_cast<uint32_t>(type)) && GetImmuneNumber(type) != 0)
            kinds.push_back(type);
    return kinds;
}

REGISTER(ImmuneInfoPopupSlotScript, Component) { FIELDS(sprite, title); }

} // namespace game
