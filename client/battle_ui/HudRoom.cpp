// Who stands where over the battlefield.
#include <algorithm>
#include <limits>

#include "client/battle/AI_Base.h"
#include "client/battle/BlowStopping.h"
#include "client/battle/Skill.h"
#include "client/battle_ui/FigureUnder.h"
#include "client/battle_ui/SharedArea.h"
#include "client/battle_ui/UIBattleHUD.h"
#include "engine/core/Time.h"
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
    if (HasBadge(target)) offset += bar->BadgeRoom();
    point.y += offset * unit;
    if (bar) point.y += bar->Lift;
    if (IsTopTaken()) point.y = std::min(point.y, static_cast<float>(Graphics::height()) - 150 * unit);
    return uiCamera ? uiCamera->screenToWorld({point.x, point.y, 0}) : Vector3();
}

// Where a number stands while it has grown by a factor.
Rect UIBattleHUD::RoomAt(const Label& label, Vector3 place, float scale) {
    const Vector2 size = label.extent() * scale;
    return {place.x - size.x / 2, place.y, size.x, size.y};
}

// Where it is seen, in units from the middle of the screen.
std::optional<Rect> UIBattleHUD::FaceOf(const PlayerController& unit) const {
    constexpr float share = 0.28f; // of the whole figure
    const Camera* camera = Camera::main();
    const Object* head = unit.object().find("Bip001 Head");
    if (!camera || !head) return {};
    Vector3 chin = head->transform().position();
    const float whole = unit.RealHPBarHeight() * unit.transform().scale().y;
    float height = share * whole;
    const Transform& body = unit.transform();
    if (chin.y > body.position().y + whole && unit.skinCollider) { // a slime is all head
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

// Where a widget is seen, in units from the middle of the screen.
std::optional<Rect> UIBattleHUD::RoomOf(const Widget* widget) const {
    if (!widget || !uiCamera || !widget->object().isActive()) return {};
    const Matrix way = between(widget->object(), uiCamera->object());
    const Rect own = widget->rect();
    const Vector3 low = way.point({own.x, own.y, 0}), high = way.point({own.right(), own.top(), 0});
    return Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

// Panels lie over all that is written in the fight.
void UIBattleHUD::AddPanels(std::vector<Obstacle>& obstacles) const {
    const Vector2 corner = UIRoot::sizeFor(object()) / 2;
    obstacles.push_back({{-corner.x, corner.y - 104, 345, 104}, 12, true}); // the clock lies over words
    obstacles.push_back({{-corner.x, -corner.y, 2 * corner.x, 140}, 4, true}); // the buttons of skills
    if (const auto pause = RoomOf(pauseButton.get())) obstacles.push_back({pause->grown(12), 4, true});
    const Object* band = SkillInfoPanel && SkillInfoPanel->isActive() ? SkillInfoPanel->find("BG") : nullptr;
    if (const auto room = RoomOf(band ? band->component<Widget>() : nullptr)) obstacles.push_back({*room, 4, true});
}

// Words and numbers that can still be read, gauges and faces: what a new number should not cover.
std::vector<UIBattleHUD::Obstacle> UIBattleHUD::NumberObstacles(const Label& label) const {
    constexpr float readable = 0.7f; // seconds; then a number has almost faded
    constexpr float rise = 40;       // units by which it moves up meanwhile, and words do not
    const bool isPlacedWord = IsWord(label);
    std::vector<Obstacle> obstacles;
    for (const DamageInfo& other : damageInfos) {
        const float age = gameTime() - other.time;
        if (!other.text || other.text == &label || age > readable) continue;
        const bool pops = age < 0.2f;
        const Vector3 place = other.text->transform().localPosition();
        Rect room = RoomAt(*other.text, place, pops ? popScale : 1);
        if (isPlacedWord) room.height += rise;
        obstacles.push_back({room, 1 - age / 2, pops});
    }
    for (const Word& word : words) {
        if (!word.text || word.text == &label) continue;
        Rect room = RoomAt(*word.text, word.goal, 1.1f);
        if (!isPlacedWord) room.y -= rise, room.height += rise;
        obstacles.push_back({room, isPlacedWord ? 6.0f : 3.0f, !isPlacedWord});
    }
    for (const Ref<Label>& notice : notices)
        if (notice && notice != &label) {
            const Vector3 place = notice->object().parent()->transform().localPosition();
            obstacles.push_back({RoomAt(*notice, place, 1.1f), 2});
        }
    const Camera* camera = Camera::main();
    for (auto& [unit, bar] : characterBars) {
        if (!unit) continue;
        const std::optional<Rect> face = FaceOf(*unit);
        if (unit->Boss && !unit->IsDead() && face) obstacles.push_back({*face, 1});
        const bool hasBar = bar.Panel && bar.Panel->isShown();
        if (face && (hasBar || !unit->IsDead())) obstacles.push_back({*face, isPlacedWord ? 2 : 1.2f});
        if (isPlacedWord && camera && !unit->IsDead()) obstacles.push_back({InUnits(figureRect(*camera, *unit)), 0.4f});
        if (!hasBar) continue;
        const Vector3 place = bar.Panel->transform().localPosition();
        const Rect room = bar.Room();
        const float usual = bar.isSmall ? 0.3f : 0.6f, gauge = isPlacedWord ? 2 : usual; // words stay for long
        if (!face) {
            const float chin = place.y - bar.Lift / UIRoot::pixelsFor(object()) - 62;
            obstacles.push_back({{place.x - 26, chin, 52, 50}, isPlacedWord ? 2 : 1.2f});
        }
        obstacles.push_back({{place.x + room.x, place.y + room.y, room.width, room.height}, gauge});
        if (!HasBadge(unit)) {
            constexpr float half = 60, middle = 53; // of the sign that comes with the blow
            if (const Rect sign{place.x - half, place.y + middle - half, 2 * half, 2 * half}; BringsSign(label, *unit))
                obstacles.push_back({sign, 5});
            continue;
        }
        const float half = 58 * bar.Badge->transform().localScale().x,
                    middle = place.y + bar.Badge->transform().localPosition().y;
        obstacles.push_back({{place.x - half, middle - half, 2 * half, 2 * half}, isPlacedWord ? 5.0f : 2.0f, true});
    }
    AddPanels(obstacles);
    return obstacles;
}

// The name of a blow is there a moment before its sign.
bool UIBattleHUD::BringsSign(const Label& name, const PlayerController& foe) const {
    const auto isName = [&](const Word& word) { return word.text == &name && word.isSkill && word.unit == &foe; };
    const auto* ai = foe.object().component<AI_Base>();
    return ai && ai->NextSkill() && canBeSpoilt(*ai->NextSkill()) && std::ranges::any_of(words, isName);
}

bool UIBattleHUD::IsWord(const Label& label) const {
    return std::ranges::any_of(words, [&](auto& word) { return word.text == &label; });
}

// Below what stands at the top of the screen, also when it pops up.
float UIBattleHUD::HighestNumber(const Label& label) const {
    const float grown = IsWord(label) ? 1.1f : 1.7f;
    return UIRoot::sizeFor(object()).y / 2 - (IsTopTaken() ? 110.0f : 10.0f) - grown * label.extent().y;
}

// The place near the wanted one where a new number covers least.
Vector3 UIBattleHUD::NumberPlace(const Label& label, Vector3 wanted) const {
    constexpr float columns[] = {0, 0.6f, -0.6f, 1.2f, -1.2f, 1.8f, -1.8f, 2.6f, -2.6f},
                    rows[] = {0, 0.5f, 1, 1.5f, 2, 2.5f}; // of its size
    constexpr float covering = 400; // units that a number rather moves than to cover another one
    constexpr float widest = 130;   // names would move too far from their units
    const Vector2 size = label.extent();
    const Vector2 corner = UIRoot::sizeFor(object()) / 2;
    const bool isWord = IsWord(label);
    const float ownPop = isWord ? 1 : popScale, margin = isWord ? 66.0f : 0; // signs stand at the edge
    const float side = std::max(corner.x - margin - size.x / 2, 0.0f);
    const float highest = HighestNumber(label);
    const bool isHigh = wanted.y > highest; // over large units, which have room below
    const std::vector<Obstacle> obstacles = NumberObstacles(label);
    Vector3 best = wanted;
    float least = std::numeric_limits<float>::max();
    for (const float row : rows)
        for (const float column : columns) {
            const float above = wanted.y + row * std::min(size.y, 40.0f);
            const Vector3 place{std::clamp(wanted.x + column * numberSide * std::min(size.x, widest), -side, side),
                                isHigh ? highest - (above - wanted.y) : std::min(above, highest), wanted.z};
            const Rect calm = RoomAt(label, place, 1.1f), popped = RoomAt(label, place, ownPop);
            float cost = (place - wanted).length();
            for (const Obstacle& other : obstacles) {
                const float smaller = std::min(size.x * size.y, other.rect.width * other.rect.height);
                cost += covering * other.weight * sharedArea(other.clearOfPop ? popped : calm, other.rect) / smaller;
            }
            if (cost < least) least = cost, best = place;
        }
    return best;
}

bool UIBattleHUD::IsInTheWay(const Label& label, Vector3 place) const {
    constexpr float important = 2, touching = 0.1f; // weight, and share of what it would cover
    const Rect own = RoomAt(label, place, 1);
    return std::ranges::any_of(NumberObstacles(label), [&](const Obstacle& other) {
        const float least = touching * std::min(other.rect.width * other.rect.height, own.width * own.height);
        return other.weight >= important && sharedArea(own, other.rect) > least;
    });
}

} // namespace game
