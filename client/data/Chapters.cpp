/*
 * Answers which acts form a chapter and which missions belong to an act. The chapters are written
 * in the code, while the missions come from the chapter_reward table; the Initialize methods put
 * both into the shared Tables and have to run before the lookups. Missions are stored under a text
 * made of difficulty, act and county, so loading and lookup must build it in the same way.
 */
#include "client/data/Chapters.h"

#include <algorithm>

#include "client/data/Tables.h"

namespace game {

// ---- Acts ----

void GameDataTable::Initialize_ChapterInfo() {
    // The acts of a chapter must be in ascending order and not empty, because the first and last
    // act are read with front() and back(): chapter 2 gives 6 and 8.
    tables->chapterInfos = {{1, {1, 2, 3, 4, 5}}, {2, {6, 7, 8}}, {3, {9, 10, 11}}};
    for (auto& [chapter, acts] : tables->chapterInfos)
        tables->chapterLastDifficultInfos.set(chapter, DUNGEON_DIFFICULTY::HELL);
}

int GameDataTable::GetChapterFromAct(int act) const {
    // Searches the act lists of the chapters, so act 7 gives chapter 2, and act 12 is in no list
    // and throws.
    for (auto& [chapter, acts] : tables->chapterInfos)
        if (std::count(acts.begin(), acts.end(), act)) return chapter;
    throw MissingKeyError(format("[GetChapterFromAct]{0} is not found in chapterInfos(value)", act));
}

// The caller passes its own __func__, so that the error names the public method and not this
// helper.
static const std::vector<int>& actsOf(const Tables& tables, int chapter, const char* caller) {
    if (auto* acts = tables.chapterInfos.find(chapter)) return *acts;
    throw MissingKeyError(format("[{0}]{1} is not found in chapterInfos(key)", caller, chapter));
}
int GameDataTable::GetStartActFromChapter(int chapter) const { return actsOf(*tables, chapter, __func__).front(); }
int GameDataTable::GetEndActFromChapter(int chapter) const { return actsOf(*tables, chapter, __func__).back(); }

DUNGEON_DIFFICULTY GameDataTable::GetLastDifficultFromChapter(int chapter) const {
    if (auto* difficulty = tables->chapterLastDifficultInfos.find(chapter)) return *difficulty;
    throw MissingKeyError("[GetLastDifficultFromChapter] Not found chapter : " + std::to_string(chapter));
}

int GameDataTable::GetLastHellDifficultChapter() const {
    int last = 0;
    // Keeps the last match in the order of the map, which is 3 with the chapters set above. The
    // result is 0 if no chapter matches.
    for (auto& [chapter, difficulty] : tables->chapterLastDifficultInfos)
        if (difficulty == DUNGEON_DIFFICULTY::HELL) last = chapter;
    return last;
}

int GameDataTable::GetLastHellDifficultAct() const {
    // Chapter 3 ends with act 11, so the result is 11. The chapter must be a key of chapterInfos,
    // which 0 is not.
    return tables->chapterInfos.at(GetLastHellDifficultChapter()).back();
}

int GameDataTable::GetLastChapter() const {
    auto& chapters = tables->chapterLastDifficultInfos;
    return chapters.empty() ? 0 : (chapters.end() - 1)->first;
}

// ---- Missions ----

std::string CChapterRewardData::GetKey(DUNGEON_DIFFICULTY difficulty, int act, int county) {
    // The separators keep the numbers apart: act 1 with county 23 and act 12 with county 3 would
    // otherwise both end in 123.
    return enumText(difficulty) + "_" + std::to_string(act) + "_" + std::to_string(county);
}

void GameDataTable::Initialize_ChapterRewardTable() {
    announceLoad(__func__);
    eachRecord<CChapterRewardData>(*needTable("chapter_reward"),
                                   [&](auto mission) { tables->chapterRewardDatas.add(mission->KEY(), mission); });
}

Rows<CChapterRewardData> GameDataTable::GetAllChapterRewardData() const { return rowsOf(tables->chapterRewardDatas); }

Row<CChapterRewardData> GameDataTable::GetChapterRewardData(int id) const {
    // The map is keyed by text and not by id, so this walks through the missions and returns null
    // if none has the id.
    for (auto& [key, mission] : tables->chapterRewardDatas)
        if (mission->id == id) return mission;
    return nullptr;
}

Row<CChapterRewardData> GameDataTable::GetChapterRewardDataForAct(DUNGEON_DIFFICULTY difficulty, int act,
                                                                  int county) const {
    return tables->chapterRewardDatas.valueOr(CChapterRewardData::GetKey(difficulty, act, county), nullptr);
}

RECORD_FROM(CChapterRewardData, ThreeRewards) {
    FIELDS(id, difficulty, Act, County, mission_0, mission_1, mission_2, mission_3, next_mission);
}

} // namespace game
