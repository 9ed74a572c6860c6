#pragma once

#include <vector>

#include "client/dungeons/DungeonListBaseSlot.h"
#include "client/model/DayWatch.h"
#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Task.h"

namespace engine {
class Button;
class Grid;
class ScrollView;
class Toggle;
class Widget;
} // namespace engine

namespace game {

class GemRefinerySlot;

// The panel for element dungeons (PROP), soul dungeons (SOUL) and ambushes (GUERILLA). Each kind has five acts, one for
// each element, and a tab for each act.
class PropDungeonScript : public Component {
public:
    WORLD_TYPE dungeonType = WORLD_TYPE::PROP;

    Ref<Label> title;
    Ref<Object> propContainer; // hidden until the server has answered
    Ref<Object> propBG, guerillaBG, soulBG;

    // A tab and a lock for each act. The names of their objects begin with the act's number, for example "1_Fire".
    std::vector<Ref<Toggle>> propButtons, guerillaButtons, soulButtons;
    std::vector<Ref<Object>> propLocks, guerillaLocks, soulLocks;
    std::vector<Ref<Label>> propUnlockRemainTimeLabels;

    Ref<ScrollView> contentScrollView;
    Ref<Grid> listGrid;
    Ref<Label> dungeonName; // heading above the rows
    Ref<Object> propListBase, guerillaListBase, GemHardListBase; // rows to copy

    // Shown only for element dungeons (PROP).
    Ref<Object> myGemInfoContainer, PropDungeonUnlockInfo;
    std::vector<Ref<Object>> myGemPropIcons;
    // Both labels name the gems of the open tab, for example "Red gems".
    Ref<Label> myGemPropLabel, foundGems;
    Ref<GemRefinerySlot> gemSlot;
    Ref<Object> GemDifficultyContainer, GemDifficultyEnterInfo, GemHardEffect;
    Ref<Label> GemDifficultyLabel, GemDifficultyEnterInfoLabel;

    // Shown only for soul dungeons (SOUL).
    Ref<Object> soulCoinsContainer, mySoulInfoContainer;
    std::vector<Ref<Widget>> soulPropIcons; // in the order of PROPERTY_TYPE
    Ref<Label> soulCoinLabel, soulBattleAmountLabel;

    // Shown only for ambushes (GUERILLA).
    Ref<Object> GuerillaContainer, myGuerillaResetBtn;
    Ref<Label> myGuerillaCountLabel, myGuerillaResetCountLabel;

    // For each kind of dungeon, the number of the act that the player has entered last. -1: none.
    static inline int LastTabIndexForProp = -1, LastTabIndexForGuerilla = -1, LastTabIndexForSoul = -1;

    void Initialize(WORLD_TYPE kind); // does nothing while an earlier call is still running
    void OnToggleDungeon(Toggle* tab);
    void OnGemDungeonDiffculty();
    void OnEnterPropDungeon(DungeonListBaseSlot* slot);
    void ToLobby();
    void OnTopAgain() { UpdateSoulDungeonInfo(); }
    void ToSoulShop();

    // ---- Buying access to closed acts and further attempts (PropDungeonUnlocks.cpp) ----

    // For each act that the player has unlocked with crystals: when the act closes again. This time may have passed.
    OrderedMap<int, DateTime> unlockedPropDungeons;

    void UnlockPropDungeon(Button* lock);
    void UpdatePropDungeonInfo();
    void UpdateRemainTimes();
    Task<> UpdateGuerillaDungeonInfo();
    void OnGuerillaReset();
    void UpdateSoulDungeonInfo();

    void onFrame() override;

    DUNGEON_DIFFICULTY GemDifficulty = DUNGEON_DIFFICULTY::EASY;
    DungeonRows dungeonListInfos;
    std::vector<WorldDungeonRewardData> openActs; // all stages of dungeonType, also closed ones
    bool bInitializing = false;
    bool bFristShow = true; // true: the next tab opens without a click sound

private:
    struct Tabs {
        std::vector<Ref<Toggle>>& buttons;
        std::vector<Ref<Object>>& locks;
        int& last;
    };
    Tabs TabsOf(WORLD_TYPE kind);
    static int ActOf(const Object& tab);

    Task<> InitializeProcess();
    Task<> BeginDay(); // reloads on a new day, since other acts may be open
    void ShowKind();
    void ShowDifficulty();
    std::vector<int> ReadActs(); // returns the acts that have an open stage
    int ShowTabs(const std::vector<int>& validActs); // returns the first open act, or 0
    void Select(Toggle& tab);
    void InitMyGemInfo(int act);
    void UpdateGemDungeonEnterProp(int act);
    void InitLists(int act);

    Task<> ReadUnlocks();
    Task<> UnlockPropDungeonProcess(int act);
    Task<> GuerillaResetPorcess();

    DayWatch day;
};

} // namespace game
