// Numbers and read-outs.
#include <algorithm>
#include <limits>
#include <numbers>
#include <utility>

#include "client/battle/AI_Base.h"
#include "client/battle/Battle.h"
#include "client/battle/BattleReportTableScript.h"
#include "client/battle/BlowOnAll.h"
#include "client/battle/BlowStopping.h"
#include "client/battle/Skill.h"
#include "client/battle/StatusKind.h"
#include "client/battle/StatusRules.h"
#include "client/battle/StoryFight.h"
#include "client/battle/UnitWords.h"
#include "client/battle/Units.h"
#include "client/battle_ui/CombatNumber.h"
#include "client/battle_ui/DamageMetorScript.h"
#include "client/battle_ui/FigureUnder.h"
#include "client/battle_ui/KVMeterLabelComponent.h"
#include "client/battle_ui/SharedArea.h"
#include "client/battle_ui/SkillNotes.h"
#include "client/battle_ui/UIBattleHUD.h"
#include "client/battle_ui/UIWorldBossDamageMeter.h"
#include "client/battle_ui/UIWorldBossImmuneInfo.h"
#include "client/data/MemberText.h"
#include "client/data/UtilTexts.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/motion/CapsuleCollider.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TweenAlpha.h"
#include "engine/widgets/UIRoot.h"

namespace game {

// ---- Numbers over heads ----

bool UIBattleHUD::DamageInfo::IsActive() const { return gameTime() - time <= 1; }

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

void UIBattleHUD::OnDamage(PlayerController& unit, int amount, bool critical) {
    SpawnDamageInfo(unit.object(), GetInfoWorldPoint(unit, 20), true, amount, critical);
    if (std::exchange(tiedUnit, nullptr) == &unit && unit.object().tag() == names::Monster) UnitWords::tellTied(unit);
}
void UIBattleHUD::OnTiedBlow(PlayerController& unit) { tiedUnit = unit; }
void UIBattleHUD::OnHeal(PlayerController& unit, int amount) {
    SpawnDamageInfo(unit.object(), GetInfoWorldPoint(unit, 20), false, amount, false);
}

static constexpr int crowdSize = 8; // of enemies, or of numbers that are read at once
static constexpr int usualParty = 5;

bool UIBattleHUD::IsCrowded() const {
    const Battle* battle = Battle::Current();
    const auto isNew = [](const DamageInfo& info) { return gameTime() - info.time < 0.5f; };
    return (battle && std::ranges::count_if(battle->Monsters(), isAlive) >= crowdSize) ||
           (battle && std::ranges::count_if(battle->Players(), isAlive) > usualParty) ||
           std::ranges::count_if(damageInfos, isNew) >= crowdSize;
}

// The more a blow hurts, the larger its number: those of plain blows stay small. In a crowd all are smaller.
int UIBattleHUD::NumberSize(const Label& source, float share) const {
    constexpr float largest = 44, largestInCrowd = 28, least = 18;
    const float size = source.size * std::min(0.42f + 2.8f * share, 1.25f);
    return roundToInt(std::clamp(size, least, IsCrowded() ? largestInCrowd : largest));
}

// Their numbers leave soon. While a clock runs, those on foes don't draw the eye away from it.
static bool isPlain(float share) { return share < 0.25f; }

// Where a number stands while it has grown by a factor.
static Rect numberRect(const Label& label, Vector3 place, float scale) {
    const Vector2 size = label.extent() * scale;
    return {place.x - size.x / 2, place.y, size.x, size.y};
}
static constexpr float popScale = 1.5f, popSeconds = 0.25f;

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
        Rect room = numberRect(*other.text, place, pops ? popScale : 1);
        if (isPlacedWord) room.height += rise;
        obstacles.push_back({room, 1 - age / 2, pops});
    }
    for (const Word& word : words) {
        if (!word.text || word.text == &label) continue;
        Rect room = numberRect(*word.text, word.goal, 1.1f);
        if (!isPlacedWord) room.y -= rise, room.height += rise;
        obstacles.push_back({room, isPlacedWord ? 6.0f : 3.0f, !isPlacedWord});
    }
    for (const Ref<Label>& notice : notices)
        if (notice && notice != &label) {
            const Vector3 place = notice->object().parent()->transform().localPosition();
            obstacles.push_back({numberRect(*notice, place, 1.1f), 2});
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
            const Rect calm = numberRect(label, place, 1.1f), popped = numberRect(label, place, ownPop);
            float cost = (place - wanted).length();
            for (const Obstacle& other : obstacles) {
                const float smaller = std::min(size.x * size.y, other.rect.width * other.rect.height);
                cost += covering * other.weight * sharedArea(other.clearOfPop ? popped : calm, other.rect) / smaller;
            }
            if (cost < least) least = cost, best = place;
        }
    return best;
}

