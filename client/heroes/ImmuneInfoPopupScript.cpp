#include "client/heroes/ImmuneInfoPopupScript.h"

#include <vector>

#include "client/data/GameDataTable.h"
#include "client/heroes/ImmuneInfoPopupSlotScript.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"

namespace game {

bool ImmuneInfoPopupScript::ImmuneInfo(int vnum) { return GameDataTable::Instance().GetHeroImmune(vnum) != 0; }

void ImmuneInfoPopupScript::Initialize(int vnum, const std::string& name) {
    setText(title, localized("Text_Immune_Title", name));
    const auto bits = static_cast<uint32_t>(GameDataTable::Instance().GetHeroImmune(vnum));
    std::vector<ImmuneType> kinds;
    for (uint32_t bit = 0; bit < 32; bit++) {
        const auto kind = static_cast<ImmuneType>(1u << bit);
        if ((bits >> bit & 1) && ImmuneInfoPopupSlotScript::GetImmuneNumber(kind) != 0) kinds.push_back(kind);
    }
    with(rows, [&](RowList& list) { list.show<ImmuneInfoPopupSlotScript>(kinds); });
}

void ImmuneInfoPopupScript::OnClose() { object().hide(); }

REGISTER(ImmuneInfoPopupScript, Component) {
    FIELDS(title, rows);
    OPERATIONS(OnClose);
}

} // namespace game
