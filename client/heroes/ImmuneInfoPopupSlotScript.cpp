#include "client/heroes/ImmuneInfoPopupSlotScript.h"

#include "client/battle/StatusKind.h"
#include "client/data/MemberText.h"
#include "engine/widgets/Set.h"

namespace game {

void ImmuneInfoPopupSlotScript::Initialize(ImmuneType type) {
    setSprite(sprite, format("Debuff_{0:D3}", GetImmuneNumber(type)));
    setText(title, memberText<"Text_Immune_">(type));
}

int ImmuneInfoPopupSlotScript::GetImmuneNumber(ImmuneType type) {
    if (type == ImmuneType::Knockback) return 31; // of blows, not of a status
    for (auto& kind : StatusKind::All())
        if (kind.immunity == type && type != ImmuneType()) return kind.icon;
    return 0;
}

REGISTER(ImmuneInfoPopupSlotScript, Component) { FIELDS(sprite, title); }

} // namespace game