// Quick blows are added up, so that each unit has one number of a kind at a time.
bool UIBattleHUD::DamageInfo::Grows() const { return text && gameTime() - time < 0.4f && gameTime() - begun < 1.2f; }

// Among many fighters, or many numbers, nobody reads scratches. They are added up for each unit until they come to
// something: then this returns their sum, and before that 0. Of a boss, every scratch counts. What heroes suffer is
// told first.
int UIBattleHUD::AddTrifles(PlayerController& unit, bool bDamage, int amount) {
    HPBarInfo* bar = characterBars.find(unit);
    if (!bar) return amount;
    int& untold = bDamage ? bar->UntoldDamage : bar->UntoldHealing;
    const int sum = added(untold, amount);
    const Battle* battle = Battle::Current();
    const auto fighters = !battle ? 0
                                  : std::ranges::count_if(battle->Monsters(), isAlive) +
                                        std::ranges::count_if(battle->Players(), isAlive);
    const float share = static_cast<float>(sum) / static_cast<float>(std::max(unit.characterInfo->HPMaximum, 1));
    const auto read = std::ranges::count_if(damageInfos, [](auto& info) { return gameTime() - info.time < 0.7f; });
    const bool isOwnHarm = bDamage && unit.object().tag() == names::Player;
    constexpr int readable = 2; // at once
    const float aside = urgency.first && bDamage && !isOwnHarm ? 0.05f : 0;
    const float usual = isOwnHarm ? 0.03f : 0; // portraits show it, too
    const float inCrowd = fighters >= crowdSize || IsCrowded() ? (bDamage ? 0.02f : 0.04f) : 0;
    const float least = aside + std::max(usual, inCrowd) +
                        (isOwnHarm ? 0.01f : 0.04f) * static_cast<float>(std::max<int64_t>(read - readable, 0));
    const bool isLast = bDamage && unit.characterInfo->HP <= 0; // the blow that fells
    const bool isTrifle = share < least && !unit.Boss && !isLast;
    untold = isTrifle ? sum : 0;
    return isTrifle ? 0 : sum;
}

