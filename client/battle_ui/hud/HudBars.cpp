// Health bars and signs over the heads of units (HPBarInfo.h), and the boss panel.
#include <algorithm>
#include <array>
#include <cmath>

#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AI_Base.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/battle/units/StoryFight.h"
#include "client/battle_ui/hud/FigureUnder.h"
#include "client/battle_ui/hud/SharedArea.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/presentation/UtilScene.h"
#include "client/ui/HeroMarks.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/core/Template.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/widgets/Anchors.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/UIRoot.h"

namespace game {

using UtilFunctions::FindChild;
using UtilFunctions::GetChildComponentByName;

template <class T>
static T* childOf(Object* parent, std::string_view name) {
    T* found = nullptr;
    GetChildComponentByName(parent, name, found);
    return found;
}

// ---- Which statuses have icons ----

void UIBattleHUD::InitializeStatusTextureMap() {
    for (auto& kind : StatusKind::All())
        if (kind.icon != 0) StatusTextureMap.set(kind.type, kind.Icon());
    for (auto& entry : BuffIcons) StatusTextureMap.set(entry.Type, format("Buff_{0:D3}", entry.Icon));
    for (auto& entry : DebuffIcons) StatusTextureMap.set(entry.Type, format("Debuff_{0:D3}", entry.Icon));
    for (auto& entry : StatusEffectInfos)
        if (entry.Type != EffectType::None) EffectInfos.add(entry.Type, entry);
    for (auto& kind : StatusKind::All())
        if (kind.body && !EffectInfos.contains(kind.type))
            EffectInfos.add(kind.type, {.Type = kind.type, .Body = loadTemplate(kind.body)});
}

// Whether units also show statuses that only change values, such as their speed: in fights outside of the story, and
// for players who have switched on all details.
bool UIBattleHUD::TellsValues() const { return HPBarDisplay == 1 || Battle::World() != WORLD_TYPE::DUNGEON; }
bool UIBattleHUD::Tells(const PlayerController& unit, EffectType type) const {
    return TellsValues() || StatusKind::Of(type).IsTold(unit.object().tag() == names::Monster);
}

// ---- A new unit ----

static Color colorOf(PROPERTY_TYPE element) {
    static constexpr std::array<std::array<int, 3>, 5> colors{
        {{0, 114, 154}, {179, 55, 30}, {101, 146, 13}, {222, 175, 10}, {103, 56, 140}}};
    const auto [red, green, blue] = colors.at(static_cast<size_t>(element) - 1);
    auto share = [](int part) { return static_cast<float>(part) / 255; };
    return {share(red), share(green), share(blue), 1};
}

void UIBattleHUD::AddBar(PlayerController& unit) {
    const CharacterStatInfo& info = *unit.characterInfo;
    const bool isMonster = unit.object().tag() == names::Monster;
    const auto* ai = unit.object().component<AI_Base>();
    const bool tellsSkill = (unit.Boss || ai) && TellsValues(); // the bar shows how soon the next skill comes
    const auto& source = !isMonster ? hpBar : tellsSkill ? bossHPBar : monsterHPBar;
    if (!source) return;
    HPBarInfo bar(cloneBeside(*source), unit.bBeyond());
    bar.isFoe = isMonster;
    if (info.Type != PROPERTY_TYPE::None) setColor(bar.PropertySpr, colorOf(info.Type));
    setText(bar.LevelLabel, std::to_string(info.LEVEL));
    // Monsters show their element instead of their level. Levels start anew with each star, so the levels of monsters
    // and heroes can't be compared.
    auto* element = childOf<Sprite>(bar.LevelFrame.get(), "Element");
    if (element && isMonster && !Battle::ArenaMode() && info.Type != PROPERTY_TYPE::None) {
        element->name = elementSprite(info.Type);
        element->object().show();
        setShown(bar.LevelLabel, false);
    }
    if (auto* stars = childOf<Sprite>(bar.LevelFrame.get(), "Stars")) stars->width = 16 * info.STAR_RATE;
    if (unit.Boss) {
        setShown(bar.SPBar, tellsSkill && ai && !unit.skills.empty());
        bossPC.emplace_back(unit);
        if (bossContainer && !bossContainer->isShown()) {
            SetUpBossPanel(unit, bar);
            AnnounceBoss();
        }
    }
    characterBars.set(unit, std::move(bar));
}

void UIBattleHUD::AnnounceBoss() {
    const Battle* battle = Battle::Current();
    if (!battle || !battle->IsPlaying() || !bossArrival) return;
    const bool isComing = std::ranges::all_of(bossPC, [](auto& boss) { return !boss || isOutside(*boss); });
    if (isComing) callLater("AnnounceBoss", 0.1f); // tries again until the boss can be seen
    else {
        bossArrival->show();
        if (!IsAiming() && !IsCallingForHelp()) HideSkillDesc(); // the name of the boss appears at the same place
    }
}

static void showPercent(Object& panel, float share) {
    if (auto* percent = childOf<Label>(&panel, "Percent"))
        percent->text = format("{0}%", static_cast<int>(std::ceil(share * 100)));
}

void UIBattleHUD::HideStageName() {
    for (auto& zones : zoneInfoPanels)
        for (const char* name : {"Stage", "Subject"})
            if (Object* label = FindChild(zones.zoneBG.get(), name)) label->hide();
}

void UIBattleHUD::KeepStageNameFrom(const Rect& word) {
    for (auto& zones : zoneInfoPanels)
        for (const char* name : {"Stage", "Subject"}) {
            const auto* title = childOf<Label>(zones.zoneBG.get(), name);
            const auto room = title && title->alpha() > 0 ? RoomOf(title) : std::nullopt;
            if (room && sharedArea(*room, word) > 0) return HideStageName();
        }
}

// Prepares the panel at the top of the screen for the first boss. If more bosses come, the panel shows the health of
// all of them together.
void UIBattleHUD::SetUpBossPanel(PlayerController& boss, HPBarInfo& bar) {
    Object* panel = bossContainer.get();
    const CharacterStatInfo& info = *boss.characterInfo;
    panel->show();
    HideStageName(); // the panel covers the place of the name
    if (auto* face = childOf<TextureWidget>(panel, "Face")) {
        face->texture = info.face;
        if (!face->texture) start(SetThumbnail(face, info.face_path));
    }
    for (int i = 1; i <= 5; i++)
        if (auto* element = childOf<Sprite>(panel, format("Prop_{0:D2}", i)))
            element->setEnabled(i == static_cast<int>(info.Type));
    if (auto* level = childOf<Label>(panel, "Level")) level->text = format("Lv.{0}", info.LEVEL);
    if (auto* name = childOf<Label>(panel, "Name"))
        setKey(name->object().need<Localized>(), info.NAME); // the player can change the language during the fight
    if (Object* stars = FindChild(panel, "StarRate")) {
        const Object* star = FindChild(stars, "Star_a");
        for (int i = 0; star && i < info.STAR_RATE; i++) cloneBeside(*star).show();
        if (auto* row = stars->component<Grid>()) row->RepositionLater();
    }
    bossHP = HPBarInfo::PiecesOf(panel);
    initialBossHPWidth = bossHP.empty() ? 0 : bossHP.back()->width;
    showPercent(*panel, 1);
    bossLoss = panel->below<ProgressBar>(Hidden::Include);
    bossArrival = FindChild(panel, "Arrival");
    bossSkillGauge = childOf<Sprite>(panel, "SkillGauge");
    bossCoat = childOf<Sprite>(panel, "Coat");
    initialSkillGaugeWidth = bossSkillGauge ? bossSkillGauge->width : 0;
    if (Object* skill = FindChild(panel, "Skill")) skill->show(TellsValues());

    auto* grid = childOf<Grid>(panel, "Grid");
    const auto* ai = boss.object().component<AI_Base>();
    if (!grid || !ai) return;
    grid->object().show();
    const bool isWorldBoss = Battle::World() == WORLD_TYPE::WORLDBOSS;
    grid->transform().setLocalPosition(isWorldBoss ? Vector3{97, -102, 0} : Vector3{211.6f, -71.4f, 0});
    if (isWorldBoss) {
        worldBossCrazyLabel = childOf<Label>(panel, "crazyLevel");
        setShown(worldBossCrazyLabel, false);
    }
    Object* icon = FindChild(&grid->object(), "Status");
    if (icon) icon->hide();
    if (ai->DisableHPBar) {
        bar.StatusGrid = grid;
        bar.StatusBase = icon;
    } else {
        bar.StatusProgressGrid = grid;
        bar.StatusProgress = icon;
        bar.bossHPProgress = true;
    }
}

// ---- The boss panel ----

AI_Base* UIBattleHUD::UpdateBossPanel() {
    if (bossPC.empty() || bossHP.empty()) return nullptr;
    const auto count = static_cast<float>(bossPC.size());
    float total = 0, ready = 0, coat = 0;
    bool recovers = false;
    AI_Base* found = nullptr;
    for (auto& boss : bossPC) {
        if (!boss || boss->IsDead()) continue;
        total += boss->HPRate();
        recovers |= boss->IsRecovery();
        if (const auto* bar = characterBars.find(boss); bar && bar->FullCoat > 0)
            coat = std::max(coat, boss->Status[EffectType::InvincibilityHealth].Amount / bar->FullCoat);
        if (auto* ai = boss->object().component<AI_Base>()) {
            found = ai;
            ready += ai->SkillReadyAmount();
        }
    }
    auto widthOf = [](int full, float share) { return roundToInt(static_cast<float>(full) * clamp01(share)); };
    with(bossSkillGauge, [&](Sprite& gauge) { gauge.width = widthOf(initialSkillGaugeWidth, ready / count); });

    setShown(bossCoat, coat > 0);
    setFill(bossCoat, clamp01(coat));

    if (const float rate = total / count; rate != lastRate) {
        lastRate = rate;
        lastRateTime = realTime();
        if (auto* face = rate == 0 ? childOf<TextureWidget>(bossContainer.get(), "Face") : nullptr)
            face->setAlpha(0.3f);
        with(bossLoss, [&](ProgressBar& loss) { loss.set(rate); });
        showPercent(*bossContainer, rate);
    }
    if (recovers) currentRate = lastRate;
    else currentRate = std::lerp(currentRate, lastRate, clamp01((realTime() - lastRateTime) * 2));
    const auto pieces = static_cast<float>(bossHP.size());
    for (size_t i = 0; i < bossHP.size(); i++) {
        if (!bossHP[i]) continue;
        Sprite& piece = *bossHP[i];
        const float share = currentRate * pieces - static_cast<float>(i);
        piece.width = widthOf(initialBossHPWidth, share);
        const int least = piece.minimumWidth;
        piece.setAlpha(least > 0 ? clamp01(static_cast<float>(piece.width - least) / static_cast<float>(least)) : 1);
        piece.object().show(share > 0);
    }
    return found;
}

void UIBattleHUD::UpdateBossAggroMarker(const AI_Base* boss) {
    Object* target = boss ? boss->AggroTarget() : nullptr;
    const PlayerController* unit = boss ? unitOf(&boss->object()) : nullptr;
    if (bossCurrentAggroMarker && (!unit || unit->IsDead() || !target || bossCurrentAggroTarget != target)) {
        bossCurrentAggroMarker->send("SetDuration", 0.0f);
        bossCurrentAggroMarker = bossCurrentAggroTarget = nullptr;
    }
    if (!target || !BossAggroMarkerPrefab || bossCurrentAggroTarget) return;
    bossCurrentAggroTarget = target;
    Object& marker = clone(*BossAggroMarkerPrefab);
    bossCurrentAggroMarker = marker;
    marker.send("SetTarget", target);
    for (const auto& [child, side] : {std::pair("P", names::Player), std::pair("M", names::Monster)})
        if (Object* look = FindChild(&marker, child)) look->show(target->tag() == side);
}

// ---- Bars over heads ----

void UIBattleHUD::UpdateMonsterStatus() {
    const AI_Base* boss = UpdateBossPanel();
    if (!HasRoomForWords() || HasGroup()) // the player chooses a target or steers a group, or the tutorial speaks
        for (auto* notice : {&bossArrival, &StartLabel}) setShown(*notice, false);
    if (characterBars.empty()) return;
    UpdateBossAggroMarker(boss);
    // With this many enemies, or more heroes than a usual party, bars are small, so that they don't hide the fight.
    constexpr int crowd = 8, party = 5;
    int heroes = 0, enemies = 0;
    for (auto& [unit, bar] : characterBars)
        if (unit) unit->object().tag() == names::Monster ? enemies++ : heroes++;
    const Object* target = boss ? boss->AggroTarget() : nullptr;
    urgent = mostUrgent();
    for (auto& [unit, bar] : characterBars) {
        if (!unit || !bar.Panel) continue;
        const bool isMonster = unit->object().tag() == names::Monster;
        bar.SetSmall(!unit->Boss && (isMonster ? enemies >= crowd : heroes > party), !isMonster);
        UpdateBar(*unit, bar, target);
    }
    PlaceBars();
    FadeSigns();
}

bool UIBattleHUD::IsBarShown(const PlayerController& unit, const AI_Base* ai) const {
    const Object* object = &unit.object();
    const bool isAway = unit.IsInvisible() && object->tag() == names::Monster;
    if (isOutside(unit) || isAway || HasFace(unit)) return false;
    // A summoned hero dies by itself after some time, so the story doesn't show its health.
    const bool isHelper = isSummonHero(unit) && object->tag() == names::Player;
    if (isHelper && isStoryFight() && HPBarDisplay != 1) return false;
    const bool hasPanel = unit.Boss && bossPC.size() == 1 && bossContainer && bossContainer->isShown();
    if (!IsAiming() && (HPBarDisplay == 2 || hasPanel || (ai && ai->DisableHPBar))) return false;
    const bool isChoice = std::ranges::any_of(choiceTargets, [&](auto& choice) { return choice == object; });
    if (IsAiming() && !choiceTargets.empty() && !isChoice) return false;
    if (IsAiming() && !isInPicture(unit)) return false;
    if (!bPickDragModeValue || pickingObject == object || isChoice) return true;
    // While the player drags a hero, other units have a bar only if the hero can be sent to them.
    const PlayerController* dragged = unitOf(pickingObject.get());
    return dragged && object->tag() == (dragged->bHealer() ? names::Player : names::Monster);
}

float UIBattleHUD::SeenHealth(float share) {
    constexpr float least = 0.06f;
    return share > 0 ? std::max(share, least) : 0;
}

static const std::string& toldStatus(const UnitSign& sign) { return sign.status.empty() ? sign.icon : sign.status; }

void UIBattleHUD::UpdateBar(PlayerController& unit, HPBarInfo& bar, const Object* bossTarget) {
    const auto* ai = unit.object().component<AI_Base>();
    setShown(bar.AggroMarker, bossTarget == &unit.object());
    // While the player chooses a target, the portraits show the signs of units, so the bars don't.
    const bool hasSigns = !isOutside(unit) && !IsAiming() && !HasFace(unit);
    std::vector<UnitSign> signs = hasSigns ? UnitSign::Over(unit) : std::vector<UnitSign>();
    const bool speaks = word && word->isSpoken && word->unit == &unit;
    // The speech bubble covers the place of the signs. It may hide a lasting mark, such as a crown, but not a danger.
    if (speaks && !signs.empty() && (signs.front().IsRank() || unit.IsSleep())) signs.clear();
    // While the player drags a hero, this hero and the unit at the finger show all their statuses.
    const bool isAsked = bPickDragModeValue && (IsSelected(&unit.object()) || lastTargetObject == &unit.object());
    // A quiet bar shows only statuses that the player can react to.
    bar.isQuiet = HPBarDisplay != 1 && !unit.Boss && !isAsked;
    bar.tellsValues = TellsValues() || isAsked;
    if (bar.StatusGrid && bar.StatusGrid->object().isShown())
        bar.UpdateStatus(unit.Status.GetStatusList(), StatusTextureMap, signs.empty() ? "" : toldStatus(signs.front()));
    const bool hasBadge = !signs.empty(), picksTarget = IsAiming() || bPickDragModeValue;
    const CharacterStatInfo& info = *unit.characterInfo;
    const float share = info.HPMaximum > 0 ? static_cast<float>(info.HP) / static_cast<float>(info.HPMaximum) : 0;
    const bool showsSkill = ai && bar.SPBar && bar.SPBar->object().isShown() && !unit.IsDead() && !unit.IsSleep();
    const bool isAlwaysSeen =
        HPBarDisplay != 0 || picksTarget || unit.Boss || bar.HasSigns() || showsSkill || (hasBadge && bar.isFoe);
    float alpha = bar.Prominence(share, isAlwaysSeen);
    if (!unit.IsDead()) bar.DeathTime = 0;
    else if (bar.DeathTime == 0) bar.DeathTime = gameTime();
    if (bar.DeathTime > 0) { // the unit is dead: its bar fades quickly, since it may cover others
        constexpr float emptying = 0.1f, fade = 0.2f;
        alpha *= 1 - clamp01((static_cast<float>(gameTime() - bar.DeathTime) - emptying) / fade);
    }
    const bool isShown = alpha > 0 && IsBarShown(unit, ai);
    bar.Panel->show(isShown || hasBadge); // a boss may have only a sign here, and his health in the panel at the top
    setShown(bar.Gauges, isShown);
    const bool showsElement = bar.isFoe && picksTarget; // the element matters for the choice of a target
    setShown(bar.LevelFrame, isShown && !bar.isSmall && (!bar.isQuiet || showsElement));
    const bool isUrgent = urgent == &unit && isOverHead(unit);
    bar.ShowBadge(hasBadge ? &signs.front() : nullptr, isUrgent);
    setAlpha(bar.uiSpr, hasBadge ? 1 : alpha);
    bar.SetHealth(share);
    bar.SetCoat(unit.Status[EffectType::InvincibilityHealth].Amount);
    bar.SetWeak(unit.IsHealthWarn() && !unit.IsDead() && !bar.isFoe);
    if (!isShown && !hasBadge) {
        bar.Lift = 0; // without a bar, numbers appear right over the head
        return;
    }

    if (bar.SPBar && !unit.skills.empty() && unit.skills.front()) {
        const Skill& skill = *unit.skills.front();
        bar.SPBar->fill =
            ai ? ai->SkillReadyAmount() : 1 - clamp01(skill.Cost > 0 ? skill.RemainTime() / skill.Cost : 0);
    }
    bar.Point = GetHPScreenPoint(unit);
}

bool UIBattleHUD::IsTopTaken() const {
    return (bossContainer && bossContainer->isShown()) || (ArenaZone && ArenaZone->isShown());
}

// Returns the area of the text band that names skills, if it hangs at the top, as in fights against other parties.
std::optional<Rect> UIBattleHUD::BandAbove() const {
    const auto* place = SkillInfoPanel ? SkillInfoPanel->component<Anchors>() : nullptr;
    if (!place || !place->upper || place->upper->x != 1) return {};
    const Object* back = SkillInfoPanel->find("BG");
    return RoomOf(back ? back->component<Widget>() : nullptr);
}

// Moves bars and signs aside that would cover the face of another unit, since they would seem to belong to it. A sign
// also follows the head of its owner when he leans forward.
void UIBattleHUD::KeepOffFaces(const std::vector<HPBarInfo*>& bars) const {
    constexpr float farthest = 50; // screen units by which a bar can move at most
    const float pixels = UIRoot::pixelsFor(object());
    std::vector<std::pair<const HPBarInfo*, Rect>> faces;
    for (auto& [unit, bar] : characterBars)
        if (const auto face = unit && !unit->IsDead() ? FaceOf(*unit) : std::nullopt) faces.emplace_back(&bar, *face);
    for (HPBarInfo* bar : bars) {
        const bool hasBadge = bar->Badge && bar->Badge->isShown();
        Rect room = bar->Room();
        if (hasBadge) {
            const float half = 50 * bar->Badge->transform().localScale().x;
            room.x = std::min(room.x, -half), room.width = std::max(room.width, 2 * half);
        }
        const Rect point = InUnits({bar->Point.x, bar->Point.y + bar->Lift, 0, 0});
        room.x += point.x, room.y += point.y;
        float lean = 0, aside = 0;
        for (auto& [owner, face] : faces)
            if (owner == bar && hasBadge) lean = std::clamp(face.centre().x - point.x, -farthest, farthest);
        room.x += lean;
        for (auto& [owner, face] : faces) {
            if (owner == bar || !room.meets(face)) continue;
            // How far the bar has to move to the left or to the right to uncover the face.
            const float left = room.right() - face.x, right = face.right() - room.x;
            const float way = point.x + lean < face.centre().x ? -std::min(left, farthest) : std::min(right, farthest);
            if (std::abs(way) > std::abs(aside)) aside = way;
        }
        bar->Aside = std::lerp(bar->Aside, lean + aside, std::min(realFrameTime() * 8, 1.0f));
        bar->Point.x += bar->Aside * pixels;
    }
}

// Places the bars over the heads of their units. In a crowd, the bars of units at the back move up, so that all can be
// read. Bars that would cover the panels at the top lie one below the other under these panels.
void UIBattleHUD::PlaceBars() {
    const float pixels = UIRoot::pixelsFor(object());
    const float highest = 70 * pixels;
    std::vector<HPBarInfo*> shown;
    for (auto& [unit, bar] : characterBars)
        if (bar.Panel && bar.Panel->isShown() && bar.DeathTime == 0) shown.push_back(&bar);
    KeepOffFaces(shown);
    std::ranges::sort(shown, {}, [](auto* bar) { return bar->Point.y; });
    struct Place {
        HPBarInfo* bar;
        float low, high, left, right;
    };
    auto meet = [](const Place& a, const Place& b) {
        return a.right > b.left && a.left < b.right && a.high > b.low && a.low < b.high;
    };
    std::vector<Place> places; // sorted by height, the lowest first
    for (HPBarInfo* bar : shown) {
        const float point = bar->Point.y;
        const Rect room = bar->Room();
        Place place{bar, point, point + room.height * pixels, bar->Point.x + room.x * pixels,
                    bar->Point.x + room.right() * pixels};
        auto moveTo = [&](float low) { place.high += low - place.low, place.low = low; };
        for (const Place& other : places)
            if (meet(place, other)) moveTo(other.high);
        moveTo(std::min(place.low, point + highest));
        places.insert(std::ranges::upper_bound(places, place.low, {}, &Place::low), place);
    }

    const std::optional<Rect> band = BandAbove();
    const Vector2 middle{static_cast<float>(Graphics::width()) / 2, static_cast<float>(Graphics::height()) / 2};
    auto ceiling = [&](const Place& place) {
        const bool isBelowClock = place.left < clockRoom.x * pixels;
        float lowest = middle.y * 2 - (IsTopTaken() ? 112 : isBelowClock ? clockRoom.y : 0) * pixels;
        if (band && place.right > middle.x + band->x * pixels && place.left < middle.x + band->right() * pixels)
            lowest = std::min(lowest, middle.y + (band->y - 4) * pixels);
        return lowest;
    };
    for (size_t i = places.size(); i-- > 0;) {
        Place& place = places[i];
        const float size = place.high - place.low;
        place.high = std::min(place.high, ceiling(place) + 9 * pixels);
        place.low = place.high - size;
        for (size_t above = places.size(); --above > i;)
            if (meet(place, places[above])) place.high = places[above].low, place.low = place.high - size;
        HPBarInfo& bar = *place.bar;
        // The lift changes gradually, but a new sign must never cover the panels at the top.
        const float most = ceiling(place) + 9 * pixels - size - bar.Point.y;
        const float lift = place.low - bar.Point.y;
        // A sign that announces an attack moves down slowly. Otherwise players would take it for the sign of another
        // enemy that was at this place a moment ago.
        const float speed = lift < bar.Lift && bar.isWarning ? 0.8f : 8;
        bar.Lift = std::min(std::lerp(bar.Lift, lift, std::min(realFrameTime() * speed, 1.0f)), most);
        if (uiCamera) bar.Panel->transform().setPosition(uiCamera->screenToWorld(bar.Point + Vector3::up() * bar.Lift));
    }
}

// Fades signs that cover the hero whom the player drags, or should drag as the tutorial says. Also hides bars that
// cover a sign, since the player can act on signs.
void UIBattleHUD::FadeSigns() {
    const PlayerController* meant = unitOf(pickingObject ? pickingObject.get() : pointing.Sought());
    const Camera* camera = Camera::main();
    const Rect body = meant && camera ? figureRect(*camera, *meant) : Rect();
    for (auto& [unit, bar] : characterBars) {
        const Widget* badge = bar.Badge && bar.Badge->isActive() ? bar.Badge->below<Widget>() : nullptr;
        if (!badge) continue;
        const bool isBefore = unit.get() != meant && Touches::screenRect(*badge).meets(body);
        setAlpha(bar.Badge->component<Panel>(), isBefore ? 0.4f : 1);
        const Rect sign = Touches::screenRect(*badge);
        for (auto& [other, hider] : characterBars) {
            const auto* gauge = hider.Gauges && hider.Gauges->isActive() ? hider.Gauges->component<Widget>() : nullptr;
            if (gauge && !HasBadge(other) && Touches::screenRect(*gauge).meets(sign)) setAlpha(hider.uiSpr, 0);
        }
    }
}

} // namespace game
