// Room for texts over the battlefield: numbers and words (speech bubbles and names of skills) must not cover faces,
// signs and panels.
#include <algorithm>
#include <limits>

#include "client/battle/Skill.h"
#include "client/battle/blows/AI_Base.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle_ui/hud/FigureUnder.h"
#include "client/battle_ui/hud/LeaveSign.h"
#include "client/battle_ui/hud/SharedArea.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/motion/CapsuleCollider.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/UIRoot.h"

namespace game {

bool UIBattleHUD::HasBadge(const Ref<PlayerController>& unit) const {
    const HPBarInfo* bar = characterBars.find(unit);
    return bar && bar->Badge && bar->Badge->isActive();
}

Vector3 UIBattleHUD::GetInfoWorldPoint(PlayerController& target, float offset) {
    const float unit = UIRoot::pixelsFor(object());
    const HPBarInfo* bar = characterBars.find(target);
    Vector3 point = bar && bar->Panel && bar->Panel->isShown() ? bar->Point : GetHPScreenPoint(target);
    point.y += offset * unit;
    if (bar) point.y += bar->Lift;
    if (IsTopTaken()) point.y = std::min(point.y, static_cast<float>(Graphics::height()) - 150 * unit);
    return uiCamera ? uiCamera->screenToWorld({point.x, point.y, 0}) : Vector3();
}

Rect UIBattleHUD::RoomAt(const Label& label, Vector3 place, float scale) {
    constexpr Border plate{18, 18, 24, 12}; // screen units from a bubble's text to its edges; `lower` includes the tip
    const Vector2 size = label.extent() * scale;
    const Rect room{place.x - size.x / 2, place.y, size.x, size.y};
    if (!label.object().find("Plate")) return room;
    return {room.x - plate.left, room.y - plate.lower, room.width + plate.left + plate.right,
            room.height + plate.lower + plate.upper};
}

// Returns the area of the unit's face, in screen units from the middle of the screen.
std::optional<Rect> UIBattleHUD::FaceOf(const PlayerController& unit) const {
    constexpr float share = 0.28f; // height of a face, as a share of the whole figure
    const Camera* camera = Camera::main();
    const Object* head = unit.object().find("Bip001 Head");
    if (!camera || !head) return {};
    Vector3 chin = head->transform().position();
    const float whole = unit.RealHPBarHeight() * unit.transform().scale().y;
    float height = share * whole;
    const Transform& body = unit.transform();
    if (chin.y > body.position().y + whole && unit.skinCollider) { // a slime, whose face is on its body
        height = 0.4f * whole;
        chin = body.position() + Vector3::up() * (0.2f * whole) +
               body.forward() * (0.7f * unit.skinCollider->radius * body.scale().x);
    }
    const Vector3 low = camera->worldToScreen(chin), high = camera->worldToScreen(chin + Vector3::up() * height);
    const float size = high.y - low.y;
    return InUnits({low.x - size / 2, low.y, size, size});
}

Rect UIBattleHUD::InUnits(const Rect& pixels) const {
    const float unit = UIRoot::pixelsFor(object());
    const Vector2 middle{static_cast<float>(Graphics::width()) / 2, static_cast<float>(Graphics::height()) / 2};
    return {(pixels.x - middle.x) / unit, (pixels.y - middle.y) / unit, pixels.width / unit, pixels.height / unit};
}

// Returns the area of a widget, in screen units from the middle of the screen.
std::optional<Rect> UIBattleHUD::RoomOf(const Widget* widget) const {
    if (!widget || !uiCamera || !widget->object().isActive()) return {};
    const Matrix way = between(widget->object(), uiCamera->object());
    const Rect own = widget->rect();
    const Vector3 low = way.point({own.x, own.y, 0}), high = way.point({own.right(), own.top(), 0});
    return Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

// ---- What takes room ----

void UIBattleHUD::AddPanels(std::vector<Thing>& things) const {
    const Vector2 corner = UIRoot::sizeFor(object()) / 2;
    const auto add = [&](const std::optional<Rect>& room, float margin = 0) {
        if (room) things.push_back({room->grown(margin), Standing::Panel});
    };
    add(Rect{-corner.x, corner.y - clockRoom.y, clockRoom.x, clockRoom.y});
    add(Rect{-corner.x, -corner.y, 2 * corner.x, 140}); // the skill buttons
    add(RoomOf(pauseButton.get()), 12);
    for (const Ref<Object>& button : {freeCameraButton, speedButton, autoSkillButton})
        if (button) add(RoomOf(button->component<Widget>()), 6);
    if (IsTopTaken()) add(Rect{-corner.x, corner.y - topRoom, 2 * corner.x, topRoom});
    const Object* band = SkillInfoPanel && SkillInfoPanel->isActive() ? SkillInfoPanel->find("BG") : nullptr;
    add(RoomOf(band ? band->component<Widget>() : nullptr));
}

// Adds the numbers and words that can still be read.
void UIBattleHUD::AddTexts(std::vector<Thing>& things) const {
    for (const DamageInfo& info : damageInfos) {
        const float readable = info.isPlain ? 0.7f : 1; // seconds until a number has almost faded
        if (info.text && info.leftAt == 0 && gameTime() - info.time < readable)
            things.push_back(
                {RoomAt(*info.text, info.text->transform().localPosition(), 1), Standing::Number, info.text.get()});
    }
    if (word && word->text) things.push_back({RoomAt(*word->text, word->goal, 1.1f), Standing::Word, word->text.get()});
    for (const Ref<Label>& notice : notices)
        if (notice) {
            const Vector3 place = notice->object().parent()->transform().localPosition();
            things.push_back({RoomAt(*notice, place, 1.1f), Standing::Number, notice.get()});
        }
}

// Returns the area of the sign over the unit's head, even if it will only appear in a moment.
std::optional<Rect> UIBattleHUD::RoomOfSign(const PlayerController& unit, const HPBarInfo& bar) const {
    constexpr float above = 53, radius = 58; // screen units
    if (bar.Badge && bar.Badge->isActive()) {
        const Vector3 panel = bar.Panel->transform().localPosition(), own = bar.Badge->transform().localPosition();
        const float half = radius * bar.Badge->transform().localScale().x;
        return Rect{panel.x - half, panel.y + own.y - half, 2 * half, 2 * half};
    }
    if (!BringsSign(unit)) return {};
    const Vector3 head = GetHPScreenPoint(unit);
    const Rect foot = InUnits({head.x, head.y, 0, 0});
    return Rect{foot.x - radius, foot.y + above - radius, 2 * radius, 2 * radius};
}

void UIBattleHUD::AddUnits(std::vector<Thing>& things) const {
    const Camera* camera = Camera::main();
    for (auto& [unit, bar] : characterBars) {
        if (!unit) continue;
        const bool hasBar = bar.Panel && bar.Panel->isShown();
        const std::optional<Rect> face = FaceOf(*unit);
        if (face && (hasBar || !unit->IsDead())) things.push_back({*face, Standing::Face});
        if (camera && !unit->IsDead()) things.push_back({InUnits(figureRect(*camera, *unit)), Standing::Body});
        if (hasBar) {
            const Vector3 place = bar.Panel->transform().localPosition();
            const Rect room = bar.Room();
            if (!face) {
                const float chin = place.y - bar.Lift / UIRoot::pixelsFor(object()) - 62;
                things.push_back({{place.x - 26, chin, 52, 50}, Standing::Face});
            }
            things.push_back({{place.x + room.x, place.y + room.y, room.width, room.height}, Standing::Gauge});
        }
        if (const auto sign = RoomOfSign(*unit, bar)) things.push_back({*sign, Standing::Sign});
    }
    const auto* leave = findAny<LeaveSign>();
    const auto room = RoomOf(leave && leave->Plate ? leave->Plate->below<Widget>() : nullptr);
    if (room) things.push_back({*room, Standing::Sign});
}

std::vector<UIBattleHUD::Thing> UIBattleHUD::Things() const {
    std::vector<Thing> things;
    AddPanels(things);
    AddTexts(things);
    AddUnits(things);
    return things;
}

// Whether a sign will appear over this enemy in a moment, since the screen already shows the name of his next skill.
bool UIBattleHUD::BringsSign(const PlayerController& foe) const {
    const auto* ai = foe.object().component<AI_Base>();
    const Skill* next = ai ? ai->NextSkill() : nullptr;
    return word && word->isSkill && word->unit == &foe && next && (next->Certain || canBeSpoilt(*next));
}

// ---- What gives way to what ----

bool UIBattleHUD::IsWord(const Label& label) const { return word && word->text == &label; }

// Whether the label has to leave this thing uncovered. All labels may cover bodies. Words may also cover numbers, and a
// new number may cover older numbers.
bool UIBattleHUD::MakesRoomFor(const Label& label, const Thing& thing) const {
    if (thing.label == &label || thing.standing == Standing::Body) return false;
    if (thing.standing != Standing::Number) return true;
    return !IsWord(label) && thing.label->depth > label.depth;
}

bool UIBattleHUD::IsInTheWay(const Label& label, Vector3 place, const std::vector<Thing>& things) const {
    constexpr float touching = 0.1f; // share of the smaller area that may be covered
    const Rect own = RoomAt(label, place, 1);
    return std::ranges::any_of(things, [&](const Thing& thing) {
        const float smaller = std::min(thing.room.width * thing.room.height, own.width * own.height);
        return MakesRoomFor(label, thing) && sharedArea(own, thing.room) > touching * smaller;
    });
}

// Returns the highest y at which the label stays below the panels at the top, even while it pops up.
float UIBattleHUD::HighestPlace(const Label& label, float x) const {
    constexpr float margin = 16;
    const Vector2 corner = UIRoot::sizeFor(object()) / 2;
    const Rect room = RoomAt(label, {x, 0, 0}, IsWord(label) ? 1.1f : popScale);
    const bool isBelowClock = room.x < clockRoom.x - corner.x;
    return corner.y - (IsTopTaken() ? topRoom : isBelowClock ? clockRoom.y : margin) - room.top();
}

// Returns the x at which words over a unit hide no sign, as near as possible to where they are now. They don't move far
// from their unit, so that players know whose words they are. Returns place.x if there is no such x.
float UIBattleHUD::BesideSigns(const Label& words, Vector3 place, Vector2 edges) const {
    constexpr float gap = 2, farthest = 80; // screen units
    const Rect room = RoomAt(words, place, 1);
    std::vector<Rect> signs;
    for (auto& [unit, bar] : characterBars)
        if (const auto sign = unit ? RoomOfSign(*unit, bar) : std::nullopt) signs.push_back(*sign);
    const auto isFree = [&](float way) {
        const Rect there{room.x + way, room.y, room.width, room.height};
        return std::ranges::none_of(signs, [&](const Rect& sign) { return there.meets(sign); });
    };
    if (isFree(0)) return place.x;
    const float seen = words.transform().localPosition().x;
    std::optional<float> best;
    for (const Rect& sign : signs)
        for (const float way : {sign.x - gap - room.right(), sign.right() + gap - room.x}) {
            const float x = place.x + way;
            const bool isNear = std::abs(way) < room.width / 2 + farthest && x >= edges.x && x <= edges.y;
            if (isNear && isFree(way) && (!best || std::abs(x - seen) < std::abs(*best - seen))) best = x;
        }
    return best.value_or(place.x);
}

// Returns the place at or near `wanted` where the label covers the least.
Vector3 UIBattleHUD::PlaceFor(const Label& label, Vector3 wanted, const std::vector<Thing>& things) const {
    constexpr float columns[] = {0, 0.6f, -0.6f, 1.2f, -1.2f, 1.8f, -1.8f, 2.6f, -2.6f},
                    rows[] = {0, 0.5f, 1, 1.5f, 2, 2.5f}; // distances to try, in widths and heights of the label
    // Covering something of weight 1 costs as much as moving the label by this many screen units.
    constexpr float coveringCost = 400;
    constexpr float widestStep = 130; // screen units; in larger steps, long names would move too far from their units
    // Weights of what is covered, in the order of Standing: bodies, gauges, numbers, faces, words, signs and panels.
    constexpr float forNumbers[] = {0, 1.2f, 1.5f, 2, 5, 4, 8}, forWords[] = {0.3f, 2, 0.3f, 2.5f, 6, 6, 12};
    const bool isWord = IsWord(label);
    const Vector2 size = label.extent();
    const float margin = isWord ? 66.0f : 0; // words leave room for signs at the edge of the screen
    const float side = std::max(UIRoot::sizeFor(object()).x / 2 - margin - size.x / 2, 0.0f);
    const bool isHigh = wanted.y > HighestPlace(label, wanted.x); // `wanted` is too high, so lower places are tried
    Vector3 best = wanted;
    float least = std::numeric_limits<float>::max();
    for (const float row : rows)
        for (const float column : columns) {
            const float x = std::clamp(wanted.x + column * numberSide * std::min(size.x, widestStep), -side, side);
            const float highest = HighestPlace(label, x), up = row * std::min(size.y, 40.0f);
            const Vector3 place{x, isHigh ? highest - up : std::min(wanted.y + up, highest), wanted.z};
            const Rect calm = RoomAt(label, place, 1.1f), popped = RoomAt(label, place, isWord ? 1 : popScale);
            float cost = (place - wanted).length();
            for (const Thing& thing : things) {
                if (thing.label == &label) continue;
                const float smaller = std::min(size.x * size.y, thing.room.width * thing.room.height);
                const float weight = (isWord ? forWords : forNumbers)[static_cast<size_t>(thing.standing)];
                const Rect& own = thing.standing > Standing::Face ? popped : calm;
                cost += coveringCost * weight * sharedArea(own, thing.room) / smaller;
            }
            if (cost < least) least = cost, best = place;
        }
    return best;
}

} // namespace game