void UIBattleHUD::SpawnDamageInfo(Object& target, Vector3 pos, bool bDamage, int amount, bool is_critical) {
    const bool bEnemy = target.tag() == names::Monster;
    const Ref<Label>& source = !bDamage      ? healObject
                               : is_critical ? criticalDamageObject
                               : bEnemy      ? enemyDamageObject
                                             : damageObject;
    if (!source || amount == 0) return;
    PlayerController* unit = unitOf(&target);
    const int health = unit && unit->characterInfo ? unit->characterInfo->HPMaximum : 0;
    const auto shareOf = [&](int harm) {
        return health > 0 ? static_cast<float>(harm) / static_cast<float>(health) : 1;
    };
    const auto find = [&](auto&& test) {
        return std::ranges::find_if(damageInfos, [&](const DamageInfo& old) {
            return old.bDamage == bDamage && old.bEnemy == bEnemy && old.bCritical == is_critical && test(old);
        });
    };
    // Several foes who strike a hero at once must not look like one of them with a blow out of nothing.
    constexpr float scratches = 0.08f;
    const bool isApart = bDamage && !bEnemy && !IsCrowded();
    auto info = find([&](const DamageInfo& old) {
        return old.target == &target && old.Grows() && (!isApart || shareOf(added(old.amount, amount)) < scratches);
    });
    const bool isNew = info == damageInfos.end();
    if (isNew) {
        if (unit) amount = AddTrifles(*unit, bDamage, amount);
        if (amount == 0) return;
        info = find([](const DamageInfo& old) { return !old.IsActive() && old.text; });
        if (info == damageInfos.end()) {
            Ref<Label> label = cloneBeside(source->object()).component<Label>();
            if (is_critical && !bEnemy && damageObject) { // or it would look like one of the enemy's
                const auto* usual = dynamic_cast<const CombatNumber*>(damageObject.get());
                auto* number = dynamic_cast<CombatNumber*>(label.get());
                if (usual && number) number->burstColor = usual->burstColor;
            }
            info = damageInfos.insert(info, {label, bDamage, bEnemy, is_critical});
        }
        info->target = target;
        info->begun = info->popped = gameTime();
        info->amount = 0;
    }
    info->time = gameTime();
    info->amount = added(info->amount, amount);
    if (info->time - info->popped > popSeconds) info->popped = info->time;

    Label& label = *info->text;
    info->isPlain = bDamage && !is_critical && isPlain(shareOf(info->amount));
    info->isFaint = urgency.first && bDamage && bEnemy && isPlain(shareOf(info->amount));
    const std::string number = std::to_string(info->amount);
    constexpr float great = 0.1f; // of the health: a critical scratch is no event
    const bool hasBadge = is_critical && !info->isFaint && shareOf(info->amount) >= great;
    if (!bDamage) label.text = "+" + number;
    else label.text = (bEnemy ? "" : "-") + number + (hasBadge ? "\n" + localized("Text_Battle_Critical") : "");
    const bool isTied = bDamage && unit && tiedUnit == unit && tiedDamageObject;
    if (isNew || isTied) {
        const Label& look = isTied ? *tiedDamageObject : *source;
        label.color = look.color;
        label.lowerColor = look.lowerColor;
        label.effectColor = look.effectColor;
    }
    label.depth = ++lastNumberDepth; // the newest lies on top
    const Label& measure = is_critical && bEnemy && !hasBadge && enemyDamageObject ? *enemyDamageObject : *source;
    label.size =
        roundToInt((info->isFaint ? 0.7f : 1) * static_cast<float>(NumberSize(measure, shareOf(info->amount))));
    if (auto* shape = dynamic_cast<CombatNumber*>(&label)) { // a burst would look like the sign of a danger
        const auto* usual = dynamic_cast<const CombatNumber*>(source.get());
        shape->burst = usual && !(urgency.first && bEnemy) && (hasBadge || !is_critical) ? usual->burst : "";
    }
    if (isNew) {
        label.transform().setPosition(pos);
        numberSide = -numberSide;
        label.transform().setLocalPosition(NumberPlace(label, label.transform().localPosition()));
    } else {
        Vector3 place = label.transform().localPosition();
        place.y = std::min(place.y, HighestNumber(label));
        label.transform().setLocalPosition(place);
    }
    label.object().show(HasRoomForWords());
}

void UIBattleHUD::UpdateDamageInfos() {
    for (DamageInfo& info : damageInfos) {
        Label* label = info.text.get();
        if (!label) continue;
        const float age = gameTime() - info.time;
        if (age <= 1) label->object().show(HasRoomForWords());
        if (!label->object().isShown()) continue;
        const float fade = info.isPlain ? 0.4f : 1;
        label->setAlpha((info.isFaint ? 0.6f : 1) * (1 - clamp01((age - 0.3f) / fade)));
        Transform& place = label->transform();
        if (!info.bDamage && gameTime() - info.begun < 1) // healing rises, and blows stay where they have struck
            place.setPosition(place.position() + Vector3::up() * (frameTime() * 0.25f));
        const float pop = clamp01((gameTime() - info.popped) / popSeconds);
        place.setLocalScale(Vector3::one() * (1 + (popScale - 1) * std::sin(pop * std::numbers::pi_v<float>)));
        if (age > 1) label->object().hide();
    }
}

// ---- Words over heads ----

// While the player chooses a target, or the guide holds the fight to speak, there is one thing to read.
bool UIBattleHUD::HasRoomForWords() const {
    const Battle* battle = Battle::Current();
    return choiceTargets.empty() && !(battle && battle->bPause);
}

bool UIBattleHUD::IsAnnouncing() const {
    for (auto* notice : {&ReadyLabel, &StartLabel, &appreanceCatObject})
        if (*notice && (*notice)->isActive()) return true;
    return false;
}

