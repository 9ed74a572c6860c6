#include "client/battle_ui/statistics/UIWorldBossImmuneInfo.h"

#include "client/heroes/ImmuneInfoPopupSlotScript.h"
#include "engine/base/Format.h"
#include "engine/core/World.h"
#include "engine/widgets/Set.h"

namespace game {

void UIWorldBossImmuneInfo::Init() { immuneList.clear(); }

void UIWorldBossImmuneInfo::SetImmune(int flags) {
    if (!baseSpr) return;
    size_t count = 0;
    for (ImmuneType type : ImmuneInfoPopupSlotScript::Told(flags)) {
        if (count == immuneList.size()) {
            Object& icon = cloneBeside(baseSpr->object());
            icon.transform().setLocalPosition(
                {22.0f - 39 * static_cast<float>(count / 10), 148.0f - 37 * static_cast<float>(count % 10), 0});
            immuneList.push_back(icon.component<Sprite>());
        }
        setSprite(immuneList[count], format("Debuff_{0:D3}", ImmuneInfoPopupSlotScript::GetImmuneNumber(type)));
        setShown(immuneList[count], true);
        count++;
    }
    // Hides the icons that are left from an earlier call with more immunities.
    for (size_t i = count; i < immuneList.size(); i++) setShown(immuneList[i], false);
    baseSpr->object().hide();
}

REGISTER(UIWorldBossImmuneInfo, Component) { FIELDS(baseSpr); }

} // namespace game
