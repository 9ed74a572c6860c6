/*
 * Switches between loot and monsters with two tweens, one on this object and one on the monster
 * page. Both run forward for the monsters and in reverse for the loot.
 */
#include "client/story/StageInfoScript.h"

#include "engine/widgets/Toggle.h"
#include "engine/widgets/Tween.h"

namespace game {

static void play(Tween* tween, bool forward) {
    if (!tween) return;
    tween->setEnabled(true);
    if (forward) tween->PlayForward();
    else tween->PlayReverse();
}
// The page may still be hidden when its tween is needed, so the search includes hidden objects.
static Tween* pageTween(const Ref<Object>& page) { return page ? page->below<Tween>(Hidden::Include) : nullptr; }

void StageInfoScript::OnMonsterInfo() {
    play(object().component<Tween>(), true);
    if (MonsterInfo) MonsterInfo->show();
    play(pageTween(MonsterInfo), true);
}

void StageInfoScript::OnLootInfo() {
    play(pageTween(MonsterInfo), false);
    object().show();
    play(object().component<Tween>(), false);
}

void StageInfoScript::OnPage(Toggle* page) {
    // A toggle that is switched off also must not choose a page, or it could undo the choice of
    // the one switched on.
    if (!page->isOn()) return;
    if (page->object().name() == "Enemies") OnMonsterInfo();
    else OnLootInfo();
}

REGISTER(StageInfoScript, Component) {
    FIELDS(LootInfo, LootInfo_Gotten, LootBig, MonsterInfo);
    OPERATIONS(OnMonsterInfo, OnLootInfo, OnPage);
}

} // namespace game