// Beside the numbers: who casts what, and who is in danger. It stays for some seconds.
void UIBattleHUD::Say(PlayerController& unit, const Ref<Label>& source, const std::string& text, float seconds) {
    const int mostSkills = Battle::ArenaMode() ? 1 : 2; // more cannot be read at once
    constexpr int aboveNumbers = 1000000; // a number that grows would hide it
    if (!source) return;
    const bool isSkill = source == enemySkillNameObject;
    const auto old =
        std::ranges::find_if(words, [&](const Word& word) { // the oldest skill, or its danger when it falls
            return isSkill ? word.isSkill : !word.isSkill && word.unit == &unit;
        });
    if (old != words.end() && (!isSkill || std::ranges::count_if(words, &Word::isSkill) >= mostSkills)) {
        with(old->text, [](Label& label) { label.object().destroy(); });
        words.erase(old);
    }
    Label& label = *cloneBeside(source->object()).component<Label>();
    label.text = text;
    label.depth = aboveNumbers + ++lastNumberDepth;
    words.push_back({label, gameTime(), seconds, isSkill, unit});
    label.transform().setPosition(GetInfoWorldPoint(unit, 16));
    words.back().goal = NumberPlace(label, label.transform().localPosition());
    label.transform().setLocalPosition(words.back().goal);
    label.object().show(HasRoomForWords());
}

// The bubble stays at the one who speaks, and points at him.
void UIBattleHUD::Speak(PlayerController& unit, const std::string& text, float seconds) {
    constexpr float aside = 40, above = 24; // units by which it makes room for others
    if (!spokenObject) return;
    Say(unit, spokenObject, text, seconds);
    Word& word = words.back();
    for (Widget* part : word.text->object().allBelow<Widget>(Hidden::Include))
        if (part != word.text.get()) part->depth = word.text->depth - 1;
    lastNumberDepth++; // the next bubble lies above the whole of this one
    const Vector3 free = word.text->transform().localPosition(), head = AboveHead(unit, *word.text);
    word.beside = Vector2{std::clamp(free.x - head.x, -aside, aside), std::clamp(free.y - head.y, 0.0f, above)};
    FollowSpeaker(word);
}

// In units of the screen, for the tip of a bubble.
Vector3 UIBattleHUD::AboveHead(PlayerController& unit, Label& label) {
    constexpr float aboveGauge = 34, aboveHair = 14;
    const HPBarInfo* bar = characterBars.find(unit);
    const bool hasGauge = bar && bar->Panel && bar->Panel->isShown();
    label.transform().setPosition(GetInfoWorldPoint(unit, hasGauge ? aboveGauge : aboveHair));
    return label.transform().localPosition();
}

void UIBattleHUD::FollowSpeaker(Word& word) {
    if (!word.beside || !word.text || !word.unit || word.unit->IsDead()) return;
    constexpr float margin = 30, corner = 24; // units
    const Vector3 head = AboveHead(*word.unit, *word.text);
    const float half = word.text->extent().x / 2,
                side = std::max(UIRoot::sizeFor(object()).x / 2 - half - margin, 0.0f);
    const float x = std::clamp(head.x + word.beside->x, -side, side);
    const float y = std::min(head.y + word.beside->y, HighestNumber(*word.text));
    word.goal = {x, y, head.z};
    word.text->transform().setLocalPosition(word.goal);
    Object* tip = word.text->object().find("Tip");
    if (!tip) return;
    const Vector3 place = tip->transform().localPosition();
    const float end = std::max(half - corner, 0.0f);
    tip->transform().setLocalPosition({std::clamp(head.x - x, -end, end), place.y, place.z});
}

// Figures, signs and panels move, and what stands there has to be read.
void UIBattleHUD::MakeWay(Word& word) {
    constexpr float pause = 0.2f, speed = 9;
    constexpr float aside = 130, below = 40, above = 60; // units from the head: farther away, a bubble is nobody's
    const double left = word.time + word.seconds - gameTime(); // what fades stays where it is
    if (gameTime() - word.placedAt > pause && left > 2 * pause && IsInTheWay(*word.text, word.goal)) {
        word.placedAt = gameTime();
        const Vector3 free = NumberPlace(*word.text, word.goal);
        if (word.beside) {
            const Vector3 way = free - word.goal;
            word.beside = Vector2{std::clamp(word.beside->x + way.x, -aside, aside),
                                  std::clamp(word.beside->y + way.y, -below, above)};
        } else word.goal = free;
    }
    if (word.beside) return FollowSpeaker(word);
    Transform& place = word.text->transform();
    const bool isNew = gameTime() - word.time < pause; // nobody has begun to read it
    const float share = isNew ? 1 : std::min(speed * frameTime(), 1.0f);
    place.setLocalPosition(place.localPosition() + (word.goal - place.localPosition()) * share);
}

