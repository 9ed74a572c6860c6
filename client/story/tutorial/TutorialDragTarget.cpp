#include "client/story/tutorial/TutorialDragTarget.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <vector>

#include "client/battle/Units.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle_ui/hud/FigureUnder.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/presentation/UtilScene.h"
#include "client/story/tutorial/TutorialScript.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/UIRoot.h"
#include "engine/widgets/Widget.h"

namespace game {

void TutorialDragTarget::Initialize(Object& source, Object& target) {
    const Vector3 from = source.transform().position();
    const bool isSame = &source == &target;
    Initialize(source, isSame ? from + Vector3{0.5f, 0, -0.5f}.normalized() * 3 : target.transform().position());
    if (!isSame) dragSource = source, dragTarget = target;
}
void TutorialDragTarget::Initialize(Object& source, Vector3 target) {
    sourcePos = source.transform().position();
    targetPos = target;
    bInitialize = true;
}

void TutorialDragTarget::InitializeBox(Object* target) {
    hasBox = true;
    boxTarget = target;
    shownAt = battleTime();
    if (UIBattleHUD* hud = UIBattleHUD::Current()) hud->EndFreeCamera(); // with a free camera, drags turn the view
    for (Object& arrow : object().children())
        if (arrow.name() == "Arrow") arrow.hide(); // this arrow is only for the drag of a single hero
}

void TutorialDragTarget::SetDestroy() {
    for (auto& panel : {dragHandPanel, boxPanel})
        if (panel) panel->object().setParent(object());
    object().hide();
    object().destroy();
}

static void moveTo(Object& root, Object& panel) {
    if (panel.parent() == &root) return;
    panel.show();
    panel.setParent(root, Place::Local);
    panel.setLayerBelow(root.layer());
    panel.transform().setLocalScale({1, 1, 1});
    panel.transform().setLocalRotation({});
    panel.transform().setLocalPosition({1, 1, 1});
}

void TutorialDragTarget::onFrame() {
    if (!bInitialize) return;
    if (dragSource && dragTarget) // the units may still be walking
        sourcePos = dragSource->transform().position(), targetPos = dragTarget->transform().position();
    Transform& arrow = transform();
    arrow.setPosition(sourcePos);
    arrow.setRotation(Quaternion::looking(targetPos - sourcePos));
    arrow.setLocalScale({1, 1, distance(sourcePos, targetPos)});
    for (Object& way : object().children())
        if (auto* arrows = way.component<MeshRenderer>())
            if (Material* look = arrows->ownMaterial()) // the longer the arrow, the more tips it has
                look->setTextureScale("_MainTex", {1, distance(sourcePos, targetPos) / way.transform().localScale().x});

    Object* root = UtilFunctions::GetUIRoot();
    if (!dragHandPanel || !root) return;
    moveTo(*root, dragHandPanel->object());
    const Camera* world = UtilFunctions::GetMainCamera();
    const Camera* screen = root->below<Camera>();
    const bool isShown = world && screen && !TutorialScript::HasToWait();
    dragHandPanel->object().show(isShown);
    if (hasBox) setShown(boxPanel, isShown);
    if (!isShown) return;
    if (hasBox && boxPanel && box) {
        moveTo(*root, boxPanel->object());
        DrawBox(*world, *screen);
    } else MoveHand(*world, *screen);
}

static constexpr float pressed = 0.82f; // scale of the hand while it presses

// Converts a point of the screen, in pixels, to a position in the scene of the UI.
static Vector3 onPlane(const Camera& screen, Vector2 point) {
    Vector3 place = screen.screenToWorld({point.x, point.y, 0});
    if (const Object* root = UtilFunctions::GetUIRoot()) place.z = root->transform().position().z;
    return place;
}

// Moves the hand: it presses on the hero, goes to the goal and lets go. So the player sees that he has to drag the
// hero: a touch on the goal alone sends nobody.
void TutorialDragTarget::MoveHand(const Camera& world, const Camera& screen) {
    constexpr float fade = 0.15f, grip = 0.4f, rest = 0.4f; // seconds
    const float moved = grip + DragHandSpeed, end = moved + rest;
    const auto onScreen = [&](const Ref<Object>& unit, Vector3 place) {
        const Vector3 point = world.worldToScreen(unit ? centreOf(*unit) : place);
        return onPlane(screen, {point.x, point.y});
    };
    const float t = DragHandSpeed > 0 ? clamp01((DragHandT - grip) / DragHandSpeed) : 1;
    dragHandPanel->transform().setPosition(mix(onScreen(dragSource, sourcePos), onScreen(dragTarget, targetPos), t));
    dragHandPanel->transform().setLocalScale(Vector3::one() *
                                             (DragHandT > grip / 2 && DragHandT < moved ? pressed : 1));
    dragHandPanel->setAlpha(std::min(clamp01(DragHandT / fade), clamp01((end - DragHandT) / fade)));
    DragHandT += realFrameTime();
    if (DragHandT > end) DragHandT = 0;
}

static std::vector<Rect> heroesOn(const Camera& world) {
    std::vector<Rect> figures;
    eachUnit(names::Player, [&](const PlayerController& hero) {
        if (!hero.IsDead() && !hero.IsInvisible()) figures.push_back(figureRect(world, hero));
    });
    return figures;
}

// Returns a box around all heroes. Its corners are far enough from the heroes for a finger to touch free ground. The
// box leaves out the edges of the screen with their buttons.
std::optional<Rect> TutorialDragTarget::ShownBox() const {
    constexpr float room = 56, edge = 16, below = 150, above = 110; // UI units
    const Camera* world = UtilFunctions::GetMainCamera();
    const Object* root = UtilFunctions::GetUIRoot();
    const auto heroes = world ? heroesOn(*world) : std::vector<Rect>();
    const float pixels = root ? UIRoot::pixelsFor(*root) : 0;
    if (heroes.empty() || pixels <= 0) return {};
    Rect all = heroes.front();
    for (const Rect& figure : heroes) all = all.around(figure);
    const auto width = static_cast<float>(Graphics::width()), height = static_cast<float>(Graphics::height());
    const Rect wanted = all.grown(room * pixels);
    const Vector2 low{std::max(wanted.x, edge * pixels), std::max(wanted.y, below * pixels)},
        high{std::min(wanted.right(), width - edge * pixels), std::min(wanted.top(), height - above * pixels)};
    return Rect{low.x, low.y, std::max(high.x - low.x, 0.0f), std::max(high.y - low.y, 0.0f)};
}

static float gapTo(const Rect& figure, Vector2 point) {
    const Vector2 nearest{std::clamp(point.x, figure.x, figure.right()), std::clamp(point.y, figure.y, figure.top())};
    return distance(nearest, point);
}

// Returns the corner where the hand begins: the upper left, unless another corner is clearly farther from all heroes.
Vector2 TutorialDragTarget::BeginOf(const Rect& box) const {
    constexpr float better = 1.3f;
    const auto heroes = heroesOn(*UtilFunctions::GetMainCamera());
    const auto room = [&](Vector2 corner) {
        float least = std::numeric_limits<float>::max();
        for (const Rect& figure : heroes) least = std::min(least, gapTo(figure, corner));
        return least;
    };
    Vector2 best{box.x, box.top()};
    for (const Vector2 corner : {Vector2{box.x, box.y}, Vector2{box.right(), box.top()}, Vector2{box.right(), box.y}})
        if (room(corner) > better * room(best)) best = corner;
    return best;
}

bool TutorialDragTarget::IsAnswered() const {
    const PlayerController* foe = unitOf((hasBox ? boxTarget : dragTarget).get());
    bool isSent = false;
    eachUnit(names::Player, [&](const PlayerController& hero) {
        isSent |= foe ? wasSentTo(hero, *foe) : wasSentSince(hero, shownAt);
    });
    return isSent;
}

Vector2 TutorialDragTarget::Goal(const Camera& world) const {
    if (const PlayerController* foe = unitOf(boxTarget.get())) return figureRect(world, *foe).centre();
    const Vector3 place = world.worldToScreen(targetPos);
    return {place.x, place.y};
}

// Moves the hand: it draws the box, and then touches the target, while the box stays visible.
void TutorialDragTarget::DrawBox(const Camera& world, const Camera& screen) {
    // Times in seconds since the hand has begun its movement.
    constexpr float drawn = 1.1f, moved = 1.7f, touched = 2, lifted = 2.3f, end = 3.2f;
    constexpr float fade = 0.2f;
    const float pixels = UIRoot::pixelsFor(box->object());
    const auto around = ShownBox();
    const UIBattleHUD* hud = UIBattleHUD::Current();
    const bool isDrawn = hud && hud->HasGroup(); // the player has drawn a box: only the touch on the target is missing
    if (isDrawn) DragHandT = std::max(DragHandT, drawn + fade);
    if (!around || pixels <= 0) return dragHandPanel->object().hide();
    if (DragHandT == 0) {
        const Vector2 first = BeginOf(*around), middle = around->centre();
        begin = {first.x > middle.x ? 1.0f : 0.0f, first.y > middle.y ? 1.0f : 0.0f};
    }
    // The corners of the box are calculated in each frame, since the camera may still be moving.
    const Vector2 from{around->x + begin.x * around->width, around->y + begin.y * around->height},
        to = around->centre() * 2 - from, corner = mix(from, to, DragHandT / drawn), goal = Goal(world);
    const Vector2 hand = mix(corner, goal, (DragHandT - drawn - fade) / (moved - drawn - fade));
    const float alpha = std::min(clamp01(DragHandT / fade), clamp01((end - DragHandT) / fade));

    boxPanel->setAlpha(isDrawn ? 0 : alpha);
    boxPanel->transform().setPosition(onPlane(screen, (from + corner) / 2));
    box->width = static_cast<int>(std::abs(corner.x - from.x) / pixels);
    box->height = static_cast<int>(std::abs(corner.y - from.y) / pixels);
    dragHandPanel->setAlpha(alpha);
    dragHandPanel->transform().setPosition(onPlane(screen, hand));
    const bool isPressed = DragHandT < drawn || (DragHandT > touched && DragHandT < lifted);
    dragHandPanel->transform().setLocalScale(Vector3::one() * (isPressed ? pressed : 1));
    DragHandT += realFrameTime();
    if (DragHandT > end) DragHandT = 0;
}

REGISTER(TutorialDragTarget, Component) {
    FIELDS(dragHandPanel, boxPanel, box, DragHandSpeed, dragSource, dragTarget);
    OPERATIONS(SetDestroy);
}

} // namespace game
