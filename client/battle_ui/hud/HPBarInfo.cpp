#include "client/battle_ui/hud/HPBarInfo.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "client/battle/signs/UnitSign.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/battle_ui/hud/SignDial.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/presentation/UtilScene.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/core/Template.h"
#include "engine/core/Time.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

using UtilFunctions::FindChild;
using UtilFunctions::GetChildComponentByName;

std::vector<Ref<Sprite>> HPBarInfo::PiecesOf(Object* gauge) {
    std::vector<Ref<Sprite>> pieces;
    for (int i = 1; i <= 4; i++) {
        Sprite* piece = nullptr;
        if (!GetChildComponentByName(gauge, format("HP{0}", i), piece)) break;
        pieces.emplace_back(piece);
    }
    return pieces;
}

HPBarInfo::HPBarInfo(Object& panel, bool beyond) : Panel(panel), uiSpr(panel.component<Widget>()) {
    const auto find = []<class T>(Object* parent, std::string_view name, Ref<T>& part) {
        T* found = nullptr;
        if (GetChildComponentByName(parent, name, found)) part = found;
    };
    if (Object* gauge = FindChild(&panel, "HPBar")) {
        Gauges = gauge;
        Loss = gauge->component<ProgressBar>();
        find(gauge, "HP", HPBar);
        if (!HPBar) HPBars = PiecesOf(gauge);
        find(gauge, "SP", SPBar);
        find(gauge, "Coat", Coat);
    }
    if (HPBar) {
        HealthColor = HPBar->color;
        HealthLowerColor = HPBar->lowerColor.value_or(HPBar->color);
    }
    find(&panel, "Grid", StatusGrid);
    StatusBase = FindChild(&panel, "Status");
    setShown(StatusBase, false);
    LevelFrame = FindChild(&panel, beyond ? "LevelFrameBeyond" : "LevelFrame");
    setShown(LevelFrame, true);
    Object* level = LevelFrame ? LevelFrame.get() : &panel;
    find(level, "Level", LevelLabel);
    find(level, "Property", PropertySpr);
    AggroMarker = FindChild(&panel, "AggroMarker");
    setShown(AggroMarker, false);
    Badge = FindChild(&panel, "Badge");
    panel.hide();
}

// ---- Icons of statuses ----

// Returns the strength of the status Addicted: 1 or 2, which have icons of their own, or 0 for the usual icon.
static int strengthOf(int exInfo) {
    if (exInfo & StatusEffectManager::amountSkillType_1) return 1;
    return exInfo & StatusEffectManager::amountSkillType_2 ? 2 : 0;
}

static void showIcon(Object& icon, const HPBarInfo::Sign& sign, const OrderedMap<EffectType, std::string>& names) {
    auto* sprite = icon.component<Sprite>();
    const std::string* name = names.find(sign.type);
    if (!sprite || !name) return;
    sprite->color = Color();
    sprite->name = *name;
    if (sign.strength != 0) sprite->name += format("_{0}", sign.strength);
}

// Shows on a status icon how many hits a shield still blocks or, for any other status, how many times the unit has it.
// Statuses with the amount 0 get no number, since auras add them many times a second.
static void showCount(const Object& icon, const HPBarInfo::Sign& sign) {
    if (auto* label = icon.below<Label>(Hidden::Include)) {
        const bool isShield = sign.type == EffectType::Shield;
        label->text = std::to_string(isShield ? roundToInt(sign.amount) : sign.count);
        label->setEnabled(isShield || (sign.count > 1 && sign.amount != 0));
    }
    auto* blinking = icon.component<Tween>();
    if (const bool ends = sign.duration < 2; blinking && blinking->isEnabled() != ends) {
        blinking->finish(0);
        blinking->setEnabled(ends);
    }
}

static void collectSigns(const std::vector<StatusEffectManager::Status>& list, std::vector<HPBarInfo::Sign>& signs) {
    signs.clear();
    for (const auto& status : list) {
        if (!status.isActive) continue;
        const int strength = status.type == EffectType::Addicted ? strengthOf(status.exInfo) : 0;
        auto sign = std::ranges::find_if(signs, [&](auto& other) {
            return other.type == status.type && other.strength == strength;
        });
        if (sign == signs.end()) sign = signs.insert(sign, {.type = status.type, .strength = strength});
        sign->count++;
        sign->amount += status.Amount;
        sign->duration = std::max(sign->duration, status.duration);
    }
}