bool UIBattleHUD::IsInTheWay(const Label& label, Vector3 place) const {
    constexpr float important = 2, touching = 0.1f; // weight, and share of what it would cover
    const Rect own = numberRect(label, place, 1);
    return std::ranges::any_of(NumberObstacles(label), [&](const Obstacle& other) {
        const float least = touching * std::min(other.rect.width * other.rect.height, own.width * own.height);
        return other.weight >= important && sharedArea(own, other.rect) > least;
    });
}

// Only where it covers no face, gauge, or sign, and until somebody walks there.
bool UIBattleHUD::SayBeside(PlayerController& unit, const Ref<Label>& source, const std::string& text, float seconds) {
    if (!source) return false;
    Say(unit, source, text, seconds);
    Word& word = words.back();
    word.yields = true;
    if (!IsInTheWay(*word.text, word.goal)) return true;
    word.text->object().destroy();
    words.pop_back();
    return false;
}

// The note stands below in several lines, for long enough to read it at any speed of the game.
void UIBattleHUD::SayWithNote(PlayerController& unit, const Ref<Label>& source, const std::string& text, float seconds,
                              const std::string& note) {
    constexpr float least = 3.5f;
    constexpr int widest = 300;
    if (note.empty() || !source) return Say(unit, source, text, seconds);
    const int before = std::exchange(source->width, widest);
    Say(unit, source, text + "\n" + note, least * (Battle::b2xMode() ? Battle::GameSpeed : 1));
    source->width = before;
}

void UIBattleHUD::UpdateWords() {
    constexpr float rise = 0.12f, fade = 0.2f, readable = 1.2f; // seconds
    for (Word& word : words) {
        const float age = gameTime() - word.time;
        if (!word.yields || !word.text || age < readable || !(urgency.first || IsInTheWay(*word.text, word.goal)))
            continue;
        word.seconds = std::min(word.seconds, age + fade);
        word.yields = false;
    }
    std::erase(notices, nullptr);
    std::erase_if(words, [&](Word& word) {
        if (word.isSkill && word.unit && word.unit->IsDead()) // he does nothing any more
            word.seconds = std::min(word.seconds, static_cast<float>(gameTime() - word.time) + fade);
        const float age = gameTime() - word.time;
        if (!word.text) return true;
        if (!word.yields) MakeWay(word);
        word.text->object().show(HasRoomForWords());
        KeepStageNameFrom(numberRect(*word.text, word.goal, 1.1f));
        word.text->setAlpha(clamp01((word.seconds - age) / fade));
        word.text->transform().setLocalScale(Vector3::one() * std::lerp(1.3f, 1.0f, clamp01(age / rise)));
        if (age < word.seconds) return false;
        word.text->object().destroy();
        return true;
    });
}

void UIBattleHUD::ShowNotice(PlayerController& target, const Ref<Object>& source, const std::string& words) {
    if (target.IsDead() || !source) return;
    const std::string name = format("{0} {1}", source->name(), target.id());
    if (Object* same = source->parent() ? source->parent()->find(name) : nullptr) same->destroy(); // one blow, one word
    Object& notice = cloneBeside(*source);
    notice.setName(name);
    notice.transform().setPosition(GetInfoWorldPoint(target, -20));
    if (auto* label = notice.below<Label>(Hidden::Include)) {
        label->effectColor = target.object().tag() == names::Monster ? Color(0, 0, 0) : Color(1, 1, 1);
        if (auto* text = notice.below<Localized>(Hidden::Include)) {
            if (words.empty()) text->OnLocalize(); // its size counts
            else text->remove();
        }
        if (!words.empty()) label->text = words;
        notice.transform().setLocalPosition(NumberPlace(*label, notice.transform().localPosition()));
        notices.emplace_back(*label);
    }
    notice.show();
    notice.destroyAfter(1);
}

void UIBattleHUD::OnPhysResist(PlayerController& unit) { ShowNotice(unit, physResistObject); }

