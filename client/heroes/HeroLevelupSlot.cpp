/*
 * Animates the experience a hero has gained. Initialize stores the state before the gain and stops
 * a running animation, then Play either starts PlayExpProcess or ends at once if there is nothing
 * to animate. When the bar arrives, bEnd turns true, and from then on COMPLETED reports it and
 * Refresh accepts the hero's new state. The gain in health is told by a second task, which can
 * still be waiting at that time.
 */
#include "client/heroes/HeroLevelupSlot.h"

#include <algorithm>
#include <cmath>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/heroes/HeroSlot.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

void HeroLevelupSlot::Initialize(int star_rate, int from_level, int fromExp, int getExp, int transcendence) {
    star = star_rate;
    level = from_level;
    exp = fromExp;
    toExp = getExp;
    trans = transcendence;
    bEnd = false;
    stopTasks();
    setShown(levelObject, false);
    setShown(PluseExp, false);
    setShown(gain, false);
    setFill(expGauge, ShareOfLevel(level, exp));
}

// Gives the filled part of the bar: 50 of 200 is 0.25. It is 0 if nothing is gathered or the table
// has no positive amount for the level.
float HeroLevelupSlot::ShareOfLevel(int ofLevel, int gathered) const {
    const int needed = GameDataTable::Instance().GetMaxExp(star, ofLevel);
    return gathered > 0 && needed > 0 ? static_cast<float>(gathered) / static_cast<float>(needed) : 0;
}

// With no experience to add, or a hero already at his highest level, bEnd is set at once, so that
// a caller waiting for COMPLETED doesn't wait forever.
void HeroLevelupSlot::Play() {
    auto& tables = GameDataTable::Instance();
    const int highestStar = star <= Constants::MAX_STARS ? star + trans : Constants::MAX_STARS;
    if (toExp > 0 &&
        tables.ConvertLevelToRealLevel(std::min(star, Constants::MAX_STARS), level) < tables.GetMaxLevel(highestStar))
        start(PlayExpProcess());
    else bEnd = true;
}

void HeroLevelupSlot::Refresh(const Shared<CharacterInformation>& hero) {
    if (!bEnd) return; // the bar is still moving
    star = hero->star_rate;
    level = hero->level;
    if (targetHeroSlot) targetHeroSlot->Initialize(hero);
    setFill(expGauge, ShareOfLevel(level, hero->exp));
}

Task<> HeroLevelupSlot::PlayExpProcess() {
    auto& tables = GameDataTable::Instance();
    const int highest = tables.GetStarMaxLevel(star, trans);
    // Example: level 3 with 50 experience gains 200, and levels 3 and 4 need 100 and 120. The rest
    // goes from 250 to 150 to 30, and the new level is 5.
    int newLevel = level, rest = exp + toExp;
    while (newLevel < highest && rest >= tables.GetMaxExp(star, newLevel)) rest -= tables.GetMaxExp(star, newLevel++);
    if (newLevel >= highest) rest = 0; // experience beyond the highest level is lost

    // `progress` and `target` are positions of the bar, counted in levels from the start of the old level: 1.5 is the
    // middle of the next level.
    const float target = static_cast<float>(newLevel - level) + ShareOfLevel(newLevel, rest);
    // In the example above, if level 5 needs 150, the bar runs from 0.5 to 2 + 30 / 150 = 2.2. At
    // 0.5 seconds per level that takes 0.85 seconds.
    float progress = ShareOfLevel(level, exp);
    setShown(levelObject, false);
    setShown(PluseExp, true);
    while (true) {
        progress = std::min(target, progress + frameTime() / gaugeSpeed);
        // A target of 0 means that the bar has no way to go; the share is then 1, and the loop
        // ends in its first pass.
        const float share = target > 0 ? clamp01(progress / target) : 1;
        setText(PluseExp, format("+ {0}", static_cast<int>(static_cast<float>(toExp) * share)));
        // Only the fraction is drawn, so the bar starts again from empty at each whole level.
        setFill(expGauge, progress - std::floor(progress));
        if (progress >= target) break;
        co_await nextFrame();
    }
    // Writes the exact integer once more, as a float can't hold every integer above 16,777,216.
    setText(PluseExp, format("+ {0}", toExp));
    if (newLevel > level) {
        setShown(levelObject, true);
        if (targetHeroSlot) targetHeroSlot->SetLevel(newLevel);
        if (levelObject)
            for (Tween* tween : levelObject->allBelow<Tween>(Hidden::Include)) {
                tween->Reset();
                tween->PlayForward();
            }
        // Runs as its own task, so that bEnd doesn't wait for the delay in TellGain.
        start(TellGain(newLevel));
    }
    bEnd = true;
}

Task<> HeroLevelupSlot::TellGain(int newLevel) {
    constexpr float delay = 1.6f; // seconds until the gain is shown
    if (!gain || !targetHeroSlot || !targetHeroSlot->currentInfo) co_return;
    auto& tables = GameDataTable::Instance();
    const int hero = targetHeroSlot->currentInfo->vnum;
    // Both records are read before the wait, because Refresh may change star and level during it.
    const auto before = tables.GetCharacterInfo(star, hero, level, false);
    const auto after = tables.GetCharacterInfo(star, hero, newLevel, false);
    // Without a rise in health nothing is shown, and the words in levelObject stay uncovered.
    if (!before || !after || after->HPMaximum <= before->HPMaximum) co_return;
    const int more = after->HPMaximum - before->HPMaximum;
    co_await realSeconds(delay);
    setText(gain ? gain->below<Label>(Hidden::Include) : nullptr, format("{0} +{1}", localized("Text_HP"), more));
    setShown(gain, true);
}

REGISTER(HeroLevelupSlot, Component) { FIELDS(expGauge, PluseExp, levelObject, gain, targetHeroSlot, gaugeSpeed); }

} // namespace game
