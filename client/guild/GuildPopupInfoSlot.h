#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Texture;
class TextureWidget;
} // namespace engine

namespace game {

class RewardSlot;
struct CGuildAttendReward;
struct CGuildContributionBuff;
struct CGuildContributionRankReward;
struct CGuildContributionReward;
struct CGuildMarkData;
struct CGuildWarReward;
struct GuildInfo;
struct RewardInfo;

// Shows a line of the guild's tables: a reward, a buff, a ranked guild or an emblem. Each template has only some of the
// widgets.
class GuildPopupInfoSlot : public Component {
public:
    Ref<Label> CountLabel;
    // The icons for the first and the second reward, named after their REWARD_TYPE. The icon "Other" is for all other
    // types.
    std::vector<Ref<Object>> rewardIcon01, rewardIcon02;
    Ref<Label> rewardValue01, rewardValue02;
    std::vector<Ref<Object>> rankIcons; // medals for the first three ranks
    std::vector<Ref<RewardSlot>> rewardSlots;
    Ref<Label> guildLevel, guildName, guildScore;
    Ref<TextureWidget> emblem;
    Ref<Object> selectedMark;

    void Initialize(const Row<CGuildAttendReward>& reward);
    void Initialize(int level, const Row<CGuildContributionBuff>& buff); // `buff` is null if the level has none
    void Initialize(const Row<CGuildContributionRankReward>& reward);
    void Initialize(const Row<CGuildContributionReward>& reward);
    void Initialize(const Row<CGuildWarReward>& reward);
    void Initialize(const Shared<GuildInfo>& guild);
    void Initialize(const Row<CGuildMarkData>& mark);
    void SetSelectedMarker(bool isSelected);

    Ref<Texture> EMBLEM() const;
    int64_t GuildID = 0;
    Row<CGuildMarkData> MARK_DATA;

private:
    static void SetRewardIcon(REWARD_TYPE type, const std::vector<Ref<Object>>& icons);
    void ShowMedal(int rank); // hides all medals if the rank has none
    void ShowRange(int rankMin, int rankMax, int percentMin, int percentMax);
    void ShowRewards(const std::vector<RewardInfo>& rewards);
    void ShowEmblem(int id);
};

} // namespace game