// A foe is hurt all the same, so the story says what has failed: that he did not freeze, for example. The blow that he
// announces is stopped nevertheless, which counts more.
void UIBattleHUD::OnImmune(PlayerController& unit, ImmuneType type) {
    const bool isFoe = unit.object().tag() == names::Monster, isThrow = type == ImmuneType::Knockback;
    if (isFoe && announcesBlow(unit)) return;
    if (isThrow) {
        if (isFoe && std::exchange(hasToldOfWeight, true)) return;
        return ShowNotice(unit, physImmuneObject, localized(isFoe ? "Text_Battle_TooHeavy" : "Text_Battle_StandsFirm"));
    }
    if (!isFoe || TellsValues()) return ShowNotice(unit, physImmuneObject);
    const auto kind = std::ranges::find(StatusKind::All(), type, &StatusKind::immunity);
    if (kind != StatusKind::All().end() && kind->IsTold(true))
        ShowNotice(unit, physImmuneObject, localized("Text_Battle_InVain", memberText<"Text_Immune_">(type)));
}
void UIBattleHUD::OnMagicResist(PlayerController& unit) { ShowNotice(unit, magicResistObject); }
void UIBattleHUD::OnMagicMiss(PlayerController& unit) { ShowNotice(unit, magicMissObject); }
void UIBattleHUD::OnMissed(PlayerController& unit) {
    ShowNotice(unit, magicMissObject, localized("Text_Battle_Missed"));
}

void UIBattleHUD::OnSkillCancel(PlayerController& unit) {
    const Battle* battle = Battle::Current();
    const Camera* camera = Camera::main();
    if (unit.IsDead() || !battle || !battle->IsPlaying() || !skillCancelPrefab || !camera) return;
    const Vector3 angles = camera->transform().rotation().euler();
    Object& effect = clone(*skillCancelPrefab, unit.transform().position(), Quaternion::euler(angles.x, angles.y, 0));
    effect.show();
    effect.send("SetTarget", unit.object());
    if (isStoryHero(unit)) return Say(unit, fallObject, localized("Text_Battle_Interrupted"), 1.2f);
    if (unit.object().tag() != names::Monster || Battle::ArenaMode()) return;
    const auto* ai = unit.object().component<AI_Base>();
    const Skill* blow = ai ? ai->NextSkill() : nullptr;
    std::string note = blow && advice.HasRoom(Advice::Explains) ? SkillNotes::onStopped(*blow) : "";
    if (!note.empty()) advice.Begin(Advice::Explains);
    // What he did before goes on: without a word it looks as if nothing had been stopped.
    if (const auto held = heldBy(unit); note.empty() && held.size() == 1)
        note = localized("Text_Battle_StillHeld", localized(held.front()->characterInfo->NAME));
    SayWithNote(unit, fallObject, localized("Text_Battle_Stopped"), 1.2f, note);
}

// ---- Clock, arena, developers ----

static int wholeSeconds(float time) { return std::max(0, static_cast<int>(time)); }

void UIBattleHUD::UpdateStageProgress() {
    const float time = Battle::GetRemainTime();
    const int whole = wholeSeconds(time);
    setText(playTime, format("{0:D2}:{1:D2}", whole / 60, whole % 60));
    setFill(sandglass, time / 90);
}

void UIBattleHUD::UpdateGlobalAttackUp() {
    if (!GlobalAttackUpLabel) return;
    Battle* battle = Battle::Current();
    const bool isArena = battle && Battle::ArenaMode();
    setShown(GlobalAttackUpLabel, isArena);
    if (!isArena) return;

    if (const float wait = battle->GlobalAttackRemainTime(); wait > 0) {
        const int whole = wholeSeconds(wait);
        setText(GlobalAttackUpLabel, localized("Text_Arena_AttackUpRemain", whole / 60, whole % 60));
    } else {
        const float attack = battle->GlobalAttackRate(), heal = battle->GlobalHealRate(); // these find the step
        const int mode = battle->CurrentGlobalAttackMode();
        const int whole = wholeSeconds(battle->GlobalAttackModiRemainTime());
        setText(GlobalAttackUpLabel, localized("Text_Arena_AttackUpLabel", mode, whole / 60, whole % 60,
                                               (attack - 1) * 100, (1 - heal) * 100, attack * 100, heal * 100));
        if (mode != prev_arena_globalMode)
            if (Object* effect = findObject("ArenaEffect")) effect->send("Play");
        prev_arena_globalMode = mode;
    }
    const auto count = [](const Ref<KVMeterLabelComponent>& meter, int deals) {
        if (!meter) return;
        meter->SetDestMeter(deals);
        meter->object().show(deals > 0); // not every kind of arena counts
    };
    count(meterArenaEnemy, battle->ArenaEnemyDeals);
    count(meterArenaOwner, battle->ArenaOwnerDeals);
}

