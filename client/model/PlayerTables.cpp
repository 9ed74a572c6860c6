#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"

// Members of GameDataTable that need the player's data or the server's time.
namespace game {

bool GameDataTable::GetDataTableFromServer(const std::string& csvName, std::string& result) const {
    auto* player = UserDataManager::Instance.get();
    const std::string* text = player && player->csv_tables ? player->csv_tables->find(csvName) : nullptr;
    result = text ? *text : "";
    return text != nullptr;
}

Shared<CharacterStatInfo> GameDataTable::GetCharacterInfoFromSlotID(int64_t slotId) const {
    auto* player = UserDataManager::Instance.get();
    auto* hero = player && player->charInfo ? player->charInfo->find(slotId) : nullptr;
    return hero ? GetCharacterInfo((*hero)->star_rate, (*hero)->vnum, (*hero)->level, false) : nullptr;
}

// ---- When dungeons close ----

// Returns the time at which `stage` closes. Returns the minimum date if it is closed at `now`.
static DateTime endOfOpening(const WorldDungeonRewardData& stage, DateTime now) {
    const DateTime last = stage.close_date_str.empty() ? DateTime::max() : stage.close_date();
    if (now < stage.open_date() || now > last) return DateTime::min();

    auto opensOn = [&](DateTime day) {
        return std::count(stage.open_day.begin(), stage.open_day.end(), static_cast<int>(day.weekday())) > 0;
    };
    std::vector<TimeSpan> times = {stage.open_time01(), stage.open_time02(), stage.open_time03(), stage.open_time04(),
                                   stage.open_time05()};
    std::erase(times, TimeSpan::min());
    const DateTime today = now.date();
    if (times.empty()) { // open for whole days
        if (stage.open_day.size() >= 7) return last;
        return opensOn(today) ? std::min(last, today.addDays(1)) : DateTime::min();
    }
    DateTime end = DateTime::min();
    for (DateTime day : {today.addDays(-1), today}) // an opening may last past midnight
        for (TimeSpan time : times) {
            DateTime start = day + time, close = start.addMinutes(stage.open_min);
            if (opensOn(day) && start <= now && now < close) end = std::max(end, std::min(close, last));
        }
    return end;
}

DateTime GameDataTable::GetDungeonCloseDate(WORLD_TYPE world) const {
    using enum WORLD_TYPE;
    for (auto open : {DUNGEON, PROP, GOLDENCAT, ARENA_OFFENSE, SOUL, EXAM})
        if (world == open) return DateTime::max();
    DateTime end = DateTime::min();
    for (auto& stage : GetDungeonInfos(world)) end = std::max(end, endOfOpening(stage, UserDataManager::Now()));
    return end;
}

} // namespace game
