#include "client/battle_ui/hud/Gestures.h"

#include "client/battle/Units.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/units/StatusRules.h"
#include "client/battle_ui/hud/FigureUnder.h"
#include "client/battle_ui/hud/LeaveSign.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/input/Input.h"
#include "engine/widgets/UIRoot.h"

namespace game {

static bool isHero(const Object* object) { return object && object->tag() == names::Player; }

void Gestures::Update() {
    if (state == State::Drag && !isAlive(hud.pickingObject)) hud.EndPick();
    if (Input::pointerWentDown()) Begin(Input::pointer());
    else if (Input::pointerIsDown()) Move();
    else if (Input::pointerWentUp()) End();
}

// ---- The finger goes down ----

// Sends the touch also to heroes below the finger who wait for a friend's help: the friend may stand in front of them.
static void touchWaiting(const Camera& camera, Vector2 finger, const PlayerController* picked) {
    for (PlayerController* hero : Pointing::OwnHeroes())
        if (hero != picked && waitsForFriend(*hero) && isOnFigure(camera, finger, *hero))
            hero->object().send("OnTouched");
}

void Gestures::Begin(Vector2 finger) {
    hud.SetPickDragMode(false);
    hud.pickMousePosition = {finger.x, finger.y, 0};
    hud.pickingObject = nullptr;
    state = State::Touch;
    hud.isBoxDrawn = isForGroup = mayBecomeBox = isFromHero = false;
    if (hud.bPressOnWidget) return hud.LetTimeRun();
    const Camera* camera = Camera::main();
    if (!camera) return;

    Object* touched = Touched(*camera, finger);
    const auto* leave = findAny<LeaveSign>();
    if (leave && UIBattleHUD::IsPartUnder(leave->Plate.get(), finger)) {
        state = State::Sign;
        if (!isHero(touched)) touched = nullptr; // the player has touched the sign, not the enemy behind it
    }
    PlayerController* hero = isHero(touched) ? unitOf(touched) : nullptr;
    mayBecomeBox = hud.DragRect && !hud.IsFreeCam() && !(hero && isOnFigure(*camera, finger, *hero));
    if (hero && hud.HasGroup() && !hud.IsChosen(touched)) hud.EndGroup();
    if (hud.HasGroup() && !hero) BeginOrder(*camera, finger, touched);
    else PickHero(*camera, finger, hero);
}

// Returns the hero whom the finger touches. If a group of heroes is chosen, returns any touched unit instead, as the
// target of the group. Null: the finger is on the ground.
Object* Gestures::Touched(const Camera& camera, Vector2 finger) const {
    if (hud.HasGroup()) return pointing.TargetUnder(camera, finger).object;
    PlayerController* hero = IsBoxTaught() ? nullptr : pointing.HeroUnder(camera, finger);
    return hero ? &hero->object() : nullptr;
}

// Picks the touched hero, so that a drag will move him. `hero` is null if the finger is on the ground.
void Gestures::PickHero(const Camera& camera, Vector2 finger, PlayerController* hero) {
    isFromHero = IsBoxTaught() && figureUnder(camera, finger, Pointing::OwnHeroes());
    if (hero) hud.pickingObject = hero->object();
    if (hero && !isTouchEarly(*hero)) hero->object().send("OnTouched");
    touchWaiting(camera, finger, hero);
    // Highlights the hero before the finger moves, while the player can still choose another one.
    if (hero) hud.BringOut(hero->object());
}

// Called when the player touches a target for the chosen group: the enemy `foe`, or the ground if `foe` is null.
void Gestures::BeginOrder(const Camera& camera, Vector2 finger, Object* foe) {
    isForGroup = true;
    if (foe) {
        hud.pickingObject = strikersOf(hud.Led()).front()->object();
        Drag();
        hud.ShowDrag({foe, {}});
    } else if (const PlayerController* beside = figureUnder(camera, finger, hud.Led())) {
        // A drag that begins at a chosen hero gives an order to the whole group.
        hud.pickingObject = beside->object();
    }
}

// ---- The finger moves ----

float Gestures::DragBegins() const {
    constexpr float usual = 10; // pixels
    const bool isTouchMeant = hud.HasGroup() || state == State::Sign;
    return isTouchMeant ? boxBegins * UIRoot::pixelsFor(hud.object()) : usual;
}

void Gestures::Move() {
    const Vector2 from = hud.pickMousePosition.xy(), finger = Input::pointer();
    const bool isDragged = distance(finger, from) > DragBegins();
    if (isDragged && state == State::Sign) state = State::Touch;
    if (isDragged && state == State::Touch && isAlive(hud.pickingObject)) {
        isForGroup = false;
        Drag();
    }
    if (state != State::Drag) return;
    const Rect box = Rect{from.x, from.y}.around({finger.x, finger.y});
    if (mayBecomeBox && hud.IsDrawnRoundHeroes(box)) hud.DrawBoxInstead();
    else hud.ShowDrag(Goal());
}

void Gestures::Drag() {
    state = State::Drag;
    hud.SetPickDragMode(true);
}

// Returns the unit or the place to which the player drags a hero or the group.
Pick Gestures::Goal() const {
    const Camera* camera = Camera::main();
    if (!camera) return {};
    // A finger hides what is below it, so a drag aims at a point a little above the finger. A mouse, or a touch that
    // sends the group to an enemy, aims at the pointer itself.
    const Vector2 finger = Input::pointer();
    const Vector3 above = hud.FingerAdjustValue * UIRoot::pixelsFor(hud.object());
    const bool isMouse = Input::touches().empty() || Input::touches().front().finger == Touch::Mouse;
    const Vector2 aim = isForGroup || isMouse ? finger : finger + above.xy();
    return pointing.GoalUnder(*camera, finger, aim, *unitOf(hud.pickingObject.get()), hud.Led());
}

// ---- The finger is lifted ----

void Gestures::End() {
    const bool isDragged = state == State::Drag || hud.isBoxDrawn;
    const Ref<Object> touched = isDragged ? nullptr : hud.pickingObject;
    switch (state) {
        case State::Touch: hud.isBoxDrawn ? EndBox() : EndTouch(); break;
        case State::Sign: hud.SendOutOfCircles(); break;
        case State::Drag: hud.GiveOrder(Goal()); break;
    }
    if (isAlive(touched) && isTouchEarly(*unitOf(touched.get()))) touched->send("OnTouched");
    hud.EndPick();
}

// If the player has drawn the box from a hero to the enemy whom the tutorial marks, the drag is an order to attack.
void Gestures::EndBox() {
    if (isFromHero && hud.HasGroup() && IsOnSoughtFoe()) hud.GiveOrder({pointing.soughtFoe.get(), {}});
}

// Called when the finger is lifted after a touch without a drag. For a chosen group, such a touch is an order.
void Gestures::EndTouch() {
    const Camera* camera = Camera::main();
    if (!camera) return;
    if (isForGroup && hud.HasGroup()) {
        const Pick target = pointing.TargetUnder(*camera, Input::pointer());
        if (!isHero(target.object)) hud.GiveOrder(target);
    } else if (hud.IsChosen(hud.pickingObject.get())) {
        // A touch on a hero of the group sends the group to the ground at this point.
        hud.GiveOrder({nullptr, placeUnder(*camera, Input::pointer())});
    } else if (!hud.HasGroup() && !hud.bPressOnWidget && IsBoxTaught() && IsOnSoughtFoe()) {
        // The tutorial asks for a box, but the player has touched the marked enemy at once. Now all heroes are chosen
        // for him, as a box would do, and the next touch is the order.
        hud.ChooseIn({0, 0, static_cast<float>(Graphics::width()), static_cast<float>(Graphics::height())});
    }
}

bool Gestures::IsOnSoughtFoe() const {
    const Camera* camera = Camera::main();
    const Ref<Object>& foe = pointing.soughtFoe;
    return camera && isAlive(foe) && pointing.TargetUnder(*camera, Input::pointer()).object == foe.get();
}

} // namespace game
