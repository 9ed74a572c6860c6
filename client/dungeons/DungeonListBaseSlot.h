#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "client/data/Stages.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
class TextureWidget;
} // namespace engine

namespace game {

struct CharacterStatInfo;

// A stage in the list of a dungeon: its name, its strongest monster, and whether it is open and cleared.
class DungeonListBaseSlot : public Component {
public:
    WorldDungeonRewardData dungeonData; // act is 0 while the stage is closed

    // Each of these may be missing in the template.
    Ref<Label> dungeonTitle, titleShadow, floor;
    Ref<Label> difficulty; // for example "[Novice]"
    Ref<Label> difficultyTitle; // the gems that can be won, for example "Red gems"
    Ref<Object> disable, clear, lockBtn;
    Ref<TextureWidget> face;
    Ref<Sprite> star, awakenStar, awakenTwoLevelStar;
    Ref<Object> typeMelee, typeHealer, typeRange, typeSupport, typeTanker;
    Ref<Object> attrFire, attrWater, attrForest, attrLight, attrDark;
    std::string face_path;

    void Initialize(const WorldDungeonRewardData& stage);
    bool Enter() const; // opens the panel of the battle, or tells why the stage is closed and returns false

    // Returns the strongest monster of the last zone, or null if it has none.
    static Shared<CharacterStatInfo> GetBestMob(const WorldDungeonRewardData& stage);

    void Resetmarkers();
    void ResetTypeMarker(JOB_TYPE job);
    void ResetPropertyMarker(PROPERTY_TYPE element);
    void SetStarMarker(int stars); // 1 to 6: not awakened; 7 to 12: awakened; 13 to 18: awakened twice

private:
    void ShowDifficulty(PROPERTY_TYPE element);
    void ShowProgress();
};

// A list of stages on a panel. Each row is a copy of a hidden row of the template.
struct DungeonRows {
    std::vector<Ref<DungeonListBaseSlot>> slots;

    void Clear();
    void Add(const Ref<Object>& row, const WorldDungeonRewardData& stage);
    std::string Name() const; // the name of the dungeon, which all rows share
    static void Arrange(const Ref<Grid>& grid, const Ref<ScrollView>& view); // makes as many columns as fit
};

} // namespace game
