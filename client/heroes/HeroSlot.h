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

// The card of a hero or a monster. The hero may be the player's own, another player's, lent by a friend, or a guest of
// the story.
//
// Initialize shows a hero and removes all marks from the card, so set marks afterwards. If the card already shows this
// hero and nothing about him has changed, the marks stay.
class HeroSlot : public SlotBase {
public:
    // Set by templates; all are optional.
    Ref<Sprite> rim;  // takes the colour of the star rank
    Ref<Sprite> back; // takes the colour of the element
    Ref<Stars> starSprite; // their colour shows how often the hero is awakened
    Ref<Sprite> typeSprite, attrSprite; // job and element
    Ref<Label> lvLabel; // a caption such as "Lv." beside the label `level`
    Ref<Label> transcendenceLabel;
    Ref<Label> needStoneAmount; // number of soul stones needed to summon the hero
    Ref<TextureWidget> soulStone; // icon of the soul stones that summon the hero
    Ref<Label> bossText, eliteText;
    Ref<Label> disableReason;
    Ref<Object> joinLabel, newSprite, lockSprite, disableSprite, bannedSprite, leaderMarker, arenaDeckIcon,
        heroLockIcon, representIcon, friendIcon, friendMarker;
    Ref<Object> friendInfoContainer;
    Ref<Label> friendName, friendUseRemainTime;
    Ref<Object> scenarioInfoContainer;
    Ref<Label> scenarioUseRemainTime;
    Ref<Object> heroPopupPrefab; // null: the card opens no pop-up
    std::string LevelPrefix = "LV. ";

    // ---- Showing a hero ----

    void Initialize(const Shared<BaseInformation>& hero) override; // null empties the card
    void Initialize(const Shared<FriendInformation>& lender); // shows the leader hero of a friend or guild member
    // Shows any hero of the tables. All skills have their highest level. With bTrans, the first two have the level
    // TransLevel instead.
    void Initialize(int vnum, int level, int star_rate, bool bSkill = true, bool bFriend = false,
                    bool bScenario = false, bool bTrans = false, int TransLevel = 0, int Cnum = 0);
    void Initialize_OtherUserHero(const Shared<BaseInformation>& hero);
    void InitializeMob(const Shared<SMonsterInfo>& info, bool inShowSkillLevel);
    void SetEmpty();
    void OnLocalize();

    Shared<CharacterInformation> currentInfo;
    Shared<FriendInformation> FRIEND_INFO;
    Shared<GuildMemberInformation> GUILDMEMBER_INFO;

    // Returns the hero on the card. For the player's own heroes this is the present record, which may be newer than
    // currentInfo.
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
    void SetLeader(bool on); // marks the leader of a party
    void SetLock(bool on);
    bool IS_LOCK() const;
    void SetArenaIcon(bool on);
    void SetRepresentativeIcon(bool on); // marks the player's champion, whom other players see and borrow
    void SetHeroLockIcon(bool on);
    void SetJoin(bool on); // marks a hero who is in a party
    void SetFriendMarker(bool on);
    void SetFriendOrScenarioIcon(bool on);
    void SetBanned(bool on); // a banned card ignores touches
    void SetDisable(bool bDisable, const std::string& reason = "");
    void Resetmarkers();

    // If `on` is true, the next call of Initialize shows the stars of a fully awakened hero.
    void SetForceAwaken(bool on) { bForceAwaken = on; }
    bool isMonster = false; // a monster's card never shows "MAX" in place of the level
    void SetAlwaysAvailUseForGuild(bool on) { bGuildMemberAlwaysUse = on; }
    void SetLevel(int Level);
    // Shows 1 to 6 stars. Awakened heroes have stars of another colour: 7 to 12 mean 1 to 6 stars of a hero who is
    // awakened once, 13 to 18 those of a fully awakened one.
    void SetStarMarker(int Star);

    // ---- The pop-up with all about the hero ----

    void OpenInfo(); // does nothing during the tutorial
    void OnHeroPopup();
    // The receiver gets the message "OnHeroPopupEvent" when the pop-up has opened.
    void SetHeroPopupEvent(Object* receiver) { eventReceiver = receiver; }
    bool bShowSkill = true;

    void onFrame() override;

protected:
    virtual void Show(); // fills all widgets from currentInfo, which may be null

private:
    // What the card shows of the hero. If all of this is unchanged, Initialize leaves the card as it is.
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
    // mobInfo is the monster on the card. The next call of Initialize replaces it by nextMob.
    Shared<SMonsterInfo> mobInfo, nextMob;
    bool bShowSkillLevel = false;
    // isForceAwakened: the card shows the stars of a fully awakened hero. bForceAwaken: the next Initialize will do so.
    bool isForceAwakened = false, bForceAwaken = false;
    bool bGuildMemberAlwaysUse = false;
    Ref<Object> eventReceiver;
};

Shared<CharacterInformation> heroOn(const Ref<HeroSlot>& card); // null: no card, or an empty one

} // namespace game
