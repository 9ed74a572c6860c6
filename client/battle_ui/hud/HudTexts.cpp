// Damage numbers, the clock, and the player's damage and rank in battles against the world boss.
#include <algorithm>
#include <limits>
#include <numbers>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/units/BattleReportTableScript.h"
#include "client/battle_ui/hud/CombatNumber.h"
#include "client/battle_ui/hud/KVMeterLabelComponent.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/battle_ui/statistics/DamageMetorScript.h"
#include "client/battle_ui/statistics/UIWorldBossDamageMeter.h"
#include "client/battle_ui/statistics/UIWorldBossImmuneInfo.h"
#include "client/data/UtilTexts.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TweenAlpha.h"

namespace game {

// ---- Numbers over heads ----

bool UIBattleHUD::DamageInfo::IsActive() const { return gameTime() - time <= 1; }

void UIBattleHUD::OnDamage(PlayerController& unit, int amount, bool critical) {
    SpawnDamageInfo(unit.object(), GetInfoWorldPoint(unit, 20), true, amount, critical);
    if (std::exchange(tiedUnit, nullptr) == &unit && unit.object().tag() == names::Monster) UnitWords::tellTied(unit);
}
void UIBattleHUD::OnTiedBlow(PlayerController& unit) { tiedUnit = unit; }
void UIBattleHUD::OnHeal(PlayerController& unit, int amount) {
    SpawnDamageInfo(unit.object(), GetInfoWorldPoint(unit, 20), false, amount, false);
}

static constexpr int crowdSize = 8; // with at least this many enemies or new numbers, the screen is crowded
static constexpr int usualParty = 5;

bool UIBattleHUD::IsCrowded() const {
    const Battle* battle = Battle::Current();
    const auto isNew = [](const DamageInfo& info) { return gameTime() - info.time < 0.5f; };
    return (battle && std::ranges::count_if(battle->Monsters(), isAlive) >= crowdSize) ||
           (battle && std::ranges::count_if(battle->Players(), isAlive) > usualParty) ||
           std::ranges::count_if(damageInfos, isNew) >= crowdSize;
}

// Returns the font size for a hit that has taken this share of the unit's health. In a crowd, numbers are smaller.
int UIBattleHUD::NumberSize(const Label& source, float share) const {
    constexpr float largest = 44, largestInCrowd = 28, least = 18;
    const float size = source.size * std::min(0.42f + 2.8f * share, 1.25f);
    return roundToInt(std::clamp(size, least, IsCrowded() ? largestInCrowd : largest));
}

// Whether a hit has taken little health, so that its number fades soon. While an urgent sign is on the screen, such
// numbers over enemies are also faint, and don't distract from it.
static bool isPlain(float share) { return share < 0.25f; }

static constexpr float popSeconds = 0.25f;

// Whether further hits are added to this number, so that hits in quick succession show their sum.
bool UIBattleHUD::DamageInfo::Grows() const { return text && gameTime() - time < 0.4f && gameTime() - begun < 1.2f; }

bool UIBattleHUD::DamageInfo::IsLike(const DamageInfo& other) const {
    return bDamage == other.bDamage && bEnemy == other.bEnemy && bCritical == other.bCritical;
}

static float shareOf(int amount, const PlayerController* unit) {
    const int health = unit && unit->characterInfo ? unit->characterInfo->HPMaximum : 0;
    return health > 0 ? static_cast<float>(amount) / static_cast<float>(health) : 1;
}

// Returns the smallest share of the unit's health for which a number appears. The more there is on the screen, the
// larger it is.
float UIBattleHUD::LeastShare(const PlayerController& unit, bool bDamage) const {
    constexpr int readable = 2; // numbers that can be read at the same time
    const Battle* battle = Battle::Current();
    const auto fighters = !battle ? 0
                                  : std::ranges::count_if(battle->Monsters(), isAlive) +
                                        std::ranges::count_if(battle->Players(), isAlive);
    const auto recent = std::ranges::count_if(damageInfos, [](auto& info) { return gameTime() - info.time < 0.7f; });
    const bool isOwnHarm = bDamage && unit.object().tag() == names::Player;
    const float besideSign = urgent && bDamage && !isOwnHarm ? 0.05f : 0; // the number would distract from the sign
    const float usual = isOwnHarm ? 0.03f : 0; // a hero's plate shows his health, so his small losses get no number
    const float inCrowd = fighters >= crowdSize || IsCrowded() ? (bDamage ? 0.02f : 0.04f) : 0;
    const auto tooMany = static_cast<float>(std::max<int64_t>(recent - readable, 0));
    return besideSign + std::max(usual, inCrowd) + tooMany * (isOwnHarm ? 0.01f : 0.04f);
}

// Returns the amount to show over the unit: this one and earlier ones that were too small for a number. Returns 0 if
// their sum is still too small.
int UIBattleHUD::AddSmallHits(PlayerController& unit, bool bDamage, int amount) {
    HPBarInfo* bar = characterBars.find(unit);
    if (!bar) return amount;
    int& untold = bDamage ? bar->UntoldDamage : bar->UntoldHealing;
    const int sum = added(untold, amount);
    const bool isLast = bDamage && unit.characterInfo->HP <= 0; // the hit has killed the unit
    const bool isTooSmall = !unit.Boss && !isLast && shareOf(sum, &unit) < LeastShare(unit, bDamage);
    untold = isTooSmall ? sum : 0;
    return isTooSmall ? 0 : sum;
}

const Ref<Label>& UIBattleHUD::SourceOf(const DamageInfo& number) const {
    if (!number.bDamage) return healObject;
    if (number.bCritical) return criticalDamageObject;
    return number.bEnemy ? enemyDamageObject : damageObject;
}

// Returns the number to which the wanted one can be added. Null: it needs a number of its own.
UIBattleHUD::DamageInfo* UIBattleHUD::GrowingNumber(const DamageInfo& wanted) {
    // On a hero, only small hits are added up: the sum of several enemies' hits would look like one great hit.
    constexpr float scratches = 0.08f;
    const bool isApart = wanted.bDamage && !wanted.bEnemy && !IsCrowded();
    const auto grows = [&](const DamageInfo& old) {
        return old.IsLike(wanted) && old.target == wanted.target && old.Grows() &&
               (!isApart || shareOf(added(old.amount, wanted.amount), unitOf(wanted.target.get())) < scratches);
    };
    const auto found = std::ranges::find_if(damageInfos, grows);
    return found == damageInfos.end() ? nullptr : &*found;
}

UIBattleHUD::DamageInfo& UIBattleHUD::FreeNumber(const DamageInfo& wanted) {
    const auto isFree = [&](const DamageInfo& old) { return old.IsLike(wanted) && !old.IsActive() && old.text; };
    if (const auto found = std::ranges::find_if(damageInfos, isFree); found != damageInfos.end()) return *found;
    Ref<Label> label = cloneBeside(SourceOf(wanted)->object()).component<Label>();
    // A critical hit on a hero has the colour of other hits on heroes, not that of hits on enemies.
    if (wanted.bCritical && !wanted.bEnemy && damageObject) {
        const auto* usual = dynamic_cast<const CombatNumber*>(damageObject.get());
        auto* number = dynamic_cast<CombatNumber*>(label.get());
        if (usual && number) number->burstColor = usual->burstColor;
    }
    return damageInfos.emplace_back(DamageInfo{label, wanted.bDamage, wanted.bEnemy, wanted.bCritical});
}

static constexpr float great = 0.1f; // share of the health; smaller hits aren't emphasized, even if they are critical

// Sets the text, the size and the colours of a number.
void UIBattleHUD::WriteNumber(DamageInfo& info, bool isNew) {
    const PlayerController* unit = unitOf(info.target.get());
    const Label& source = *SourceOf(info);
    const float share = shareOf(info.greatest, unit); // the greatest single hit counts, not the sum of many small ones
    info.isPlain = info.bDamage && !info.bCritical && isPlain(share);
    info.isFaint = urgent && info.bDamage && info.bEnemy && isPlain(share);
    const bool hasBadge = info.bCritical && !info.isFaint && share >= great;
    const std::string number = std::to_string(info.amount);
    Label& label = *info.text;
    if (!info.bDamage) label.text = "+" + number;
    else label.text = (info.bEnemy ? "" : "-") + number + (hasBadge ? "\n" + localized("Text_Battle_Critical") : "");
    const bool isTied = info.bDamage && unit && tiedUnit == unit && tiedDamageObject;
    if (isNew || isTied) {
        const Label& look = isTied ? *tiedDamageObject : source;
        label.color = look.color;
        label.lowerColor = look.lowerColor;
        label.effectColor = look.effectColor;
    }
    label.depth = ++lastNumberDepth; // the newest number lies on top
    const bool isSmall = info.bCritical && info.bEnemy && !hasBadge && enemyDamageObject;
    const int size = NumberSize(isSmall ? *enemyDamageObject : source, share);
    label.size = roundToInt((info.isFaint ? 0.7f : 1) * static_cast<float>(size));
    // While an urgent sign is on the screen, numbers over enemies have no star shape: it would look like a sign, too.
    if (auto* shape = dynamic_cast<CombatNumber*>(&label)) {
        const auto* usual = dynamic_cast<const CombatNumber*>(&source);
        const bool bursts = usual && !(urgent && info.bEnemy) && (hasBadge || !info.bCritical);
        shape->burst = bursts ? usual->burst : "";
    }
}

// Begins a new number like the wanted one, still without an amount.
UIBattleHUD::DamageInfo& UIBattleHUD::BeginNumber(const DamageInfo& wanted, Vector3 place) {
    DamageInfo& number = FreeNumber(wanted);
    number.target = wanted.target;
    number.begun = number.popped = gameTime();
    number.amount = number.greatest = 0;
    number.text->transform().setPosition(place);
    numberSide = -numberSide;
    return number;
}

// `sum`: the hit and earlier ones that were too small for a number.
void UIBattleHUD::DamageInfo::Add(int hit, int sum) {
    time = gameTime();
    amount = added(amount, sum);
    greatest = std::max(greatest, hit);
    if (time - popped > popSeconds) popped = time;
    leftAt = 0;
}

// Shows the damage or heal as a number over the unit, or adds it to a number that is already there. No number appears
// if the amount is too small, or if it is unimportant and there is no room. The unit's next number then includes it.
void UIBattleHUD::SpawnDamageInfo(Object& target, Vector3 pos, bool bDamage, int amount, bool is_critical) {
    DamageInfo wanted{.bDamage = bDamage,
                      .bEnemy = target.tag() == names::Monster,
                      .bCritical = is_critical,
                      .amount = amount,
                      .target = target};
    if (!SourceOf(wanted) || amount == 0) return;
    PlayerController* unit = unitOf(&target);
    DamageInfo* number = GrowingNumber(wanted);
    const bool isNew = !number;
    if (isNew) {
        if (unit) wanted.amount = AddSmallHits(*unit, bDamage, amount);
        if (wanted.amount == 0) return;
        number = &BeginNumber(wanted, pos);
    }
    number->Add(amount, wanted.amount);
    WriteNumber(*number, isNew);

    const bool hasRoom = PutNumber(*number->text, isNew);
    const bool isGreat = !number->isPlain && !number->isFaint && shareOf(number->greatest, unit) >= great;
    if (hasRoom || isGreat || !unit || unit->IsDead()) return number->text->object().show(HasRoomForWords());
    // There is no room, so the number fades. If it was a new one, the unit's next number includes its amount.
    number->leftAt = gameTime();
    if (HPBarInfo* bar = isNew ? characterBars.find(*unit) : nullptr)
        (bDamage ? bar->UntoldDamage : bar->UntoldHealing) = wanted.amount;
}

// Moves a number that is new or has grown to a free place. Returns false if all places nearby are taken.
bool UIBattleHUD::PutNumber(Label& label, bool isNew) {
    const std::vector<Thing> things = Things();
    Vector3 place = label.transform().localPosition();
    place.y = std::min(place.y, HighestPlace(label, place.x));
    if (isNew || IsInTheWay(label, place, things)) place = PlaceFor(label, place, things);
    label.transform().setLocalPosition(place);
    return !IsInTheWay(label, place, things);
}

void UIBattleHUD::UpdateDamageInfos() {
    constexpr float leaving = 0.12f; // seconds in which a number fades if it has to make room for something else
    const std::vector<Thing> things =
        std::ranges::any_of(damageInfos, &DamageInfo::IsActive) ? Things() : std::vector<Thing>();
    for (DamageInfo& info : damageInfos) {
        Label* label = info.text.get();
        if (!label) continue;
        const float age = gameTime() - info.time;
        const bool hasLeft = info.leftAt > 0 && gameTime() - info.leftAt > leaving;
        if (age <= 1) label->object().show(HasRoomForWords() && !hasLeft);
        if (!label->object().isShown()) continue;
        Transform& place = label->transform();
        if (info.leftAt == 0 && IsInTheWay(*label, place.localPosition(), things)) info.leftAt = gameTime();
        const float left = info.leftAt > 0 ? static_cast<float>(gameTime() - info.leftAt) / leaving : 0;
        const float fade = info.isPlain ? 0.4f : 1;
        label->setAlpha((info.isFaint ? 0.6f : 1) * (1 - clamp01((age - 0.3f) / fade)) * (1 - clamp01(left)));
        if (!info.bDamage && gameTime() - info.begun < 1 &&
            place.localPosition().y < HighestPlace(*label, place.localPosition().x))
            place.setPosition(place.position() + Vector3::up() * (frameTime() * 0.08f));
        const float pop = clamp01((gameTime() - info.popped) / popSeconds);
        place.setLocalScale(Vector3::one() * (1 + (popScale - 1) * std::sin(pop * std::numbers::pi_v<float>)));
        if (age > 1) label->object().hide();
    }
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
        const float attack = battle->GlobalAttackRate(), heal = battle->GlobalHealRate(); // both calls update the mode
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
        meter->object().show(deals > 0); // some kinds of arena don't count damage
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

// Updates the player's rank for this damage, and returns whether the rank is better than before. worldBossRank has the
// damage for each of the ranks 1 to 100, and then for every hundredth rank.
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
        nextworldBossRankDamage = next ? *next : std::numeric_limits<int64_t>::max();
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
