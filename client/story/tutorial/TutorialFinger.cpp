// The box around what the player shall touch, and the hand beside it.
#include <algorithm>

#include "client/battle/Battle.h"
#include "client/presentation/UtilScene.h"
#include "client/story/tutorial/ListedThing.h"
#include "client/story/tutorial/TutorialFingerContainerScript.h"
#include "client/story/tutorial/TutorialScript.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"
#include "engine/input/Input.h"
#include "engine/store/Json.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/UIRoot.h"

namespace game {

static constexpr int maxStepsBack = 3; // steps back without progress, after which the tutorial ends

RECORD(TutorialScreenInfo) {
    FIELDS(bShowRoundedBox, fingerContainerX, fingerContainerY, fingerContainerZ, fingerContainerSX, fingerContainerSY,
           fingerContainerSZ, roundBoxX, roundBoxY, roundBoxWidth, roundBoxHeight, fingerSpeechType,
           roundBoxParentPath);
}

// ---- The layout of a step ----

static TutorialScreenInfo readLayout(const TutorialData& step) {
    TutorialScreenInfo info;
    if (!step.ScreenData.empty() && !tryFromJson(replaced(step.ScreenData, "|", ","), info))
        log::error("[TutorialScript]Step {0} has no readable RoundBoxData", step.ID);
    return info;
}

std::string TutorialScript::CopyTutorialStats() const {
    const TutorialFingerContainerScript* finger = Finger();
    if (!finger || !finger->roundedBox) return {};
    const Transform& place = finger->transform();
    const Sprite& box = *finger->roundedBox;
    const Vector3 at = place.localPosition(), scale = place.localScale(), boxAt = box.transform().localPosition();
    const Object* parent = finger->object().parent();
    const ScreenCaptureInfo info = {.bShowRoundedBox = box.object().isShown(),
                                    .fingerContainerX = at.x,
                                    .fingerContainerY = at.y,
                                    .fingerContainerZ = at.z,
                                    .fingerContainerSX = scale.x,
                                    .fingerContainerSY = scale.y,
                                    .fingerContainerSZ = scale.z,
                                    .roundBoxX = boxAt.x,
                                    .roundBoxY = boxAt.y,
                                    .roundBoxWidth = box.width,
                                    .roundBoxHeight = box.height,
                                    .fingerSpeechType = std::string(finger->Shown()),
                                    .roundBoxParentPath = parent ? BuildPath(*parent) : ""};
    return replaced(toJson(info), ",", "|");
}

// ---- Paths ----

std::string TutorialScript::BuildPath(const Object& object) { return UtilFunctions::ToObjectPath(object); }

// Returns the object with this path, or null. A part like "*803500" is a row of a list: see rowWith(). `missing` gets
// the part that was not found.
static Object* objectAt(const std::string& path, std::string* missing = nullptr) {
    Object* found = nullptr;
    for (const std::string& part : split(path, '/')) {
        if (part.empty()) continue;
        Object* next = nullptr;
        if (!found) next = findObject(part);
        else if (part[0] == '*') next = rowWith(std::string_view(part).substr(1), *found);
        else
            for (Object& child : found->children())
                if (!next && child.name() == part) next = &child;
        if (!next) {
            if (missing) *missing = part;
            return nullptr;
        }
        found = next;
    }
    return found;
}

Object* TutorialScript::ParsePath(const std::string& path) {
    std::string missing;
    Object* found = objectAt(path, &missing);
    if (!missing.empty() && missingPaths.insert(path).second)
        log::warning("[TutorialScript]Not found finger widget's parents {0}", missing);
    return found;
}

// ---- The finger ----

TutorialFingerContainerScript* TutorialScript::Finger() const {
    return oldFingerContainer ? oldFingerContainer->component<TutorialFingerContainerScript>() : nullptr;
}

Object* TutorialScript::CreateFingerInst() {
    if (!FingerAllContainer) return nullptr;
    Object& finger =
        fingerDefaultParent ? clone(*FingerAllContainer, *fingerDefaultParent) : clone(*FingerAllContainer);
    finger.setName("FingerInst");
    finger.show();
    return &finger;
}

void TutorialScript::HideFinger() {
    with(oldFingerContainer, [](Object& finger) { finger.destroy(); });
    oldFingerContainer = nullptr;
    listed = nullptr;
    listedPath.clear();
    screenInfo = {};
}

static void hangUnder(Object& finger, Object& parent) {
    finger.setParent(parent, Place::Local);
    const Panel* panel = parent.above<Panel>(); // the layer of a panel counts for all widgets in it
    finger.setLayerBelow(panel ? panel->object().layer() : parent.layer());
}

void TutorialScript::RestoreTutorialStats(const TutorialData& step) {
    setShown(OnOffContainer, true);
    HideFinger();
    screenInfo = readLayout(step);
    oldFingerContainer = CreateFingerInst();
    TutorialFingerContainerScript* finger = Finger();
    if (!finger) return;
    with(finger->roundedBox, [this](Sprite& box) {
        box.object().show(screenInfo.bShowRoundedBox);
        box.width = screenInfo.roundBoxWidth;
        box.height = screenInfo.roundBoxHeight;
        if (!ShowsDanger()) return;
        if (const Object* spot = box.object().find("Spot")) // hides the dark parts, so that the fight stays visible
            for (Object& part : spot->children()) part.show(part.name() == "Hole" || part.name() == "Rim");
    });
    if (Object* hand = finger->Show(screenInfo.fingerSpeechType)) {
        const std::string words = step.HAND_TALK();
        with(Ref<Object>(hand->find("FingerSpeech")), [&](Object& bubble) {
            bubble.show(!words.empty());
            const Object* text = bubble.find("Speech");
            setText(text ? Ref<Label>(text->component<Label>()) : nullptr, words);
        });
    }
    UpdateFingerPos(screenInfo);
    PlaceFinger();
}

void TutorialScript::UpdateFingerPos(const ScreenCaptureInfo& info) {
    TutorialFingerContainerScript* finger = Finger();
    if (!finger) return;
    const auto vector = [](double x, double y, double z) {
        return Vector3{static_cast<float>(x), static_cast<float>(y), static_cast<float>(z)};
    };
    finger->transform().setLocalPosition(vector(info.fingerContainerX, info.fingerContainerY, info.fingerContainerZ));
    finger->transform().setLocalScale(vector(info.fingerContainerSX, info.fingerContainerSY, info.fingerContainerSZ));
    with(finger->roundedBox, [&](Sprite& box) {
        Transform& place = box.transform();
        place.setLocalPosition(vector(info.roundBoxX, info.roundBoxY, place.localPosition().z));
    });
}

void TutorialScript::FixFingerRoundSize(const Widget& widget) {
    const TutorialFingerContainerScript* finger = Finger();
    if (!finger || !finger->roundedBox) return;
    const Vector2 size = widget.extent();
    finger->roundedBox->width = static_cast<int>(size.x);
    finger->roundedBox->height = static_cast<int>(size.y);
}

void TutorialScript::MoveFingerRoundToObject(Object& parent) {
    if (!oldFingerContainer) return;
    hangUnder(*oldFingerContainer, parent);
    screenInfo.roundBoxParentPath = BuildPath(parent);
}

// Returns the object around which the box lies. Null while that object doesn't exist.
Object* TutorialScript::Target() const {
    if (listed) return listed.get();
    Object* parent = oldFingerContainer ? oldFingerContainer->parent() : nullptr;
    return parent == fingerDefaultParent.get() ? nullptr : parent;
}

bool TutorialScript::CanBePressed() const {
    const TutorialFingerContainerScript* finger = Finger();
    const bool isPlace = screenInfo.roundBoxParentPath.empty(); // a fixed place of the screen, no widget
    if (!finger || !finger->roundedBox || (!screenInfo.bShowRoundedBox && isPlace)) return false;
    const Object* target = Target();
    if (!target) return isPlace;
    if (!target->isActive()) return false;
    if (nextTouch && nextTouch->isActive()) return true; // the step only asks for a touch anywhere on the screen
    // The box around a row of a list can't be measured while the tutorial is hidden, so the row is measured instead.
    const Widget* row = listed ? listed->component<Widget>() : nullptr;
    const Object* touched = Touches::at(Touches::screenRect(row ? *row : *finger->roundedBox).centre());
    return !touched || touched->isBelow(*target) || target->isBelow(*touched);
}

static void keepOnScreen(Object& bubble) {
    const Widget* plate = bubble.below<Widget>();
    const float unit = UIRoot::pixelsFor(bubble);
    if (!plate || unit <= 0) return;
    const Rect seen = Touches::screenRect(*plate);
    const float beyond = std::max(seen.right() - static_cast<float>(Graphics::width()), 0.0f) + std::min(seen.x, 0.0f);
    const Vector3 place = bubble.transform().localPosition();
    if (beyond != 0) bubble.transform().setLocalPosition({place.x - beyond / unit, place.y, place.z});
}

// Called in each frame, since screens can open late and be built anew. Hand and box are hidden while the player can't
// press their target, because the box blocks touches on the rest of the screen.
void TutorialScript::PlaceFinger() {
    const std::string& path = screenInfo.roundBoxParentPath;
    if (path.empty()) return;
    if (!listedPath.empty()) {
        listed = ParsePath(listedPath); // lists use the same row object again for other entries
        // If the list no longer shows the row, hand and box are made again, and stay hidden until the row is back.
        if (!listed) return shown ? RestoreTutorialStats(*shown) : HideFinger();
        FollowListed();
    } else if (Object* parent = ParsePath(path)) {
        // The old finger was destroyed together with its screen.
        if (!oldFingerContainer) return shown ? RestoreTutorialStats(*shown) : void();
        if (oldFingerContainer->parent() != parent) {
            hangUnder(*oldFingerContainer, *parent);
            UpdateFingerPos(screenInfo);
        }
        if (parent->above<ScrollView>() && fingerDefaultParent) { // the list would cut off the box at its edge
            listed = *parent;
            listedPath = path;
            MoveFingerRoundToObject(*fingerDefaultParent);
            FollowListed();
        } else FitBox(*parent);
    }
    if (oldFingerContainer) oldFingerContainer->show(CanBePressed());
    const TutorialFingerContainerScript* finger = Finger();
    const Object* hand = finger && finger->object().isActive() ? finger->ShownHand() : nullptr;
    if (!hand) return;
    for (Object& bubble : hand->children())
        if (bubble.name() == "FingerSpeech" && bubble.isActive()) keepOnScreen(bubble);
}

void TutorialScript::FitBox(const Object& parent) {
    const Widget* widget = parent.component<Widget>();
    if (!widget || screenInfo.roundBoxWidth != 0) return;
    FixFingerRoundSize(*widget);
    const Vector2 centre = widget->rect().centre();
    with(Finger()->roundedBox, [&](Sprite& box) { box.transform().setLocalPosition({centre.x, centre.y, 0}); });
}

// Moves hand and box to their row of a list, which may still be moving. The position is converted, since another camera
// shows hand and box.
void TutorialScript::FollowListed() {
    if (!oldFingerContainer || !fingerDefaultParent) return;
    const Widget* widget = listed->component<Widget>();
    if (!widget || !listed->isActive()) return;
    const Rect seen = Touches::screenRect(*widget);
    const float unit = UIRoot::pixelsFor(*fingerDefaultParent);
    oldFingerContainer->transform().setPosition(Touches::worldPoint(seen.centre(), *fingerDefaultParent));
    if (screenInfo.roundBoxWidth != 0 || unit <= 0) return;
    with(Finger()->roundedBox, [&](Sprite& box) {
        box.width = static_cast<int>(seen.width / unit);
        box.height = static_cast<int>(seen.height / unit);
    });
}

// Called when the player has closed what the hand pointed at, for example a question. Goes back to the last step whose
// button the player can press. Ends the tutorial if the player doesn't need it any more, or after too many steps back.
void TutorialScript::StepBack() {
    if (!IsSkillCancelled() && (IsInFight() || screenInfo.roundBoxParentPath.empty())) return;
    for (int step = std::min(tutorial_offset, static_cast<int>(currentTutorials.size())) - 2; step >= 0; step--) {
        const std::string path = readLayout(*currentTutorials[static_cast<size_t>(step)]).roundBoxParentPath;
        const Object* earlier = path.empty() ? nullptr : objectAt(path);
        const Widget* widget = earlier && earlier->isActive() ? earlier->component<Widget>() : nullptr;
        const Object* touched = widget ? Touches::at(Touches::screenRect(*widget).centre()) : nullptr;
        if (!touched || !touched->isBelow(*earlier)) continue;
        if (!IsStillDue() || ++stepsBack > maxStepsBack) return GiveUp();
        DoBehavior("HIDEHEROCURSOR", "");
        tutorial_offset = step;
        return OnNext();
    }
}

// Ends the tutorial if the player has touched the shown button many times in vain, for example because the button is
// still locked. Otherwise he would be stuck, since the tutorial lets him touch nothing else.
void TutorialScript::CountTouches() {
    constexpr int maxTouches = 8;
    const Object* target = Target();
    if (!Input::pointerWentUp() || IsInFight() || !target || !CanBePressed()) return;
    const Object* touched = Touches::at(Input::pointer());
    if (touched && touched->isBelow(*target) && ++touches >= maxTouches) GiveUp();
}

// ---- The place of the guide's text: it must not cover what the hand points at ----

void TutorialScript::PlaceSpeech() {
    TutorialFingerContainerScript* finger = Finger();
    Object* speech = nullptr;
    for (auto& box : {NimueSpeechContainer, NimueSpeechRightContainer})
        if (box && box->isActive()) speech = box.get();
    if (!speech || !finger || !finger->roundedBox || !finger->roundedBox->object().isActive()) return;
    Rect asked = Touches::screenRect(*finger->roundedBox);
    if (const Object* hand = finger->ShownHand())
        for (const Widget* part : hand->allBelow<Widget>()) asked = asked.around(Touches::screenRect(*part));
    const Widget* box = speech->component<Widget>();
    if (!box || !Touches::screenRect(*box).meets(asked)) return;
    const float unit = UIRoot::pixelsFor(*speech);
    Transform& place = speech->transform();
    const Rect now = Touches::screenRect(*box);
    // Heights that are tried one after another, in UI units above the middle of the screen. At -102 and -150, the text
    // would cover the hint "Touch to go on".
    using Heights = std::vector<float>;
    const bool hasHint = nextTouch && nextTouch->isActive();
    for (const float height : hasHint ? Heights{13, 190, 250, -220} : Heights{13, 190, -102, -150, 250, -220}) {
        Rect there = now;
        there.y += (height - place.localPosition().y) * unit;
        if (there.meets(asked)) continue;
        const Vector3 at = place.localPosition();
        return place.setLocalPosition({at.x, height, at.z});
    }
}

} // namespace game
