#pragma once

#include <string>

#include "client/records/CharacterInformation.h"
#include "client/ui/SlotBase.h"
#include "engine/base/Vector.h"
#include "engine/core/Task.h"

namespace game {

struct FriendInformation;
struct GuildMemberInformation;
struct SMonsterInfo;

// The card of a hero: of the player, of another player, of a friend who lends it, of the story, or of a monster.
//
// Initialize shows a hero and takes all marks off the card, so set marks afterwards. If the card shows that hero
// already and nothing about it has changed, Initialize does nothing and the marks stay.
class HeroSlot : public SlotBase {
public:
    // Set by templates; all are optional.
    Ref<Sprite> rim;  // takes the colour of the star rank
    Ref<Sprite> back; // takes the colour of the element
    Ref<Stars> starSprite; // their colour tells how far the hero is awakened
    Ref<Sprite> typeSprite, attrSprite; // job and element
    Ref<Label> lvLabel; // coloured like `level`
    Ref<Label> transcendenceLabel;
    Ref<Label> needStoneAmount;
    Ref<TextureWidget> soulStone; // shown with needStoneAmount
    Ref<Label> bossText, eliteText;
    Ref<Label> disableReason;
    Ref<Object> joinLabel, newSprite, lockSprite, disableSprite, bannedSprite, leaderMarker, arenaDeckIcon,
        heroLockIcon, representIcon, friendIcon, friendMarker;
    Ref<Object> friendInfoContainer;
    Ref<Label> friendName, friendUseRemainTime;
    Ref<Object> scenarioInfoContainer;
    Ref<Label> scenarioUseRemainTime;
    Ref<Object> heroPopupPrefab; // without it the card opens no pop-up
    std::string LevelPrefix = "LV. ";

    // ---- Showing a hero ----

    void Initialize(const Shared<BaseInformation>& hero) override; // null empties the card
    void Initialize(const Shared<FriendInformation>& lender); // the leader hero of a friend or guild member
    // Any hero of the tables, with all skills at their highest level. bTrans: the first two have the level TransLevel.
    void Initialize(int vnum, int level, int star_rate, bool bSkill = true, bool bFriend = false,
                    bool bScenario = false, bool bTrans = false, int TransLevel = 0, int Cnum = 0);
    void Initialize_OtherUserHero(const Shared<BaseInformation>& hero);
    void InitializeMob(const Shared<SMonsterInfo>& info, bool inShowSkillLevel);
    void SetEmpty();
    void OnLocalize();

    Shared<CharacterInformation> currentInfo;
    Shared<FriendInformation> FRIEND_INFO;
    Shared<GuildMemberInformation> GUILDMEMBER_INFO;

    // The hero behind the card. Of the player's heroes it is the present record, which may be newer than currentInfo.
    Shared<CharacterInformation> GetCharacterInformation() const;
    bool isEmpty() const override { return !currentInfo || SlotBase::isEmpty(); }
    bool IS_FRIEND() const;
    int64_t FRIEND_GUID() const;
    bool IS_GUILD() const { return GUILDMEMBER_INFO != nullptr; }
    int64_t GUILDMEMBER_GUID() const;
    bool IS_SCENARIO() const;
    bool IS_OTHERUSERHERO = false;

    // ---- Marks ----

    void SetNew(bool on);
    void SetLeader(bool on); // of a party
    void SetLock(bool on);
    bool IS_LOCK() const;
    void SetArenaIcon(bool on);
    void SetRepresentativeIcon(bool on); // the player's champion
    void SetHeroLockIcon(bool on);
    void SetJoin(bool on); // is in a party
    void SetFriendMarker(bool on);
    void SetFriendOrScenarioIcon(bool on);
    void SetBanned(bool on); // the card takes no touches either
    void SetDisable(bool bDisable, const std::string& reason = "");
    void Resetmarkers();

    void SetForceAwaken(bool on) { bForceAwaken = on; } // of the next hero, whatever its stars are
    bool isMonster = false; // its level has no end, so it never reads "MAX"
    void SetAlwaysAvailUseForGuild(bool on) { bGuildMemberAlwaysUse = on; }
    void SetLevel(int Level);
    // 1 to 6 are stars, 7 to 12 those of a hero that is awakened once, higher ones of a hero that is fully awakened.
    void SetStarMarker(int Star);

    // ---- The pop-up with all about the hero ----

    void OpenInfo(); // not during the tutorial
    void OnHeroPopup();
    void SetHeroPopupEvent(Object* receiver) { eventReceiver = receiver; } // gets "OnHeroPopupEvent" with the pop-up
    bool bShowSkill = true;

    void onFrame() override;

protected:
    virtual void Show(); // fills all widgets from currentInfo, which may be null

private:
    // What of the hero the card shows.
    struct HeroSlotData {
        int vnum = 0, level = 0, star = 0, transLevel = 0, cnum = 0;
        CostumeState style{};
        bool operator==(const HeroSlotData&) const = default;
    };
    static HeroSlotData dataOf(const CharacterInformation& hero);

    void ShowHero();
    void ShowFace();
    void UpdateFriendInfo();
    void UpdateScenarioInfo();
    bool ShowRemainTime(const Ref<Label>& label, DateTime until);
    Task<> ProcessHeroPopup();

    HeroSlotData slotData;
    Shared<SMonsterInfo> mobInfo, nextMob; // on the card; for the next Initialize
    bool bShowSkillLevel = false;
    bool isForceAwakened = false, bForceAwaken = false; // likewise
    bool bGuildMemberAlwaysUse = false;
    Ref<Object> eventReceiver;
};

Shared<CharacterInformation> heroOn(const Ref<HeroSlot>& card); // null: no card, or an empty one

} // namespace game
