#include "client/battle_ui/BattleStageNameScript.h"

#include <cmath>
#include <numbers>

#include "client/battle/Battle.h"
#include "client/data/GameDataTable.h"
#include "engine/base/Format.h"
#include "engine/draw/Camera.h"
#include "engine/draw/WorldText.h"
#include "engine/widgets/Localization.h"

namespace game {

void BattleStageNameScript::FindTexts() {
    if (!mainscript) mainscript = object().component<WorldText>();
    if (subscript) return;
    if (Object* sub = object().find("BattleStageName_Sub", Hidden::Skip)) subscript = sub->component<WorldText>();
}

// A screen that is narrower than 16:9 shows less at the sides. The texts keep their distance from the right edge.
void BattleStageNameScript::KeepInView() {
    const float missing = view ? 16.0f / 9 - view->aspect() : 0;
    if (missing <= 0) return;
    const Transform& eye = view->transform();
    const float depth = dot(transform().position() - eye.position(), eye.forward());
    const float halfHeight = depth * std::tan(view->fieldOfView / 2 * std::numbers::pi_v<float> / 180);
    transform().setPosition(transform().position() - eye.right() * (missing * halfHeight));
}

void BattleStageNameScript::onStarted() {
    KeepInView();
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

REGISTER(BattleStageNameScript, Component) {
    FIELDS(view);
    OPERATIONS(SetMainScript, SetSubScript);
}

} // namespace game
