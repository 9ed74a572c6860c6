#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class Button;
class Grid;
class Label;
class ScrollView;
class Sprite;
class Toggle;
} // namespace engine

namespace game {

class HellDungeonScript;
class ItemSetInfoSlot;
class RewardSummaryScript;
class RuneTypeInfoSlot;
class WorldMapGrid;
struct ChapterMissionInformation;

// The panel over the story's map. It holds the chosen chapter, act and difficulty, and shows what the act's stages can
// drop. The map (WorldMapGrid) shows this choice, and changes it when the player scrolls to another act.
class WorldInfoScript : public Component {
public:
    // Set by the template; all are optional.
    Ref<Label> stageNameLabel;
    std::vector<Ref<Object>> stars; // one for each difficulty; shown if the whole act is won at this difficulty
    std::vector<Color> difficulty_colors;
    Ref<Object> chapterReward, chapterRewardNew;
    Ref<RewardSummaryScript> RewardSummary;
    Ref<Object> dropInfoObject;
    Ref<ItemSetInfoSlot> setSlot;
    Ref<RuneTypeInfoSlot> runeTypeSlot;
    Ref<ScrollView> setScroll;
    Ref<Grid> setGrid;
    Ref<Sprite> setBG;
    std::vector<Ref<Toggle>> chapterToggles; // their names end with the chapter: "Chapter_1"
    std::vector<Ref<Object>> chapterObjects;
    Ref<Label> chapterLabel;
    std::vector<Ref<Toggle>> difficultyToggles;
    Ref<HellDungeonScript> hellDungeonScript;
    Ref<WorldMapGrid> worldMapGrid;

    WORLD_TYPE WORLD() const { return world; }
    int CHAPTER() const { return chapter; }
    int NextChapter() const; // the next chapter that has stages; after the last chapter, the first one
    int ACT() const { return act; }
    DUNGEON_DIFFICULTY DIFFICULT() const { return difficult; }

    void Initialize(); // called each time the map is shown
    void SetChapter(int chapter);
    void SetAct(int Act);
    void SetDiffcult(DUNGEON_DIFFICULTY _diffcult, bool changeToggle);
    void SetChapterLabel();
    void UpdateActDifficulty(); // shows all that depends on act and difficulty
    void UpdateSetDropInfo();
    void IntializeStars();
    bool CheckAndShowChapterReward(); // shows the act's mission; false if it has none
    static bool CheckChapterRewardNew(const Shared<ChapterMissionInformation>& info);
    static bool IsAllStageCleared(WORLD_TYPE world, int act, DUNGEON_DIFFICULTY difficult);
    static std::string ActName(int act); // the act's name; acts that the game does not have yet share one name

    void OpenHellDungeon();
    void CloseHellDungeon();
    void OpenWorldDropInfo();
    void OnStories();
    void OnTown();
    void OnLeft();
    void OnRight();
    void OnChapterReward();
    void OnChapterChange();
    void OnChapterToggle(Toggle* toggle);
    void OnSelectDifficulty();
    void OnSelectDifficultyEasy(Toggle* toggle) { OnDifficulty(toggle, DUNGEON_DIFFICULTY::EASY); }
    void OnSelectDifficultyHard(Toggle* toggle) { OnDifficulty(toggle, DUNGEON_DIFFICULTY::HARD); }
    void OnSelectDifficultyHell(Toggle* toggle) { OnDifficulty(toggle, DUNGEON_DIFFICULTY::HELL); }

    void onEnabled() override;
    void onStarted() override;
    void onDisabled() override;
    void OnTopAgain(); // called when the screens above have closed; the mission may have progressed meanwhile
    void ChangeDifficulty(DUNGEON_DIFFICULTY to, bool changeToggle);

private:
    void FindGrid();
    void RebuildMap();
    void OnDifficulty(const Toggle* toggle, DUNGEON_DIFFICULTY to);
    void ChangeChapter(int to);

    const WORLD_TYPE world = WORLD_TYPE::DUNGEON;
    int chapter = 1, act = 1;
    DUNGEON_DIFFICULTY difficult = DUNGEON_DIFFICULTY::EASY;
    int LASTCHAPTER = 0, LASTHELLACT = 0;
    std::vector<Ref<Object>> dropInfoSlotList;
};

} // namespace game
