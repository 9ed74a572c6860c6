// Portraits over the heads of units that the player can choose. They are also called faces.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "client/assets/AssetBundleManager.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/dangers/SkillHarm.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/skills/Skill_LinkTeam.h"
#include "client/battle_ui/hud/FacePlaces.h"
#include "client/battle_ui/hud/FigureUnder.h"
#include "client/battle_ui/hud/SignDial.h"
#include "client/battle_ui/hud/SkillButton.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/data/Elements.h"
#include "client/presentation/UtilScene.h"
#include "client/ui/HeroMarks.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/core/Template.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/motion/Collider.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/UIRoot.h"

namespace game {

static constexpr float fadeSeconds = 0.2f; // real time

void UIBattleHUD::AllowTouch(const Ref<Object>& badge, bool on) {
    auto* button = badge ? badge->below<Button>(Hidden::Include) : nullptr;
    if (!button) return;
    button->setEnabled(on);
    if (auto* area = button->object().component<Widget>()) area->touchable = on;
}

// Returns the name of this element's frame, for example "portrait_02" for fire. `usual` is the name "portrait_01".
static std::string frameOf(const std::string& usual, PROPERTY_TYPE element) {
    const size_t at = usual.rfind("01");
    return at == std::string::npos ? usual : format("{0}{1:D2}", usual.substr(0, at), static_cast<int>(element));
}

// Returns the scale of the portrait's picture. It is below 1 if a taller unit on the same side has the same face.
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

// Whether the skill, which the player is aiming, would stop the unit's next blow or jump. Meanwhile, time nearly stands
// still, so he can stop even a jump that is too quick for a sign. Null: the player doesn't aim.
static bool stopsNow(const Skill* skill, const PlayerController& unit) {
    return skill && (wouldStop(*skill, unit) || (isAboutToJump(unit) && canStopBlows(*skill)));
}

// Shows the unit's sign on the portrait, since the portrait hides the sign's usual place over the head.
static void showSign(Object& badge, const PlayerController& unit, const Skill* skill) {
    std::vector<UnitSign> signs = UnitSign::Over(unit);
    const bool stops = stopsNow(skill, unit);
    if (signs.empty() && stops) signs.push_back({.icon = "icon.blow", .canBeStopped = true});
    Object* dial = UtilFunctions::FindChild(&badge, "Sign");
    if (!dial) return;
    dial->show(!signs.empty());
    if (signs.empty()) return;
    signs.front().canBeStopped &= stops;
    showOnDial(*dial, signs.front());
}

// Shows the unit's lasting mark, such as a crown, in a corner while the sign of an attack takes its usual place.
static void showRank(Object& badge, const PlayerController& unit) {
    Object* mark = badge.find("Rank");
    if (!mark) return;
    const std::vector<UnitSign> signs = UnitSign::Over(unit);
    const auto rank = std::ranges::find_if(signs, &UnitSign::IsRank);
    const bool isHidden = rank != signs.end() && rank != signs.begin() && !rank->IsForbidden();
    mark->show(isHidden);
    if (isHidden) mark->find("Icon")->component<Sprite>()->name = rank->icon;
}

static void showHealth(Object& badge, const PlayerController& unit) {
    ProgressBar* gauge = nullptr;
    if (!UtilFunctions::GetChildComponentByName(&badge, "Health", gauge)) return;
    gauge->set(UIBattleHUD::SeenHealth(unit.HPRate()));
    Sprite* fill = nullptr;
    if (!UtilFunctions::GetChildComponentByName(&gauge->object(), "Fill", fill)) return;
    const std::string name = unit.object().tag() == names::Monster ? "danger" : unit.IsHealthWarn() ? "weak" : "health";
    fill->color = themeColor(name);
    fill->lowerColor = themeColor(name + "Foot");
}

// Shows how much more damage the skill does to this unit because of its caster's element, for example "+25%". Nothing
// is shown until the player has been told of elements.
static void showGain(Object& badge, const PlayerController& unit, const Skill* skill) {
    Object* gain = badge.find("Gain");
    if (!gain) return;
    const bool strikes = skill && skill->AmountBase != Skill::AmountBaseType::None && skill->Amount > 0 &&
                         unit.object().tag() == skill->Owner()->EnemyTag();
    const PROPERTY_TYPE element = skill ? skill->Owner()->characterInfo->Type : PROPERTY_TYPE::None;
    const float factor = elementFactor(element, unit.characterInfo->Type);
    gain->show(strikes && factor > 1 && UIBattleHUD::HasToldOfElements());
    if (!gain->isShown()) return;
    constexpr float low = -5;
    const auto isThere = [&](const char* mark) {
        const Object* object = badge.find(mark);
        return object && object->isShown();
    };
    if (isThere("Sign") || isThere("Tie")) gain->transform().setLocalPosition({0, low, 0});
    gain->find("Icon")->component<Sprite>()->name = elementSprite(element);
    gain->find("Text")->component<Label>()->text = format("+{0}%", roundToInt((factor - 1) * 100));
}

// A skill can link several units, so that one of them takes the damage of all. Returns that unit, or null if `unit`
// isn't linked.
static const PlayerController* takerFor(const PlayerController& unit) {
    const PlayerController* taker = nullptr;
    eachUnit(unit.EnemyTag(), [&](const PlayerController& other) {
        for (const auto* tie : other.object().all<Skill_LinkTeam>())
            for (auto& link : tie->LinkedInfos())
                if (link.PC == &unit && tie->TakesAll()) taker = tie->TakesAll();
    });
    return taker;
}

static void showTie(Object& badge, const PlayerController& unit) {
    Object* chain = badge.find("Tie");
    if (!chain) return;
    const PlayerController* taker = takerFor(unit);
    chain->show(taker);
    if (Object* back = chain->find("Back")) back->show(taker == &unit);
}

Vector3 UIBattleHUD::GetPortraitScreenPos(Object& character, bool /*colliderMode*/) {
    const PlayerController* unit = unitOf(&character);
    return unit ? GetHPScreenPoint(*unit) : Vector3();
}

bool UIBattleHUD::HasFace(const PlayerController& unit) const {
    const auto entry = portraits.valueOr(const_cast<Object&>(unit.object()), nullptr);
    return entry && !entry->bDestroy;
}

int UIBattleHUD::GetPortraitCount() const {
    return static_cast<int>(std::ranges::count_if(portraits, [](auto& entry) { return !entry.second->bDestroy; }));
}

// ---- The life of a portrait ----

static PROPERTY_TYPE knownElement(const PlayerController& unit) {
    return UIBattleHUD::HasToldOfElements() ? unit.characterInfo->Type : PROPERTY_TYPE::None;
}

static void showOwner(Object& badge, const PlayerController& unit) {
    const PROPERTY_TYPE element = knownElement(unit);
    TextureWidget* face = nullptr;
    if (UtilFunctions::GetChildComponentByName(&badge, "Face", face)) {
        face->texture = AssetBundleManager::GetIcon(unit.characterInfo->face_path);
        const float size = faceSize(unit), usual = static_cast<float>(face->height);
        face->transform().setLocalScale(Vector3::one() * size);
        face->transform().setLocalPosition(face->transform().localPosition() -
                                           Vector3::up() * ((1 - size) * usual / 2)); // the lower edge stays in place
    }
    Sprite* frame = nullptr;
    if (UtilFunctions::GetChildComponentByName(&badge, "FaceFrame", frame)) frame->name = frameOf(frame->name, element);
    Sprite* line = nullptr;
    for (const char* part : {"Line", "End"})
        if (UtilFunctions::GetChildComponentByName(&badge, part, line)) line->color = elementColor(element);
}

// Shows on the portrait what matters for the choice of this unit.
static void showState(Object& badge, const PlayerController& unit, const Skill* skill) {
    showSign(badge, unit, skill);
    showRank(badge, unit);
    showHealth(badge, unit);
    showTie(badge, unit);
    showGain(badge, unit, skill);
    if (Object* wakes = UtilFunctions::FindChild(&badge, "Wakes")) wakes->show(skill && couldWake(*skill, unit));
}

static Object& badgeFrom(const Object& source) {
    Object& copy = clone(source, *source.parent());
    copy.transform().setLocalScale(source.transform().localScale());
    return copy;
}

void UIBattleHUD::SpawnPortrait(Object& character, bool enableCollider, PortraitTouchDelegate func) {
    const PlayerController* unit = unitOf(&character);
    if (auto known = portraits.valueOr(character, nullptr)) {
        // The portrait of an earlier choice has not disappeared yet, and is used again.
        known->bDestroy = known->bDestroyAtEndFade = known->bSelected = false;
        known->delegateFunc = std::move(func);
        with(known->portrait, [&](Object& badge) {
            badge.transform().setLocalScale(known->creationScale);
            if (unit) showState(badge, *unit, CurrentSkillInteractionObject());
        });
        AllowTouch(known->portrait, enableCollider);
        setShown(known->LineObject, false);
        known->place.reset();
        return;
    }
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
    showOwner(badge, *unit);
    showState(badge, *unit, CurrentSkillInteractionObject());
    AllowTouch(badge, enableCollider);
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

FaceRoom UIBattleHUD::RoomForFaces() const {
    const float unit = UIRoot::pixelsFor(object());
    const auto right = static_cast<float>(Graphics::width()), top = static_cast<float>(Graphics::height());
    const float above = Battle::World() == WORLD_TYPE::WORLDBOSS ? 184 : IsTopTaken() ? 112 : 4;
    const float below = IsAiming() ? 112 : 0;
    // These areas reach beyond the screen, so that no portrait is placed between them and its edge.
    const Rect time{-right, isTimeAbove ? top - (above + 84) * unit : -top, right + 500 * unit,
                    isTimeAbove ? top : top + 186 * unit};
    const Rect buttons{right - 240 * unit, top - 180 * unit, right, top}; // the menu, and "Cancel" below it
    return {.free = {4 * unit, below * unit, right - 8 * unit, top - (above + below) * unit}, .taken = {time, buttons}};
}

// Returns the area of a portrait and its sign, in pixels relative to `place`.
static Rect roomOf(Object& portrait, Vector2 place) {
    const Object* badge = portrait.find("Badge");
    std::optional<Rect> room;
    for (const Widget* part : badge ? badge->allBelow<Widget>() : std::vector<Widget*>()) {
        const Rect there = Touches::screenRect(*part);
        room = room ? room->around(there) : there;
    }
    return room ? Rect{room->x - place.x, room->y - place.y, room->width, room->height} : Rect();
}

// Places the portraits near their units. While the player aims a skill, the portraits stop moving as soon as all of
// them are visible, so that he can touch them.
void UIBattleHUD::PlacePortraits() {
    std::vector<PortraitInfo*> shown;
    for (auto& entry : sorted_portrait_infos)
        if (!entry->bDestroy && entry->portrait && entry->target) shown.push_back(entry.get());
    const Camera* camera = Camera::main();
    if (!camera || !uiCamera) return;
    const auto appears = [](auto* entry) { return !entry->place || entry->CurrentTime < fadeSeconds; };
    const Vector2 screen = UIRoot::sizeFor(object());
    if (std::exchange(portraitScreen, screen) != screen)
        for (auto* entry : shown) entry->CurrentTime = 0; // the window's size has changed: portraits fade in again
    // While portraits fade in, the camera still moves, so their places are calculated anew in each frame.
    if (!IsAiming() || std::ranges::any_of(shown, appears)) {
        std::vector<FaceOwner> owners;
        for (auto* entry : shown) {
            const Vector2 place = uiCamera->worldToScreen(entry->portrait->transform().position()).xy();
            owners.push_back({.head = entry->screenPos.xy(),
                              .face = roomOf(*entry->portrait, place),
                              .body = figureRect(*camera, *unitOf(entry->target.get()))});
        }
        const auto places = facePlaces(owners, RoomForFaces());
        for (size_t i = 0; i < shown.size(); i++) shown[i]->place = {places[i].x, places[i].y, 0};
    }
    for (auto* entry : shown) {
        const Vector3 place = uiCamera->screenToWorld(*entry->place);
        entry->portrait->transform().setPosition({place.x, place.y, entry->target->transform().position().z});
        ShowWay(*entry, *camera);
    }
}

// Returns the point where the line from a portrait to its unit ends, in pixels. It is well inside the figure, even
// while the unit hops: at the edge, the line would seem to lead to somebody behind it.
Vector2 UIBattleHUD::ForeheadOf(const PlayerController& unit, const Camera& camera) const {
    constexpr float low = 1.1f; // ratio of height to width; flatter units have no head, for example slimes
    const Rect body = figureRect(camera, unit);
    if (body.height < low * body.width) return {body.centre().x, body.y + 0.45f * body.height};
    const Vector2 middle{static_cast<float>(Graphics::width()) / 2, static_cast<float>(Graphics::height()) / 2};
    if (const std::optional<Rect> face = FaceOf(unit)) {
        const Vector2 point{face->centre().x, face->y + 0.6f * face->height};
        const Vector2 forehead = middle + point * UIRoot::pixelsFor(object());
        if (forehead.y < body.top()) return forehead;
    }
    return {body.centre().x, body.y + 0.7f * body.height};
}

// Shows a line from the portrait to its unit, unless the portrait is right above it or the unit is outside the picture.
void UIBattleHUD::ShowWay(const PortraitInfo& entry, const Camera& camera) const {
    constexpr float near = 14; // screen units
    Object* way = entry.portrait->find("Way");
    if (!way) return;
    const float unit = UIRoot::pixelsFor(object());
    const Vector2 head = ForeheadOf(*unitOf(entry.target.get()), camera);
    const bool isSeen = head.x > 0 && head.x < static_cast<float>(Graphics::width());
    const bool isOnHim = distance(entry.screenPos, *entry.place) < near * unit ||
                         figureRect(camera, *unitOf(entry.target.get())).grown(near * unit).contains(entry.place->xy());
    way->show(isSeen && !isOnHim);
    const Vector2 along = (head - entry.place->xy()) / unit - way->transform().localPosition().xy();
    const float length = along.length();
    way->transform().setLocalRotation(
        Quaternion::euler(0, 0, std::atan2(along.y, along.x) * 180 / std::numbers::pi_v<float>));
    for (const auto& [name, more] : {std::pair("Line", 0), std::pair("Edge", 4)})
        if (Sprite* part = nullptr; UtilFunctions::GetChildComponentByName(way, name, part))
            part->width = roundToInt(length) + more;
    if (Object* end = way->find("End")) end->transform().setLocalPosition({length, 0, 0});
}

void UIBattleHUD::UpdatePortrait() {
    if (PrevRealTime == 0) PrevRealTime = realTime();
    if (!portraits.empty()) FadePortraits(realTime() - PrevRealTime);
    PrevRealTime = realTime();
}

void UIBattleHUD::FadePortraits(float seconds) {
    for (auto& [character, entry] : portraits) {
        const PlayerController* unit = unitOf(character.get());
        if (unit) entry->screenPos = GetPortraitScreenPos(*character, false);
        if (!unit || unit->IsDead()) entry->bDestroy = true;
        if (!unit) entry->bDestroyAtEndFade = true; // nothing else would remove the portrait of a deleted unit
        entry->CurrentTime = std::clamp(entry->CurrentTime + (entry->bDestroy ? -seconds : seconds), 0.0f, fadeSeconds);
        if (!entry->portrait) continue;
        if (unit) showHealth(*entry->portrait, *unit);
        const float share = entry->CurrentTime / fadeSeconds;
        setAlpha(entry->portrait->component<Panel>(), share * (targetTouch.IsLeftOut(character.get()) ? 0.4f : 1));
        if (entry->bDestroy) AllowTouch(entry->portrait, false);
        if (entry->bSelected) entry->portrait->transform().setLocalScale(entry->creationScale * (2 - share));
    }
    if (sorted_portrait_infos.empty()) {
        for (auto& [character, entry] : portraits) sorted_portrait_infos.push_back(entry);
        std::ranges::stable_sort(sorted_portrait_infos, {}, [](auto& entry) { return entry->screenPos.x; });
    }
    PlacePortraits();
    const auto gone = std::ranges::find_if(sorted_portrait_infos, [](auto& entry) {
        return entry->bDestroy && entry->CurrentTime == 0 && entry->bDestroyAtEndFade;
    });
    if (gone != sorted_portrait_infos.end()) DestroyPortrait((*gone)->target);
}

// ---- Choosing ----

// Called when the player has tapped a portrait, before TargetTouch::Update: see there why the tap chooses only once.
void UIBattleHUD::OnPressPortrait(Object* touched) {
    log::info("[Portrait] OnPressPortrait {0}", touched ? touched->name() : "");
    if (touched && touched->parent()) OnSelectPortrait(*touched->parent());
}

void UIBattleHUD::OnSelectPortrait(Object& badge) {
    const auto found =
        std::ranges::find_if(portraits, [&](auto& entry) { return entry.second->portrait.get() == &badge; });
    if (found == portraits.end()) return;
    const auto chosen = found->second;
    AllowTouch(chosen->portrait, false);
    if (chosen->delegateFunc && chosen->target) chosen->delegateFunc(*chosen->target);
}

bool UIBattleHUD::IsPartUnder(const Object* mark, Vector2 point) {
    if (!mark || !mark->isActive()) return false;
    const auto* whole = mark->component<Widget>();
    return (!whole || whole->alpha() > 0) && std::ranges::any_of(mark->allBelow<Widget>(), [&](const Widget* part) {
               return Touches::screenRect(*part).contains(point);
           });
}

} // namespace game
