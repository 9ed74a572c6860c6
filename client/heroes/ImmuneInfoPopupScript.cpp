#include "client/heroes/ImmuneInfoPopupScript.h"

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
    const auto kinds = ImmuneInfoPopupSlotScript::Told(GameDataTable::Instance().GetHeroImmune(vnum));
    with(rows, [&](RowList& list) { list.show<ImmuneInfoPopupSlotScript>(kinds); });
}

void ImmuneInfoPopupScript::OnClose() { object().hide(); }

REGISTER(ImmuneInfoPopupScript, Component) {
    FIELDS(title, rows);
    OPERATIONS(OnClose);
}

} // namespace game
