/*
 * Shows one hero, lent hero, story guest or monster on a card. The different Initialize methods
 * turn their input into a CharacterInformation and meet in the one that takes a BaseInformation,
 * which stores the record, resets the marks and calls Show. Values such as nextMob, bForceAwaken
 * and the lender have to be set before that call, marks and eventReceiver after it. onFrame then
 * keeps the face, the lender's data and the waiting times up to date. A press leads through
 * OnHeroPopup to a task that gathers the data for the pop-up.
 */
#include "client/heroes/HeroSlot.h"

#include <algorithm>

#include "client/assets/LoadFaceIcons.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Monsters.h"
#include "client/data/Skills.h"
#include "client/heroes/HeroPopupInfo.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/GuildInfo.h"
#include "client/ui/HeroMarks.h"
#include "client/ui/InfoPopup.h"
#include "client/ui/NameLabel.h"
#include "engine/core/Object.h"
#include "engine/core/Template.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Stars.h"

namespace game {

// ---- Showing a hero ----

HeroSlot::HeroSlotData HeroSlot::dataOf(const CharacterInformation& hero) {
    // A copy of the values that decide whether the card must be drawn again. A record can change
    // in place, so comparing pointers wouldn't notice a new level.
    return {hero.vnum, hero.level, hero.star_rate, hero.trans_level, hero.cnum, hero.show_style};
}

// A null record empties the card; a record of another type than CharacterInformation throws. An
// unchanged hero returns early and keeps his marks and eventReceiver, which makes repeated calls
// cheap.
void HeroSlot::Initialize(const Shared<BaseInformation>& record) {
    auto hero = std::dynamic_pointer_cast<CharacterInformation>(record);
    if (record && !hero) throw ArgumentError("A hero card shows heroes only");
    if (!hero) return SetEmpty();
    const auto isNamed = [&] { // whether the name on the card is in the player's present language
        return !displayName || displayName->text == localized(hero->proto()->NAME());
    };
    // Changes in the record that dataOf doesn't copy don't cause a redraw here. A pending
    // bForceAwaken does, as it alters the stars.
    if (hero == currentInfo && dataOf(*hero) == slotData && !bForceAwaken && isNamed()) {
        if (!hero->bNewItem) SetNew(false); // the player has seen the hero meanwhile
        return;
    }

    // Whoever wants the message "OnHeroPopupEvent" has to register again after each new hero.
    eventReceiver = nullptr;
    // The lender set by a caller survives only if the record is a CharacterInformationFriend.
    // Otherwise the lender of the card's last hero would stick to this one.
    if (!std::dynamic_pointer_cast<CharacterInformationFriend>(hero)) {
        FRIEND_INFO = nullptr;
        GUILDMEMBER_INFO = nullptr;
    }
    // Both values hold for one hero only. Taking them out here keeps the next hero from being
    // shown as a monster or as awakened.
    mobInfo = std::exchange(nextMob, nullptr);
    isForceAwakened = std::exchange(bForceAwaken, false);
    currentInfo = hero;
    slotData = dataOf(*hero);
    UID = hero->id;
    // Precedes Show, because Show may disable a guild member's card again.
    Resetmarkers();
    Show();
}

// Sets at most one of the two lender fields, so a guild member never counts as a friend. A null
// lender empties the card.
void HeroSlot::Initialize(const Shared<FriendInformation>& lender) {
    GUILDMEMBER_INFO = std::dynamic_pointer_cast<GuildMemberInformation>(lender);
    FRIEND_INFO = GUILDMEMBER_INFO ? nullptr : lender;
    Initialize(Shared<BaseInformation>(lender ? lender->leaderInfo : nullptr));
}

// Builds a record for a hero who needn't exist in the player's data. bFriend wins over bScenario
// if both are set.
void HeroSlot::Initialize(int vnum, int level, int star_rate, bool bSkill, bool bFriend, bool bScenario, bool bTrans,
                          int TransLevel, int Cnum) {
    Shared<CharacterInformation> hero;
    if (bFriend) {
        hero = make<CharacterInformationFriend>();
        GUILDMEMBER_INFO = nullptr;
        // An empty lender is enough for IS_FRIEND() to be true, so the card gets the marks of a
        // friend's hero.
        FRIEND_INFO = make<FriendInformation>();
    } else if (bScenario) {
        hero = make<CharacterInformationScenario>();
    } else {
        hero = make<CharacterInformation>();
    }
    hero->vnum = vnum;
    hero->level = level;
    hero->star_rate = star_rate;
    hero->trans_level = TransLevel;
    hero->cnum = Cnum;
    constexpr int firstMonster = 900'000; // units from this number on are monsters, whose skills can't be raised
    if (auto skills = vnum < firstMonster ? GameDataTable::Instance().GetSkillSlotInfo(vnum) : nullptr) {
        hero->skill_max_level_0 = skills->active_max_0;
        hero->skill_max_level_1 = skills->active_max_1;
        // The first two skills stand at their maximum, or with bTrans at TransLevel: a TransLevel
        // of 3 with a maximum of 5 gives 3 of 5. The other skills stand at their maximum in both
        // cases.
        hero->skill_level_0 = bTrans ? TransLevel : skills->active_max_0;
        hero->skill_level_1 = bTrans ? TransLevel : skills->active_max_1;
        hero->skill_level_2 = hero->skill_max_level_2 = skills->active_max_2;
        hero->passive_level = hero->passive_max_level = skills->passive_max;
        hero->leader_level = hero->leader_max_level = skills->leader_max;
    }
    bShowSkill = bSkill;
    Initialize(Shared<BaseInformation>(hero));
}

// The flag makes GetCharacterInformation return the given record instead of looking up its id
// among the player's own heroes. No Initialize method clears it, so it also holds for heroes set
// later.
void HeroSlot::Initialize_OtherUserHero(const Shared<BaseInformation>& hero) {
    IS_OTHERUSERHERO = true;
    Initialize(hero);
}

// Dresses the monster up as a hero record, so that it takes the same path as a hero. `info` and
// its statInfo must not be null. The record is new on each call, so the early return in Initialize
// never applies.
void HeroSlot::InitializeMob(const Shared<SMonsterInfo>& info, bool inShowSkillLevel) {
    auto hero = make<CharacterInformation>();
    hero->vnum = info->statInfo->No;
    hero->level = info->statInfo->LEVEL;
    hero->star_rate = info->statInfo->STAR_RATE;
    bShowSkillLevel = inShowSkillLevel;
    bForceAwaken = info->monsterType == MonsterType::Elite || info->monsterType == MonsterType::Boss;
    nextMob = info;
    Initialize(Shared<BaseInformation>(hero));
}

// Clears the lender and the monster too, since Show draws their marks even without a hero.
void HeroSlot::SetEmpty() {
    UID = 0;
    currentInfo = nullptr;
    FRIEND_INFO = nullptr;
    GUILDMEMBER_INFO = nullptr;
    mobInfo = nullptr;
    isForceAwakened = false;
    Resetmarkers();
    Show();
}

void HeroSlot::OnLocalize() {
    // Calls Show directly, as Initialize would also reset the marks.
    if (currentInfo) Show();
}

// Draws the whole card from the stored fields. Parts that need a hero are hidden on an empty card,
// and ShowHero runs only if there is one. The last two calls also run for an empty card, to hide
// the containers of a former guest or lender.
void HeroSlot::Show() {
    const bool shows = currentInfo != nullptr;
    for (const Ref<Component>& part :
         {Ref<Component>(displayName), Ref<Component>(level), Ref<Component>(lvLabel), Ref<Component>(portrait),
          Ref<Component>(star), Ref<Component>(rim), Ref<Component>(back), Ref<Component>(typeSprite),
          Ref<Component>(attrSprite), Ref<Component>(starSprite)})
        setShown(part, shows);
    setShown(soulStone, shows && needStoneAmount);
    setShown(transcendenceLabel, shows && currentInfo->trans_level != 0);
    setShown(bossText, mobInfo && mobInfo->monsterType == MonsterType::Boss);
    setShown(eliteText, mobInfo && mobInfo->monsterType == MonsterType::Elite);
    SetNew(shows && currentInfo->bNewItem);
    if (shows) ShowHero();
    UpdateScenarioInfo();
    UpdateFriendInfo();
}

void HeroSlot::ShowHero() {
    const CharacterInformation& hero = *currentInfo;
    auto kind = hero.proto();
    setText(displayName, localized(kind->NAME()));
    SetLevel(hero.LEVEL());
    // The player's own record can be newer than the one on the card, so its transcendence decides
    // the colors. The card's record serves if none is found.
    auto owned = GetCharacterInformation();
    const bool transcended = (owned ? *owned : hero).trans_level != 0;
    for (Label* label : {level.get(), lvLabel.get()}) {
        if (!label) continue;
        label->color = transcended ? themeColor("levelHigh") : themeColor("level");
        label->lowerColor = transcended ? themeColor("levelHighLow") : themeColor("levelLow");
    }
    setText(transcendenceLabel, std::to_string(hero.trans_level));
    // Each star takes 32 units, so 5 stars make the row 160 wide.
    with(star, [&](Sprite& row) { row.width = 32 * hero.star_rate; });
    // Packs the stars and the awakening into one number for SetStarMarker, 6 per step and at most
    // 12. 5 stars awakened once give 11. The steps must equal MAX_STARS, by which SetStarMarker
    // divides.
    SetStarMarker(hero.star_rate + (isTranscendedForm(hero.vnum) ? 12 : std::min(6 * kind->Awaken, 12)));
    setColor(rim, themeColor(format("rank{0}", std::clamp(hero.star_rate, 1, Constants::MAX_STARS))));
    setColor(back, elementColor(kind->Prop));
    setSprite(attrSprite, elementSprite(kind->Prop));
    setSprite(typeSprite, jobSprite(kind->Job));
    // A job without a picture hides the sprite.
    setShown(typeSprite, !std::string_view(jobSprite(kind->Job)).empty());
    if (needStoneAmount) {
        // The element is used as the index, so the names must keep the order of the enum, with one
        // entry for each value.
        static const char* const stones[] = {"", "blue", "red", "green", "light", "dark"}; // by PROPERTY_TYPE
        const std::string name = std::string("soulstone_") + stones[static_cast<size_t>(kind->Prop)];
        setTexture(soulStone, LoadFaceIcons().GetIcon(name));
        auto* player = UserDataManager::Instance.get();
        setText(needStoneAmount, std::to_string(player ? player->GetNeedSoulStoneCount(hero.vnum) : 0));
    }
    // ShowFace loads a face only while the portrait has no texture, so the old one must go first.
    setTexture(portrait, nullptr);
    ShowFace();
}

// Called from onFrame as well, so a face that isn't there at first is asked for again until there
// is a texture.
void HeroSlot::ShowFace() {
    if (currentInfo && portrait && !portrait->texture) portrait->texture = LoadFaceIcons().GetFace(currentInfo->FACE());
}

// Changes the text only, not the record, so the level-up animation can show a level before the
// record has it. Monsters show their number even at a high level, heroes "MAX" from MAX_LEVEL()
// on.
void HeroSlot::SetLevel(int Level) {
    if (!currentInfo) return;
    const bool isHighest = !isMonster && !mobInfo && Level >= currentInfo->MAX_LEVEL();
    setText(level, LevelPrefix + (isHighest ? "MAX" : std::to_string(Level)));
}

// Splits the packed number into a picture and a count. If MAX_STARS is 6, 11 gives (11 - 1) / 6 =
// 1, the awakened picture, and 11 - 6 = 5 stars. Subtracting 1 first keeps a full row of 6 in its
// own step. With 0 stars the row is hidden.
void HeroSlot::SetStarMarker(int Star) {
    Stars* row = starSprite.get();
    if (!row) return;
    // Lifts a plain row by two steps for an elite or boss: 5 becomes 17, which is 5 radiant stars.
    // A row that is already awakened stays as it is.
    if (Star <= Constants::MAX_STARS && isForceAwakened) Star += 12;
    const int awakened = std::clamp((Star - 1) / Constants::MAX_STARS, 0, 2);
    static const char* const pictures[] = {"star", "star.awakened", "star.radiant"};
    row->name = pictures[awakened];
    row->count = Star - awakened * Constants::MAX_STARS;
    row->object().show(row->count > 0);
}

// ---- Marks ----

void HeroSlot::SetNew(bool on) { setShown(newSprite, on); }
// Turning the crown off doesn't bring the "new" mark back.
void HeroSlot::SetLeader(bool on) {
    setShown(leaderMarker, on);
    if (on) setShown(newSprite, false); // the "new" mark would cover the leader's crown
}
void HeroSlot::SetLock(bool on) { setShown(lockSprite, on); }
// The sprite itself holds the state, so a card without a lockSprite never counts as locked.
bool HeroSlot::IS_LOCK() const { return lockSprite && lockSprite->isShown(); }
void HeroSlot::SetArenaIcon(bool on) { setShown(arenaDeckIcon, on); }
void HeroSlot::SetRepresentativeIcon(bool on) { setShown(representIcon, on); }
void HeroSlot::SetHeroLockIcon(bool on) { setShown(heroLockIcon, on); }
void HeroSlot::SetJoin(bool on) { setShown(joinLabel, on); }
void HeroSlot::SetFriendMarker(bool on) { setShown(friendMarker, on); }
void HeroSlot::SetFriendOrScenarioIcon(bool on) { setShown(friendIcon, on); }

void HeroSlot::SetBanned(bool on) {
    setShown(bannedSprite, on);
    // Lifting the ban removes the override rather than forcing the card to be touchable.
    if (Widget* card = object().component<Widget>()) card->touchable = on ? std::optional(false) : std::nullopt;
}

// Without a disableSprite the whole card is faded instead. An empty reason leaves the former text,
// which is why Resetmarkers clears it separately.
void HeroSlot::SetDisable(bool bDisable, const std::string& reason) {
    if (disableSprite) disableSprite->show(bDisable);
    else if (Widget* card = object().component<Widget>()) card->setAlpha(bDisable ? 0.3f : 1);
    if (!reason.empty()) setText(disableReason, reason);
}

// Leaves out the "new" mark and friendMarker, which Show sets afresh.
void HeroSlot::Resetmarkers() {
    for (auto& mark : {leaderMarker, arenaDeckIcon, heroLockIcon, representIcon, lockSprite, friendIcon})
        setShown(mark, false);
    SetJoin(false);
    ShowSelectMarker(false);
    SetBanned(false);
    SetDisable(false);
    setText(disableReason, "");
}

// ---- Lent heroes ----

bool HeroSlot::IS_FRIEND() const {
    return FRIEND_INFO && !std::dynamic_pointer_cast<GuildMemberInformation>(FRIEND_INFO);
}
int64_t HeroSlot::FRIEND_GUID() const { return IS_FRIEND() ? FRIEND_INFO->pzguid : 0; }
int64_t HeroSlot::GUILDMEMBER_GUID() const { return GUILDMEMBER_INFO ? GUILDMEMBER_INFO->pzguid : 0; }
bool HeroSlot::IS_SCENARIO() const { return dynamic_cast<CharacterInformationScenario*>(currentInfo.get()); }

// Returns the most recent record of the hero on the card, or null if the card is empty. A friend's
// hero is looked up by his lender and an own hero by UID, so data that arrived after Initialize is
// found. If the search fails, the record on the card is returned.
Shared<CharacterInformation> HeroSlot::GetCharacterInformation() const {
    auto* player = UserDataManager::Instance.get();
    if (IS_FRIEND()) {
        auto* lender = player && player->friendInfos ? player->friendInfos->find(FRIEND_GUID()) : nullptr;
        return lender ? (*lender)->leaderInfo : currentInfo;
    }
    // These heroes aren't the player's own, and their ids could match a different hero among his.
    if (IS_SCENARIO() || IS_GUILD() || (IS_OTHERUSERHERO && currentInfo)) return currentInfo;
    auto* own = UID != 0 && player && player->charInfo ? player->charInfo->find(UID) : nullptr;
    return own ? *own : currentInfo;
}

Shared<CharacterInformation> heroOn(const Ref<HeroSlot>& card) {
    return card && !card->isEmpty() ? card->GetCharacterInformation() : nullptr;
}

bool HeroSlot::ShowRemainTime(const Ref<Label>& label, DateTime until) {
    const TimeSpan rest = until - UserDataManager::Now();
    const bool waits = rest > TimeSpan();
    setShown(label, waits);
    // Whole days are counted into the hours: 1 day, 3 hours and 20 minutes are shown as 27 and 20.
    // In the last minute both numbers are 0 while the label is still visible.
    if (waits) setText(label, localized("Text_FriendUseRemainTime", rest.days() * 24 + rest.hours(), rest.minutes()));
    return waits;
}

void HeroSlot::UpdateFriendInfo() {
    setShown(friendInfoContainer, IS_FRIEND() || IS_GUILD());
    SetFriendMarker(IS_FRIEND() || IS_GUILD() || IS_SCENARIO());
    if (IS_FRIEND()) {
        setName(friendName, FRIEND_INFO->name);
        ShowRemainTime(friendUseRemainTime, FRIEND_INFO->nextFriendUsableDate);
    } else if (IS_GUILD()) {
        setName(friendName, GUILDMEMBER_INFO->name);
        setShown(friendUseRemainTime, false);
        // onFrame repeats this, so for a guild member's card it replaces whatever another caller
        // has passed to SetDisable.
        SetDisable(!GUILDMEMBER_INFO->CAN_USE() && !bGuildMemberAlwaysUse);
    }
}

void HeroSlot::UpdateScenarioInfo() {
    // The cast gives null for an empty card too, which hides the container.
    auto* guest = dynamic_cast<CharacterInformationScenario*>(currentInfo.get());
    setShown(scenarioInfoContainer, guest != nullptr);
    if (guest) ShowRemainTime(scenarioUseRemainTime, guest->NextUseTime());
}

// Polls instead of waiting for events: the remaining times run down, and a guild member may become
// usable while the card is visible.
void HeroSlot::onFrame() {
    ShowFace();
    UpdateFriendInfo();
    UpdateScenarioInfo();
}

// ---- The pop-up ----

void HeroSlot::OpenInfo() {
    if (!Tutorial::IsPlayingTutorial()) OnHeroPopup();
}

void HeroSlot::OnHeroPopup() {
    if (heroPopupPrefab) start(ProcessHeroPopup());
}

// Collects what the pop-up needs and opens it last, so a failed request opens none. `info` holds
// its own reference to the hero, so it keeps him even if the card gets another one while the
// request runs.
Task<> HeroSlot::ProcessHeroPopup() {
    HeroPopupInfo info{.hero = GetCharacterInformation(), .bShowSkill = bShowSkill};
    if (!info.hero) co_return;
    if (mobInfo) {
        info.mob = mobInfo;
        // Normal monsters are shown without skills, whatever bShowSkill says.
        info.bShowSkill = mobInfo->monsterType != MonsterType::Normal;
        info.bDisplayCoolTime = false;
        info.bShowActiveSkillLevel = bShowSkillLevel;
        info.bForceAwaken = isForceAwakened;
    } else if (IS_FRIEND() || IS_GUILD()) { // a lent hero's record lacks his equipment, so the server sends it
        auto& player = user();
        Shared<CharacterInformation> hero;
        ById<NewItemInformation> items;
        ById<RuneInformation> runes;
        if (IS_FRIEND()) std::tie(hero, items, runes) = co_await player.social().GetFriendLeaderInfo(FRIEND_GUID());
        else std::tie(hero, items, runes) = co_await player.guild().GetGuildMemberLeaderInfo(GUILDMEMBER_GUID());
        if (!items) co_return; // the request has failed, and has shown an error
        // If the answer contains items but no hero, the pop-up shows the record known so far.
        if (hero) {
            hero->ITEMS = items;
            hero->RUNES = runes;
            info.hero = hero;
        }
        info.bShowSkill = true;
    }
    Object* popup = InfoPopup::Open(heroPopupPrefab);
    if (!popup) co_return;
    // Sent before the event, so that the receiver gets a pop-up that already has its data.
    popup->send("Initialize", info);
    if (eventReceiver) eventReceiver->send("OnHeroPopupEvent", *popup);
}

REGISTER(HeroSlot, SlotBase) {
    FIELDS(rim, back, starSprite, typeSprite, attrSprite, lvLabel, transcendenceLabel, needStoneAmount, soulStone,
           bossText, eliteText, joinLabel, disableReason, newSprite, lockSprite, disableSprite, bannedSprite,
           leaderMarker, arenaDeckIcon, heroLockIcon, representIcon, friendIcon, friendMarker, friendInfoContainer,
           friendName, friendUseRemainTime, scenarioInfoContainer, scenarioUseRemainTime, heroPopupPrefab, LevelPrefix);
    OPERATIONS(OpenInfo, OnHeroPopup, OnLocalize);
}

} // namespace game
