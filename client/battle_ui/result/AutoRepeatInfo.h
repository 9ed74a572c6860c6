#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
} // namespace engine

namespace game {

class CharacterInformation;
class GrinderInformation;
class NewItemInformation;
class RuneInformation;
struct ReceivedReward;

// The rewards of repeated battles so far, and the panel that shows them. The totals are static and last until Clear. A
// panel reads them once, when it starts.
class AutoRepeatInfo : public Component {
public:
    struct Total {
        // Position in the panel's list: the highest number is at the top.
        int order = 0;
        int count = 0;
    };
    static inline int PlayRepeatCount = 0, PlayRepeatWin = 0; // finished battles; PlayRepeatWin: those that were won
    static inline int ItemIdx = 0; // the highest Total::order so far
    static inline bool bHide = false; // the stop button is hidden until the inventory closes
    static inline OrderedMap<REWARD_TYPE, Total> TotalRewardInfo;
    static inline OrderedMap<std::string, Total> TotalHeroRewardInfo, TotalItemRewardInfo, TotalGrinderRewardInfo,
        TotalRuneRewardInfo, TotalGemRewardInfo; // the keys come from MakeKey

    static void Clear();
    static void Add(const ReceivedReward& reward);
    static void AddReward(REWARD_TYPE type, int Count);
    static void AddHeroReward(const CharacterInformation& hero);
    static void AddItemReward(const NewItemInformation& item);
    static void AddGrinderReward(const GrinderInformation& grinder);
    static void AddRuneReward(const RuneInformation& rune);
    static void AddGemReward(REWARD_TYPE type, const std::string& grade, int count);
    static std::string MakeKey(const CharacterInformation& hero);
    static std::string MakeKey(const NewItemInformation& item);
    static std::string MakeKey(const GrinderInformation& grinder);
    static std::string MakeKey(const RuneInformation& rune);
    static std::string MakeKey(REWARD_TYPE type, const std::string& grade);

    // ---- The panel ----

    Ref<Label> PlayInfo, KeyInfo;
    Ref<Grid> GridObj;
    Ref<Object> InfoObj; // a line with a label; copied for each reward
    Ref<Object> DropWidgets, OpenButtonObj; // DropWidgets: the rewards; OpenButtonObj shows them

    struct ItemReardInfo {
        int id = 0;
        ITEM_TYPE type{};
        ITEM_GRADE grade{};
        int star_rate = 0;
        int count = 0;
        std::string TypeLockey() const;
        std::string GradeLocKey() const;
    };
    std::vector<ItemReardInfo> itemlist;
    static bool CompareStar(const ItemReardInfo& one, const ItemReardInfo& other); // more stars first, then by grade
    static bool CompareGrade(const ItemReardInfo& one, const ItemReardInfo& other);

    void OnOpenButton();
    void OnCloseButton();

    void onStarted() override;

private:
    void ShowKeys();
    void ShowRewards();
    void AddLine(int order, const char* section, const std::string& text);
};

} // namespace game