void UIBattleHUD::UpdateDPS() {
    const Battle* battle = Battle::Current();
    auto* report = BattleReportTableScript::Instance();
    if (!battleDPSContainer || !battle || !report || !Battle::bShowDPS) return;
    battleDPSContainer->show();
    for (const auto& line : battleDPSLabels) setText(line, "");
    for (size_t i = 0; i < std::min(battle->Players().size(), battleDPSLabels.size()); i++) {
        const PlayerController* unit = unitOf(battle->Players()[i].get());
        if (!unit || !unit->characterInfo) continue;
        const CharacterStatInfo& hero = *unit->characterInfo;
        const auto row = report->GetBattleInfo(hero.Id, unit->Friend || hero.scenarioHero, true, battle->PlayTime());
        if (row)
            setText(battleDPSLabels[i], format("{0:D5} - {1:D7}", hero.No, unit->bHealer() ? row->Heal : row->Damage));
    }
}

// ---- World boss ----

void UIBattleHUD::SetWorldbossDamageMeter() {
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    if (!info) return;
    with(worldBossDamageMeter, [&](UIWorldBossDamageMeter& meter) { meter.Init(info->WorldBossParties, 6); });
}

void UIBattleHUD::SetDamage_WorldBoss(int64_t total) {
    setText(damageLabel_WorldBoss, UtilFunctions::GetMoneyUnit(total));
    if (!GetNextRank_WorldBoss(total)) return;
    with(rankLabel_WorldBoss, [&](Label& label) {
        if (auto* fade = label.object().component<TweenAlpha>()) {
            fade->from = 1;
            fade->to = 0;
            fade->Reset();
            fade->setEnabled(false);
        }
        label.color = Color();
        label.text = localized("{0}등 진입!", worldBossRankIndex); // the key is the Korean text
        label.object().show();
        cancelCalls("HideWorldBossRankLabel");
        callLater("HideWorldBossRankLabel", 1);
    });
}

void UIBattleHUD::HideWorldBossRankLabel() {
    with(rankLabel_WorldBoss, [](Label& label) {
        if (auto* fade = label.object().component<TweenAlpha>()) fade->PlayForward();
    });
}

// The thresholds are known for the ranks 1 to 100 and for each hundredth rank behind them.
bool UIBattleHUD::GetNextRank_WorldBoss(int64_t damage) {
    if (worldBossRank.empty() || worldBossRankIndex == 1) return false;
    int64_t rank = worldBossRankIndex;
    if (rank < 0) {
        const auto count = static_cast<int64_t>(worldBossRank.size());
        rank = count <= 100 ? count : (count - 100) * 100;
        const int64_t* first = worldBossRank.find(rank);
        if (!first) return false;
        nextworldBossRankDamage = *first;
    }
    if (damage <= nextworldBossRankDamage) return false;
    do {
        worldBossRankIndex = static_cast<int>(rank);
        if (rank < 2) break;
        rank -= rank > 100 ? 100 : 1;
        const int64_t* next = worldBossRank.find(rank);
        nextworldBossRankDamage = next ? *next : std::numeric_limits<int64_t>::max(); // the table ends here
    } while (damage > nextworldBossRankDamage);
    return true;
}

void UIBattleHUD::ShowRage(const std::string& caption) {
    setText(worldBossCrazyLabel, caption);
    setShown(worldBossCrazyLabel, true);
}

void UIBattleHUD::SetImmune(int flags) {
    with(worldBossImmuneInfo, [&](UIWorldBossImmuneInfo& info) { info.SetImmune(flags); });
}
void UIBattleHUD::UpdateDamageMeter(int64_t hero, int64_t total, int damage) {
    with(worldBossDamageMeter, [&](UIWorldBossDamageMeter& meter) { meter.UpdateDamageMeter(hero, total, damage); });
}
void UIBattleHUD::RefreshDamageMeter(int64_t hero, bool isFriend, int64_t total) {
    with(worldBossDamageMeter, [&](UIWorldBossDamageMeter& meter) { meter.Refresh(hero, isFriend, total); });
}
void UIBattleHUD::DieHero(int64_t hero) {
    with(worldBossDamageMeter, [&](UIWorldBossDamageMeter& meter) { meter.DieHero(hero); });
}

} // namespace game