// Whether the status shows itself by an effect over the unit's head, and needs no icon.
static bool hasEffectOverHead(const HPBarInfo::Sign& sign) {
    const UIBattleHUD* hud = UIBattleHUD::Current();
    const auto* looks = hud ? hud->EffectInfos.find(sign.type) : nullptr;
    return looks && looks->Body && looks->Body->find("OverHead");
}

// Keeps only the statuses that are bad for the player: debuffs of heroes and buffs of enemies. Statuses that take
// health come first. More than three icons would be wider than a small gauge.
static void keepUrgent(std::vector<HPBarInfo::Sign>& signs, bool isFoe) {
    constexpr size_t most = 3;
    const auto takesHealth = [](auto& sign) {
        return StatusKind::Of(sign.type).damage || sign.type == EffectType::Bomb;
    };
    std::erase_if(signs, [&](auto& sign) { return StatusEffectManager::IsDebuff(sign.type) == isFoe; });
    std::ranges::stable_partition(signs, takesHealth);
    signs.resize(std::min(signs.size(), most));
}

void HPBarInfo::UpdateStatus(const std::vector<StatusEffectManager::Status>& list,
                             const OrderedMap<EffectType, std::string>& names, const std::string& told) {
    bool changed = false;
    auto rows = [&](size_t i, auto&& f) {
        if (i < statusObjects.size() && statusObjects[i]) f(*statusObjects[i]);
        if (i < statusObjectsProgress.size() && statusObjectsProgress[i]) f(*statusObjectsProgress[i]);
    };
    auto show = [&](Object& icon, bool on) {
        changed |= icon.isShown() != on;
        icon.show(on);
    };
    collectSigns(list, signs);
    std::erase_if(signs, [&](auto& sign) { return names.contains(sign.type) && names.at(sign.type) == told; });
    if (!tellsValues)
        std::erase_if(signs, [&](auto& sign) { return isQuiet || !StatusKind::Of(sign.type).IsTold(isFoe); });
    if (isQuiet) std::erase_if(signs, hasEffectOverHead);
    if (isSmall || isQuiet) keepUrgent(signs, isFoe);
    for (size_t i = 0; StatusBase && i < signs.size(); i++) {
        const Sign& sign = signs[i];
        if (i == statusObjects.size()) {
            statusObjects.emplace_back(cloneBeside(*StatusBase));
            if (bossHPProgress && StatusProgress) statusObjectsProgress.emplace_back(cloneBeside(*StatusProgress));
            shownSigns.emplace_back();
            changed = true;
        }
        if (sign.type != shownSigns[i].type || sign.strength != shownSigns[i].strength)
            rows(i, [&](Object& icon) { showIcon(icon, sign, names); });
        shownSigns[i] = sign;
        rows(i, [&](Object& icon) {
            show(icon, true);
            showCount(icon, sign);
        });
    }
    for (size_t i = signs.size(); i < statusObjects.size(); i++) rows(i, [&](Object& icon) { show(icon, false); });
    if (!changed) return;
    with(StatusGrid, [](Grid& grid) { grid.RepositionLater(); });
    with(StatusProgressGrid, [](Grid& grid) { grid.RepositionLater(); });
}

// ---- Size and place ----

static constexpr Vector3 smallGauge{0.78f, 0.8f, 1};

void HPBarInfo::SetSmall(bool on, bool keepsSigns) {
    if (on == isSmall) return;
    isSmall = on;
    with(Gauges, [&](Object& gauges) { gauges.transform().setLocalScale(on ? smallGauge : Vector3::one()); });
    setShown(StatusGrid, !on || keepsSigns);
}

bool HPBarInfo::HasSigns() const {
    return StatusGrid && StatusGrid->object().isShown() && !statusObjects.empty() && statusObjects.front()->isShown();
}

