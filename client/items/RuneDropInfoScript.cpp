#include "client/items/RuneDropInfoScript.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/data/GameDataTable.h"
#include "client/data/MemberText.h"
#include "client/data/Runes.h"
#include "client/items/RuneTypeInfoSlot.h"
#include "client/records/RuneInformation.h"
#include "engine/base/Text.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

void RuneDropInfoScript::Initialize(const std::string& box) {
    auto drops = GameDataTable::Instance().GetRunePerData(toInt(box));
    setText(RuneName, localized("Text_Rune"));
    setText(RuneGradeValue, memberText<"Text_Rune_RUNEGRADE_">(drops->GetMinGrade()) + " ~ " +
                                memberText<"Text_Rune_RUNEGRADE_">(drops->GetMaxGrade()));
    setTexture(RuneIcon, LoadFaceIcons().GetIcon(drops->IsOnlySpecialRune() ? RuneInformation::SPECIAL_ICON_PATH
                                                                            : RuneInformation::TYPICAL_ICON_PATH));
    for (RUNE_TYPE type : drops->GetTypes())
        TypeGrid->addChild(RuneTypeInfoBase->object()).component<RuneTypeInfoSlot>()->Initialize(type);
    RuneTypeInfoBase->object().hide();
    TypeGrid->Reposition();
    with(TypeScrollView, [](ScrollView& view) { view.ResetPosition(); });
}

void RuneDropInfoScript::OnClose() { object().destroy(); }

REGISTER(RuneDropInfoScript, Component) {
    FIELDS(RuneGradeValue, RuneName, RuneIcon, RuneTypeInfoBase, TypeScrollView, TypeGrid);
    OPERATIONS(Initialize, OnClose);
}

} // namespace game
