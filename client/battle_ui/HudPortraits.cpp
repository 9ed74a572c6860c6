// Portraits over heads.
#include <algorithm>
#include <cmath>

#include "client/assets/AssetBundleManager.h"
#include "client/battle/Skill.h"
#include "client/battle/UnitSign.h"
#include "client/battle/Units.h"
#include "client/battle_ui/FigureUnder.h"
#include "client/battle_ui/UIBattleHUD.h"
#include "client/presentation/UtilScene.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/core/Template.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/input/Input.h"
#include "engine/motion/Collider.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/UIRoot.h"

namespace game {

static constexpr float fadeSeconds = 0.2f; // of real time

// Only its button makes a badge touchable.
static void allowTouch(const Ref<Object>& badge, bool on) {
    auto* button = badge ? badge->below<Button>(Hidden::Include) : nullptr;
    if (!button) return;
    button->setEnabled(on);
    if (auto* area = button->object().component<Widget>()) area->touchable = on;
}

// "portrait_01" becomes the frame of the unit's element.
static std::string frameOf(const std::string& usual, PROPERTY_TYPE element) {
    const size_t at = usual.rfind("01");
    return at == std::string::npos ? usual : format("{0}{1:D2}", usual.substr(0, at), static_cast<int>(element));
}

// Of several units with the same face, smaller ones have a smaller one.
static float faceSize(const PlayerController& unit) {
    constexpr float least = 0.6f, alike = 0.9f;
    const auto height = [](const PlayerController& one) { return one.RealHPBarHeight() * one.transform().scale().y; };
    float tallest = height(unit);
    eachUnit(unit.object().tag(), [&](const PlayerController& other) {
        const bool isTwin = !other.IsDead() && other.characterInfo->face_path == unit.characterInfo->face_path;
        if (isTwin) tallest = std::max(tallest, height(other));
    });
    const float share = tallest > 0 ? height(unit) / tallest : 1;
    return share > alike ? 1 : std::max(share, least);
}

static void showSign(Object& badge, const PlayerController& unit) {
    const std::vector<UnitSign> signs = UnitSign::Of(unit);
    Object* shown = UtilFunctions::FindChild(&badge, "Sign");
    if (!shown || signs.empty() || signs.front().meaning == UnitSign::Meaning::Spare) return;
    const bool isStatus = !signs.front().icon.starts_with("icon.");
    for (const auto& [name, isUsed] : {std::pair("Icon", !isStatus), std::pair("Status", isStatus)}) {
        Sprite* icon = nullptr;
        if (!UtilFunctions::GetChildComponentByName(shown, name, icon)) continue;
        icon->object().show(isUsed);
        if (isUsed) icon->name = signs.front().icon;
    }
    Sprite* burst = nullptr;
    if (UtilFunctions::GetChildComponentByName(shown, "Burst", burst))
        burst->color = themeColor(signs.front().meaning == UnitSign::Meaning::Danger ? "threat" : "golden");
    shown->show();
}

Vector3 UIBattleHUD::GetPortraitScreenPos(Object& character, bool /*colliderMode*/) {
    const PlayerController* unit = unitOf(&character);
    const float badge = HasBadge(unitOf(&character)) ? badgeHeight * UIRoot::pixelsFor(object()) : 0;
    return unit ? GetHPScreenPoint(*unit) + Vector3::up() * badge : Vector3();
}

int UIBattleHUD::GetPortraitCount() const {
    return static_cast<int>(std::ranges::count_if(portraits, [](auto& entry) { return !entry.second->bDestroy; }));
}

// ---- The life of a portrait ----

static Object& badgeFrom(const Object& source) {
    Object& copy = clone(source, *source.parent());
    copy.transform().setLocalScale(source.transform().localScale());
    return copy;
}

void UIBattleHUD::SpawnPortrait(Object& character, bool enableCollider, PortraitTouchDelegate func) {
    if (auto known = portraits.valueOr(character, nullptr)) {
        // It may have been there for another reason: a drag has no use for touches, a choice needs them.
        known->bDestroy = known->bDestroyAtEndFade = known->bSelected = false;
        known->delegateFunc = std::move(func);
        with(known->portrait, [&](Object& badge) { badge.transform().setLocalScale(known->creationScale); });
        allowTouch(known->portrait, enableCollider);
        setShown(known->LineObject, false);
        return;
    }
    const PlayerController* unit = unitOf(&character);
    if (!unit || !portrait_template || !portrait_template->parent()) return;
    auto made = make<PortraitInfo>();
    Object& badge = badgeFrom(*portrait_template);
    made->portrait = badge;
    made->target = character;
    made->creationScale = badge.transform().localScale();
    made->screenPos = GetPortraitScreenPos(character, enableCollider);
    made->delegateFunc = std::move(func);
    badge.show();
    setAlpha(badge.component<Panel>(), 0);
    TextureWidget* face = nullptr;
    if (UtilFunctions::GetChildComponentByName(&badge, "Face", face)) {
        face->texture = AssetBundleManager::GetIcon(unit->characterInfo->face_path);
        const float size = faceSize(*unit), usual = static_cast<float>(face->height);
        face->transform().setLocalScale(Vector3::one() * size);
        face->transform().setLocalPosition(face->transform().localPosition() -
                                           Vector3::up() * ((1 - size) * usual / 2)); // it stands on the frame
    }
    Sprite* frame = nullptr;
    if (UtilFunctions::GetChildComponentByName(&badge, "FaceFrame", frame))
        frame->name = frameOf(frame->name, unit->characterInfo->Type);
    showSign(badge, *unit);
    allowTouch(badge, enableCollider);
    if (portrait_line && portrait_line->parent()) {
        made->LineObject = badgeFrom(*portrait_line);
        made->LineObject->hide();
    }
    portraits.set(character, made);
    sorted_portrait_infos.clear();
}

void UIBattleHUD::SetDestroyPortrait(Object& character, bool bSelected, bool bDestroyAtEndFade) {
    const auto entry = portraits.valueOr(character, nullptr);
    if (!entry) return;
    entry->bDestroyAtEndFade = bDestroyAtEndFade;
    if (std::exchange(entry->bDestroy, true)) return;
    entry->bSelected = bSelected;
    setShown(entry->LineObject, false);
}

void UIBattleHUD::SetAllDestroyPortraits() {
    for (auto& [character, entry] : portraits) {
        entry->bDestroyAtEndFade = true;
        if (std::exchange(entry->bDestroy, true)) continue;
        entry->bSelected = false;
        setShown(entry->LineObject, false);
    }
}

void UIBattleHUD::DestroyPortrait(Ref<Object> character) {
    const auto entry = portraits.valueOr(character, nullptr);
    if (!entry) return;
    with(entry->portrait, [](Object& badge) { badge.destroy(); });
    with(entry->LineObject, [](Object& line) { line.destroy(); });
    portraits.remove(character);
    sorted_portrait_infos.clear();
}

// ---- Each frame ----

// Badges stand above the gauges, or below them where the screen ends. In a crowd they move aside, so that each can be
// touched. While the player aims, the description and the panels at the top are above them, and the menus in the corner.
Vector3 UIBattleHUD::PortraitPlace(Vector3 head, const std::vector<Vector3>& taken,
                                   const std::vector<Vector3>& bodies) const {
    const float unit = UIRoot::pixelsFor(object());
    const auto right = static_cast<float>(Graphics::width()), top = static_cast<float>(Graphics::height());
    const Vector2 size = Vector2{88, 98} * unit;
    const bool isTopTaken = IsTopTaken();
    const bool hasBandAbove = Battle::World() == WORLD_TYPE::WORLDBOSS;
    auto highest = [&](float x) {
        if (!isAiming) return top - 130 * unit;
        if (hasBandAbove && x - size.x / 2 < 600 * unit) return top - 308 * unit;
        const bool isBelowPanel = isTopTaken && std::abs(x - right / 2) < 420 * unit;
        const bool isBelowMenu = x + size.x / 2 > right - 100 * unit;
        return top - (isBelowPanel || isBelowMenu ? 232 : 130) * unit;
    };
    const auto lowest = [&](float x) { // above the description and the button that ends the choice
        const float covered = x < 550 * unit ? 168 : x + size.x / 2 > right - 240 * unit ? 104 : 90;
        return isAiming ? covered * unit : 0;
    };
    head.y = std::max(head.y, lowest(head.x));
    if (head.y > highest(head.x)) head.y = std::min(head.y - 140 * unit, highest(head.x));
    std::vector<Vector3> places{head}; // and those that touch another badge
    if (!bodies.empty())
        for (const float side : {-size.x / 2, size.x / 2}) places.push_back({head.x + side, head.y, 0});
    for (auto& other : taken) {
        for (const float side : {-size.x, size.x}) places.push_back({other.x + side, head.y, 0});
        for (const float side : {-size.y, size.y}) places.push_back({head.x, other.y + side, 0});
    }
    std::erase_if(places, [&](auto& place) {
        return place.x < size.x / 2 || place.x > right - size.x / 2 || place.y > highest(place.x) ||
               place.y < lowest(place.x) ||
               std::ranges::any_of(
                   taken,
                   [&](auto& other) {
                       return std::abs(other.x - place.x) < size.x - 1 && std::abs(other.y - place.y) < size.y - 1;
                   });
    });
    if (places.empty()) return head;
    return *std::ranges::min_element(places, {}, [&](auto& place) {
        constexpr float detour = 60; // units that it goes aside for each body that it would hide
        const auto hidden = std::ranges::count_if(bodies, [&](auto& body) {
            return std::abs(body.x - place.x) < size.x / 2 && body.y > place.y && body.y < place.y + size.y;
        });
        return distance(place, head) + detour * unit * static_cast<float>(hidden);
    });
}

void UIBattleHUD::UpdatePortrait() {
    if (PrevRealTime == 0) PrevRealTime = realTime();
    if (!portraits.empty()) FadePortraits(realTime() - PrevRealTime);
    PrevRealTime = realTime();
    TouchUnits();
}

void UIBattleHUD::FadePortraits(float seconds) {
    for (auto& [character, entry] : portraits) {
        const PlayerController* unit = unitOf(character.get());
        if (unit) entry->screenPos = GetPortraitScreenPos(*character, false);
        if (!unit || unit->IsDead()) entry->bDestroy = true;
        if (!unit) entry->bDestroyAtEndFade = true; // nothing else would remove it
        entry->CurrentTime = std::clamp(entry->CurrentTime + (entry->bDestroy ? -seconds : seconds), 0.0f, fadeSeconds);
        if (!entry->portrait) continue;
        const float share = entry->CurrentTime / fadeSeconds;
        setAlpha(entry->portrait->component<Panel>(), share);
        if (!entry->bSelected) continue;
        entry->portrait->transform().setLocalScale(entry->creationScale * (2 - share));
        allowTouch(entry->portrait, false);
    }
    if (sorted_portrait_infos.empty()) {
        for (auto& [character, entry] : portraits) sorted_portrait_infos.push_back(entry);
        std::ranges::stable_sort(sorted_portrait_infos, {}, [](auto& entry) { return entry->screenPos.x; });
    }
    std::vector<Vector3> taken;
    for (auto& entry : sorted_portrait_infos) {
        if (!isAiming) entry->place.reset();
        if (entry->place && !entry->bDestroy) taken.push_back(*entry->place);
    }
    std::vector<Vector3> bodies; // of those to choose from: they can be touched, too
    const Camera* camera = Camera::main();
    for (auto& entry : sorted_portrait_infos)
        if (isAiming && camera && entry->target) bodies.push_back(camera->worldToScreen(centreOf(*entry->target)));
    for (auto& entry : sorted_portrait_infos) {
        if (entry->bDestroy || !entry->portrait || !entry->target || !uiCamera) continue;
        if (!entry->place) taken.push_back(entry->place.emplace(PortraitPlace(entry->screenPos, taken, bodies)));
        const Vector3 place = uiCamera->screenToWorld(*entry->place);
        entry->portrait->transform().setPosition({place.x, place.y, entry->target->transform().position().z});
    }
    const auto gone = std::ranges::find_if(sorted_portrait_infos, [](auto& entry) {
        return entry->bDestroy && entry->CurrentTime == 0 && entry->bDestroyAtEndFade;
    });
    if (gone != sorted_portrait_infos.end()) DestroyPortrait((*gone)->target);
}

// ---- Choosing ----

void UIBattleHUD::OnPressPortrait(Object* touched) {
    log::info("[Portrait] OnPressPortrait {0}", touched ? touched->name() : "");
    if (touched && touched->parent()) OnSelectPortrait(*touched->parent());
}

void UIBattleHUD::OnSelectPortrait(Object& badge) {
    const auto found =
        std::ranges::find_if(portraits, [&](auto& entry) { return entry.second->portrait.get() == &badge; });
    if (found == portraits.end()) return;
    const auto chosen = found->second;
    allowTouch(chosen->portrait, false);
    if (chosen->delegateFunc && chosen->target) chosen->delegateFunc(*chosen->target);
}

// The player touches a unit itself instead of its portrait.
void UIBattleHUD::TouchUnits() {
    if (Input::pointerWentDown()) bPressOnWidget = Touches::isOverWidget();
    const Camera* camera = Camera::main();
    if (!camera || !Input::pointerIsDown() || bPressOnWidget || Touches::isOverWidget()) return;
    if (portraits.empty() && !CurrentSkillInteractionObject) return;
    const auto nearest = [&](auto&& fits) {
        std::vector<PlayerController*> units;
        const auto add = [&](PlayerController& unit) {
            if (fits(unit)) units.push_back(&unit);
        };
        eachUnit(names::Player, add);
        eachUnit(names::Monster, add);
        return targetUnder(*camera, Input::pointer(), units);
    };
    const auto portraitOf = [&](PlayerController& unit) { return portraits.valueOr(unit.object(), nullptr); };

    if (PlayerController* unit = nearest([&](PlayerController& unit) {
            const auto entry = portraitOf(unit);
            return entry && !entry->bSelected && !unit.IsDead();
        }))
        return OnSelectPortrait(*portraitOf(*unit)->portrait);
    const Skill* skill = CurrentSkillInteractionObject.get();
    if (!skill || !skill->Owner()) return;
    const PlayerController& caster = *skill->Owner();
    if (PlayerController* unit = nearest([&](PlayerController& unit) {
            if (portraitOf(unit) || unit.IsInvisible() || unit.IsDead()) return false;
            const Name side = unit.object().tag();
            if (skill->Target() == Skill::TargetType::Enemy) return side != caster.MemberTag();
            return skill->Target() != Skill::TargetType::Team || side != caster.EnemyTag();
        }))
        SelectedSkillInteraction(unit->object());
}

} // namespace game