Rect HPBarInfo::Room() const {
    constexpr float half = 37, height = 18, signs = 22;
    const float level = LevelFrame && LevelFrame->isShown() ? 22 : 0;
    const bool hasBadge = Badge && Badge->isShown();
    const float above = hasBadge ? BadgeRoom() : HasSigns() ? signs : 0;
    if (isSmall && !hasBadge)
        return {-half * smallGauge.x, -height / 2 * smallGauge.y, 2 * half * smallGauge.x,
                height * smallGauge.y + above};
    return {-half - level, -height / 2, 2 * half + level, height + above};
}

// ---- Health and sign ----

// Returns the opacity of the bar. Enemies have a bar from their first wound on. The health of heroes is always shown on
// their plates at the lower edge, so they have a bar only while they need help, or after a large change.
float HPBarInfo::Prominence(float share, bool isAlwaysSeen) {
    constexpr float hurt = 0.5f, much = 0.1f, fade = 1;
    const float stay = isFoe ? 3.5f : 1.5f; // seconds
    const float change = std::abs(share - std::exchange(Share, share));
    const bool isNews = isFoe ? share < 1 || change > 0 : share < hurt || change >= much;
    if (isNews) LastTime = gameTime();
    if (isAlwaysSeen) return 1;
    const auto age = static_cast<float>(gameTime() - LastTime);
    return std::sin(clamp01((stay + fade - age) / fade) * std::numbers::pi_v<float> / 2);
}

void HPBarInfo::SetHealth(float share) {
    share = UIBattleHUD::SeenHealth(share);
    const auto pieces = static_cast<float>(HPBars.size());
    for (size_t i = 0; i < HPBars.size(); i++) setFill(HPBars[i], clamp01(share * pieces - static_cast<float>(i)));
    if (!HPBar) return;
    HPBar->fill = share;
    if (Loss) Loss->set(share);
}

void HPBarInfo::SetCoat(float amount) {
    FullCoat = amount > 0 ? std::max(FullCoat, amount) : 0;
    setShown(Coat, amount > 0);
    if (amount > 0) setFill(Coat, amount / FullCoat);
}

void HPBarInfo::SetWeak(bool on) {
    if (!HPBar || on == isWeak) return;
    const float alpha = HPBar->color.a;
    HPBar->color = (on ? themeColor("weak") : HealthColor).withAlpha(alpha);
    HPBar->lowerColor = on ? themeColor("weakFoot") : HealthLowerColor;
    isWeak = on;
}

// Shows the sign on the badge, which is above the gauge and the icons of statuses. Null: hides the badge.
void HPBarInfo::ShowBadge(const UnitSign* sign, bool isUrgent) {
    if (!Badge) return;
    // A bomb's clock has to be readable, even if another sign is more urgent.
    const bool hasClock = sign && sign->isCarried;
    const float size = isUrgent ? 1.15f : hasClock ? 0.9f : 0.6f;
    const bool isNew = !Badge->isShown();
    Badge->show(sign != nullptr);
    isWarning = sign && sign->meaning == UnitSign::Meaning::Danger;
    if (!sign) return;
    showOnDial(*Badge, *sign);
    const bool isFirst = sign->meaning == UnitSign::Meaning::First;
    if (Object* pointer = Badge->findPath("Dial/Pointer")) pointer->show(isFirst);
    const float before = Badge->transform().localScale().x;
    const float scale = isNew ? size : std::lerp(before, size, std::min(realFrameTime() * 8, 1.0f));
    const float foot = sign->isCarried ? 52 : isWarning ? 46 : isFirst ? 53 : 32, gap = isWarning ? 0 : 12;
    Badge->transform().setLocalPosition({0, (HasSigns() ? 20.0f : 0) + gap + foot * scale, 0});
    Badge->transform().setLocalScale(Vector3::one() * scale);
    auto* pulse = Badge->below<Tween>(Hidden::Include);
    if (!pulse || pulse->isEnabled() == isUrgent) return;
    pulse->finish(0.5f);
    pulse->setEnabled(isUrgent);
}

float HPBarInfo::BadgeRoom() const {
    constexpr float half = 40, gauge = 12;
    if (!Badge || !Badge->isShown()) return 0;
    return Badge->transform().localPosition().y + half * Badge->transform().localScale().x - gauge;
}

} // namespace game
