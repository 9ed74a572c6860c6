/*
 * Shows the state of one stage on the map, and places its sign where it covers the least.
 * Initialize() derives the state from the player's progress in this stage and the following one.
 * PlaceSign() tries each place by moving the sign there and measuring it on the screen, so it has
 * to set the final position at the end.
 */
#include "client/story/StageMark.h"

#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "client/story/WorldMapRailContainer.h"
#include "engine/base/Format.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/UIRoot.h"
#include "engine/widgets/Widget.h"

namespace game {

void StageMark::Initialize(const WorldMapRailContainer& act, int stage, DUNGEON_DIFFICULTY difficulty) {
    auto progress = [&](int number, DUNGEON_DIFFICULTY level) {
        return user().GetStageInfo(WORLD_TYPE::DUNGEON, act.ACT(), number, level);
    };
    const auto here = progress(stage, difficulty);
    const bool isClear = here && here->clear,
               isLast = stage == Constants::DUNGEON_STAGE_MAX || difficulty == DUNGEON_DIFFICULTY::HELL;
    // The next stage to play is one that has progress but isn't won, while the stage after it has
    // no progress. If stage 5 isn't won but stage 6 has progress, stage 5 gets the `done` mark
    // instead.
    const bool isNext = here && !isClear && !progress(stage + 1, difficulty);
    setShown(done, !isLast && here && !isNext);
    setShown(next, isNext);
    setShown(locked, !isLast && !here);
    setShown(last, isLast && !isNext);
    setShown(lastLock, !here);
    setShown(starRow, here && !isNext);
    // The index is used as the difficulty, so the stars show the wins at all three difficulties,
    // whichever one the map displays.
    for (size_t i = 0; i < stars.size() && i < 3; i++) {
        const auto level = progress(stage, static_cast<DUNGEON_DIFFICULTY>(i));
        setShown(stars[i], level && level->clear);
    }
    for (auto& number : numbers) setText(number, std::to_string(stage));
    setText(key, format("{0}-{1}", act.ACT(), stage));
    setText(title,
            localized(GameDataTable::Instance().GetStageName(WORLD_TYPE::DUNGEON, act.ACT(), stage, difficulty)));
}

void StageMark::PlaceSign(const std::vector<Ref<Widget>>& boxes, const std::vector<Ref<Widget>>& marks) {
    if (!sign || !sign->isActive()) return;
    // The sign floats up and down. The whole area of this movement is tested, so that the sign doesn't jump between
    // positions.
    const Object& floating = *sign->object().parent();
    const float pixels = UIRoot::pixelsFor(floating), height = floating.transform().localPosition().y * pixels;
    constexpr float floatHeight = 6; // UI units; the template's TweenPosition moves the sign by this much
    const auto covered = [&](const Object& place) {
        sign->transform().setPosition(place.transform().position());
        Rect here = Touches::screenRect(*sign);
        // Taking away the present offset gives the rest position, so the result doesn't depend on
        // the moment of the call. At 2 pixels per unit and an offset of 3 units, y drops by 6 and
        // the height grows by 12.
        here.y -= height;
        here.height += floatHeight * pixels;
        const auto isCovered = [&](auto& other) {
            return other && other->isActive() && &other->object() != &object() &&
                   Touches::screenRect(*other).meets(here);
        };
        // Pairs are compared by their first number, and by the second only if the first ones are
        // equal. A place that covers no box and three marks, (0, 3), thus beats one that covers a
        // single box, (1, 0).
        return std::pair(std::ranges::count_if(boxes, isCovered), std::ranges::count_if(marks, isCovered));
    };
    const auto now = std::ranges::find_if(signPlaces, [](auto& place) { return place->isShown(); });
    // Without a shown place to start from, the sign stays where it is, as nothing has moved it
    // yet.
    if (now == signPlaces.end()) return;
    Ref<Object> best = *now; // the sign moves only to a better position
    for (auto& place : signPlaces)
        if (covered(*place) < covered(*best)) best = place;
    // covered() has left the sign at the place it tested last, so the position must be set even if
    // the best place is still the old one.
    sign->transform().setPosition(best->transform().position());
    for (auto& place : signPlaces) setShown(place, place == best);
}

REGISTER(StageMark, Component) {
    FIELDS(done, next, locked, last, lastLock, numbers, stars, starRow, key, title, sign, signPlaces);
}

} // namespace game
