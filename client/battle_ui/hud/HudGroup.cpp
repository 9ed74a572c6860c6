// Orders for several heroes: the player draws a box around them, and then one touch or one drag is an order for all.
#include <algorithm>
#include <utility>

#include "client/battle/Units.h"
#include "client/battle_ui/hud/FigureUnder.h"
#include "client/battle_ui/hud/SharedArea.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/input/Input.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/Set.h"

namespace game {

// ---- Who belongs to the group ----

bool UIBattleHUD::IsChosen(const Object* hero) const {
    return hero && std::ranges::find(group, hero, &Ref<Object>::get) != group.end();
}

void UIBattleHUD::Choose(std::vector<Ref<Object>> heroes) {
    group = std::move(heroes);
    groupWaitsSince = groupChosenAt = realTime();
    doesTimeWait = true;
    if (Battle* battle = Battle::Current()) battle->SetDragSlomo(WaitsForOrder());
}

// Ends the slow motion in which a group of heroes waits for its order.
void UIBattleHUD::LetTimeRun() {
    doesTimeWait = false;
    if (Battle* battle = Battle::Current()) battle->SetDragSlomo(WaitsForOrder());
}

// Chooses all heroes whom the box touches, except those who are held by a step of the tutorial.
void UIBattleHUD::ChooseIn(const Rect& box) {
    const Camera* camera = Camera::main();
    std::vector<Ref<Object>> touched;
    if (camera && !Battle::ForceAutoMode())
        for (PlayerController* hero : Pointing::OwnHeroes())
            if (!hero->bTutorialControl && figureRect(*camera, *hero).meets(box)) touched.emplace_back(hero->object());
    Choose(std::move(touched));
}

// Whether the player is drawing a box around several heroes, although the drag began at a unit. In a crowd, there may
// be no free ground where a box could begin.
bool UIBattleHUD::IsDrawnRoundHeroes(const Rect& box) const {
    constexpr float share = 0.3f;
    const Rect screen{0, 0, static_cast<float>(Graphics::width()), static_cast<float>(Graphics::height())};
    const Camera* camera = Camera::main();
    int count = 0;
    bool isNew = false;
    for (PlayerController* hero : camera ? Pointing::OwnHeroes() : std::vector<PlayerController*>()) {
        const Rect body = figureRect(*camera, *hero);
        if (hero->bTutorialControl || sharedArea(body, box) <= share * sharedArea(body, screen)) continue;
        count++;
        isNew |= !IsChosen(&hero->object());
    }
    return count > 1 && isNew;
}

void UIBattleHUD::DrawBoxInstead() {
    EndPick();
    bCameraInput = isBoxDrawn = true;
    bLastCamUpdateButtonDown = false;
    firstCameraInput = pickMousePosition;
    lastCameraInput = getMousePosition();
}

std::vector<PlayerController*> UIBattleHUD::Led() const {
    std::vector<PlayerController*> heroes;
    for (auto& hero : group) heroes.push_back(unitOf(hero.get()));
    if (heroes.empty() && isAlive(pickingObject)) heroes.push_back(unitOf(pickingObject.get()));
    return heroes;
}

// Updates the group of chosen heroes. Dissolves it if the player gives no order in time, since he may have chosen it by
// accident.
void UIBattleHUD::UpdateGroup(bool isAiming) {
    constexpr double patience = 6; // real seconds
    const Battle* battle = Battle::Current();
    if (isAiming) LetTimeRun();
    if (HasGroup()) {
        const auto own = Pointing::OwnHeroes();
        std::erase_if(group, [&](auto& hero) { return std::ranges::find(own, unitOf(hero.get())) == own.end(); });
        const bool isHeld = isAiming || Input::pointerIsDown() || (battle && battle->bPause);
        if (isHeld) groupWaitsSince = realTime();
        const bool isOver = !battle || !battle->IsPlaying() || realTime() - groupWaitsSince > patience;
        if (group.empty() || isOver) EndGroup();
    }
    with(GroupTime, [&](Object& notice) {
        notice.show(HasGroup() && !isAiming && !isBoxDrawn && !bPickDragModeValue && battle && !battle->bPause);
        if (auto* bar = notice.below<ProgressBar>(Hidden::Include))
            bar->set(clamp01(1 - static_cast<float>((realTime() - groupWaitsSince) / patience)));
        if (!notice.isShown()) return;
        // The name of the boss and the text band for skills would cover this notice.
        setShown(bossArrival, false);
        if (SkillInfoPanel && SkillInfoPanel->isShown()) {
            if (IsCallingForHelp()) callsLater = caller;
            CloseSkillDesc();
        }
    });
}

void UIBattleHUD::ShowWays(const std::vector<PlayerController*>& heroes) {
    const size_t wanted = heroes.empty() ? 0 : heroes.size() - 1;
    if (wayOf.get() != TargetLine() || ways.size() != wanted) {
        for (auto& way : std::exchange(ways, {}))
            if (way) way->destroy();
        wayOf = TargetLine();
        for (size_t i = 0; wayOf && i < wanted; i++) ways.emplace_back(clone(*wayOf));
    }
    for (size_t i = 0; i < ways.size(); i++) {
        ways[i]->show();
        UpdateTargetLine(ways[i].get(), &heroes[i + 1]->object(), nullptr);
    }
}

} // namespace game
