// How the guide tells about a danger of the fight: see DangerGuide.
#include <algorithm>
#include <optional>

#include "client/battle/Battle.h"
#include "client/battle/SoapBubble.h"
#include "client/battle/Units.h"
#include "client/battle_ui/UIBattleHUD.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "client/story/tutorial/TutorialScript.h"
#include "engine/base/Text.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/TweenPosition.h"
#include "engine/widgets/UIRoot.h"

namespace game {

bool TutorialScript::IsDanger(const TutorialData& step) { return equalsIgnoringCase(step.Behavior, "DANGER"); }
bool TutorialScript::ShowsDanger() const { return shown && IsDanger(*shown); }

void TutorialScript::TellDanger() {
    PauseBattle(true);
    if (shown) PlayerPrefsScript::SetInt(StoredKeys::Saw(shown->Condition), 1);
}

// Presses what the hand points at, also for a finger close beside it. A skill is cast at once: if the fight went on until the
// finger is lifted, a blow could keep the hero from it.
bool TutorialScript::PressShown() {
    constexpr float beside = 24; // units
    const Ref<Object> target = Target();
    const Widget* widget = target && target->isActive() ? target->component<Widget>() : nullptr;
    if (!widget) return false;
    const Object* touched = Touches::hovered();
    const bool isOn = touched && touched->isBelow(*target);
    if (!target->component<Button>()) return isOn;
    const float room = beside * UIRoot::pixelsFor(*target);
    const Rect box = Touches::screenRect(*widget);
    const Rect around{box.x - room, box.y - room, box.width + 2 * room, box.height + 2 * room};
    const bool isOther = touched && touched->above<Button>();
    if (!isOn && (isOther || !around.contains(Input::pointer()))) return false;
    PauseBattle(false);
    Touches::dropAll(); // lifting the finger must not press it again
    target->send("OnClick");
    return true;
}

// The answer ends the words at any moment: a hero is dragged, or a skill pressed. Any other touch ends them, too, and
// does what it does in the fight, unless the finger was on its way before they came.
void TutorialScript::LetTouchesThrough(float readingTime) {
    Widget* cover = nextTouch ? nextTouch->component<Widget>() : nullptr;
    if (!cover) return;
    const bool isOpen = shown && shown->TouchType == "through";
    cover->touchable = !isOpen;
    if (!isOpen || !nextTouch->isActive()) return;
    const UIBattleHUD* hud = UIBattleHUD::Current();
    const PlayerController* touched = hud ? unitOf(hud->PickObject()) : nullptr;
    if ((hud && hud->PickDragMode()) || (touched && isFallingFromBubble(*touched))) return OnNext();
    if (!Input::pointerWentDown()) return;
    if (PressShown() || realTime() - shownAt > readingTime) OnNext();
    else if (Touches::isOverWidget()) Touches::dropAll();
}

// The head of the unit that she means, and the signs above it.
static std::optional<Rect> signsOfMarked(float pixels) {
    const Camera* camera = Camera::main();
    for (const Object& mark : objectsWithTag("TutorialObject")) {
        const PlayerController* unit = unitOf(mark.parent());
        if (!unit || !camera) continue;
        const float height = unit->RealHPBarHeight() * unit->transform().scale().y;
        const Vector3 head = camera->worldToScreen(unit->transform().position() + Vector3::up() * height);
        return Rect{head.x - 60 * pixels, head.y - 10 * pixels, 120 * pixels, 100 * pixels};
    }
    return {};
}

// The fight has to be seen: she stands at its edge, and her words above it.
void TutorialScript::StandAside(Object& guide, Object& speech, bool isRight) const {
    constexpr float size = 0.8f, edge = 1.32f, width = 660, margin = 50, top = 10;
    const float side = isRight ? 1 : -1;
    guide.transform().setLocalScale(Vector3::one() * size);
    for (auto* way : guide.all<TweenPosition>()) way->to.x = side * edge;
    const Object* text = speech.find("Text");
    auto* words = text ? text->component<Label>() : nullptr;
    auto* plate = speech.component<Sprite>();
    if (!words || !plate) return;
    words->size = 26;
    words->width = static_cast<int>(width - margin);
    const float height = std::max(112.0f, words->contentSize().y + margin);
    plate->width = static_cast<int>(width);
    plate->height = static_cast<int>(height);
    const auto signs = signsOfMarked(UIRoot::pixelsFor(speech));
    const auto covers = [&](float x) {
        speech.transform().setLocalPosition({x, (UIRoot::sizeFor(speech).y - height) / 2 - top, 0});
        return signs && Touches::screenRect(*plate).meets(*signs);
    };
    const bool isBeside = !covers(side * 150) || (covers(side * -290) && covers(side * 150));
    setShown(Ref<Object>(speech.find("Name")), false); // the player knows her by now
    if (Object* tip = speech.find("Tip")) {
        tip->show(isBeside);
        tip->transform().setLocalPosition({side * 250, -height / 2 - 3, 0});
        tip->transform().setLocalRotation({});
    }
    const Ref<Object> hint = nextTouch ? nextTouch->find("Hint") : nullptr;
    setShown(hint, shown->TouchType != "through"); // else a hand tells enough
}

} // namespace game
