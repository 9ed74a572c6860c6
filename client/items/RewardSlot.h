#pragma once

#include <string>

#include "client/data/Drops.h"
#include "client/records/RewardInfo.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Sprite;
class Stars;
class TextureWidget;
} // namespace engine

namespace game {

class CharacterInformation;
class NewItemInformation;
class RuneInformation;
struct CItemPerData;
struct ReceivedReward;

// Shows a reward of any kind: icon, stars and amount. A touch opens a pop-up about it.
class RewardSlot : public Component {
public:
    // Set by templates; all are optional.
    Ref<TextureWidget> rewardIcon;
    Ref<Stars> StarSprite; // for heroes and items
    Ref<Sprite> rim;        // takes the colour of the star rank
    Ref<Label> amountLabel;
    Ref<Object> heroPopupPrefab, etcPopupPrefab;
    Ref<Object> itemPopupPrefab, runePopupPrefab;         // for random items and runes: show what the player can get
    Ref<Object> ownItemPopupPrefab, ownRunePopupPrefab; // for items and runes whose stats are known

    // The meaning of the values depends on the kind of reward: see client/data/RewardKinds.cpp.
    void Initialize(REWARD_TYPE reward, const std::string& value0, const std::string& value1, bool bMail = false);
    void Initialize(REWARD_TYPE type1, const std::string& type2, const std::string& type3, int count);
    void Initialize(const CWorldDropData& drop, WORLD_TYPE world); // what a stage can drop
    void Initialize(const Shared<NewItemInformation>& item);
    void Initialize(const Shared<RuneInformation>& rune);
    void Initialize(const ReceivedReward& reward);
    void ShowRange(); // shows "5-10" or "500+" if the amount of the drop varies

    bool IS_HERO() const { return rewardType == REWARD_TYPE::HERO; }
    bool IS_ITEM() const { return rewardType == REWARD_TYPE::ITEM; }
    bool IS_RUNE() const { return rewardType == REWARD_TYPE::RUNE; }
    bool IS_GRINDER() const { return rewardType == REWARD_TYPE::GRINDER; }
    Shared<CharacterInformation> GET_HERO() const; // a hero record for the pop-up; null for other rewards
    Row<CItemPerData> GET_ITEM() const; // what a random item can be: stars, grades, sets; null: not a random item
    Shared<NewItemInformation> GetNewItemInformation() const;

    void RewardInfoPopup();
    void onFrame() override;

    REWARD_TYPE rewardType{};
    std::string rewardValue0, rewardValue1;

private:
    void Show(const CWorldDropData& drop, WORLD_TYPE world, int count, std::string icon);
    std::string AmountText() const;
    void ShowStars();
    void RewardTextureUpdate();

    CWorldDropData rewardInfo;
    WORLD_TYPE Worldtype{};
    int amount = 0;
    std::string path; // path of the icon
    Shared<CharacterInformation> ownHero;
    Shared<NewItemInformation> ownItem;
    Shared<RuneInformation> ownRune;
};

} // namespace game
