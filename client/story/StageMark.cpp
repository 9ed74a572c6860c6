#include "client/story/StageMark.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "client/story/WorldMapRailContainer.h"
#include "engine/base/Format.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/Widget.h"

namespace game {

void StageMark::Initialize(const WorldMapRailContainer& act, int stage, DUNGEON_DIFFICULTY difficulty) {
    auto progress = [&](int number, DUNGEON_DIFFICULTY level) {
        return UserDataManager::Instance->GetStageInfo(WORLD_TYPE::DUNGEON, act.ACT(), number, level);
    };
    const auto here = progress(stage, difficulty);
    const bool isClear = here && here->clear, isLast = stage == 8 || difficulty == DUNGEON_DIFFICULTY::HELL;
    const bool isNext = here && !isClear && !progress(stage + 1, difficulty);
    setShown(done, !isLast && here && !isNext);
    setShown(next, isNext);
    setShown(locked, !isLast && !here && !act.CLOSED());
    setShown(last, isLast && !isNext && !act.CLOSED());
    setShown(lastLock, !here);
    setShown(starRow, here && !isNext);
    for (size_t i = 0; i < stars.size() && i < 3; i++) {
        const auto level = progress(stage, static_cast<DUNGEON_DIFFICULTY>(i));
        setShown(stars[i], level && level->clear);
    }
    for (auto& number : numbers) setText(number, std::to_string(stage));
    setText(key, format("{0}-{1}", act.ACT(), stage));
    setText(title,
            localized(GameDataTable::Instance().GetStageName(WORLD_TYPE::DUNGEON, act.ACT(), stage, difficulty)));
}

void StageMark::PlaceSign(const std::vector<Ref<Widget>>& boxes) {
    if (!sign || !sign->isActive() || signPlaces.empty()) return;
    const auto isClear = [&](const Ref<Object>& place) {
        sign->transform().setPosition(place->transform().position());
        const Rect here = Touches::screenRect(*sign);
        return std::ranges::none_of(boxes, [&](auto& box) {
            return box && box->isActive() && Touches::screenRect(*box).meets(here);
        });
    };
    const auto best = std::ranges::find_if(signPlaces, isClear);
    const Ref<Object>& chosen = best != signPlaces.end() ? *best : signPlaces.front();
    sign->transform().setPosition(chosen->transform().position());
    for (auto& place : signPlaces) setShown(place, place == chosen);
}

REGISTER(StageMark, Component) {
    FIELDS(done, next, locked, last, lastLock, numbers, stars, starRow, key, title, sign, signPlaces);
}

} // namespace game
