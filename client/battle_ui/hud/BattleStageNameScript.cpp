#include "client/battle_ui/hud/BattleStageNameScript.h"

#include "client/battle/Battle.h"
#include "client/data/GameDataTable.h"
#include "engine/base/Format.h"
#include "engine/draw/WorldText.h"
#include "engine/widgets/Localization.h"

namespace game {

void BattleStageNameScript::FindTexts() {
    if (!mainscript) mainscript = object().component<WorldText>();
    if (subscript) return;
    if (Object* sub = object().find("BattleStageName_Sub", Hidden::Skip)) subscript = sub->component<WorldText>();
}

void BattleStageNameScript::onStarted() {
    if (mainscript && subscript) return;
    FindTexts();
    if (!Battle::Current()) return;
    const bool isFirstZone = Battle::Zone < 2;
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    if (isFirstZone && info) {
        with(mainscript, [&](WorldText& text) {
            if (info->world == WORLD_TYPE::DUNGEON) text.text = localized(format("Text_StageName_Act_{0}", info->Act));
            else text.setEnabled(false);
        });
        with(subscript, [&](WorldText& text) {
            text.text =
                localized(GameDataTable::Instance().GetStageName(info->world, info->Act, info->Stage, info->difficult));
        });
    }
    object().show(isFirstZone);
}

void BattleStageNameScript::SetMainScript(const std::string& text) {
    FindTexts();
    with(mainscript, [&](WorldText& main) { main.text = text; });
}
void BattleStageNameScript::SetSubScript(const std::string& text) {
    FindTexts();
    with(subscript, [&](WorldText& sub) { sub.text = text; });
}

REGISTER(BattleStageNameScript, Component) { OPERATIONS(SetMainScript, SetSubScript); }

} // namespace game
