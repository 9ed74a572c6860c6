/*
 * Turns many descriptions of a reward into one display. Each Initialize ends up in Show, which
 * stores the drop, resets what the slot held before and draws icon, amount and stars. Records of
 * real heroes, items and runes are attached after Show, because Show clears them. The pop-up later
 * prefers such a record and otherwise works from the stored type and values. The icon is fetched
 * again in each frame until a texture is there.
 */
#include "client/items/RewardSlot.h"

#include <algorithm>
#include <optional>

#include "client/assets/LoadFaceIcons.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Items.h"
#include "client/data/RewardKind.h"
#include "client/data/Skills.h"
#include "client/data/UtilTexts.h"
#include "client/heroes/HeroPopupInfo.h"
#include "client/items/RewardIcon.h"
#include "client/model/ReceivedRewards.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "client/ui/InfoPopup.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/core/Template.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Stars.h"

namespace game {

// Packs loose values into a drop so that Show has a single input. The minimum and maximum are not
// set here.
static CWorldDropData dropOf(REWARD_TYPE reward, const std::string& value0, const std::string& value1) {
    CWorldDropData drop;
    drop.RewardType01 = reward;
    drop.RewardType02 = value0;
    drop.RewardType03 = value1;
    return drop;
}

void RewardSlot::Initialize(REWARD_TYPE reward, const std::string& value0, const std::string& value1, bool bMail) {
    Show(dropOf(reward, value0, value1), {}, RewardCount(reward, value0, value1),
         RewardIcon(reward, value0, value1, bMail));
}

void RewardSlot::Initialize(REWARD_TYPE type1, const std::string& type2, const std::string& type3, int count) {
    Show(dropOf(type1, type2, type3), {}, count, RewardIcon(type1, type2, type3));
}

void RewardSlot::Initialize(const CWorldDropData& drop, WORLD_TYPE world) {
    const std::string &value0 = drop.RewardType02, &value1 = drop.RewardType03;
    // The amount stands in the second value for some kinds and in the first for the others. If
    // that value is empty, the drop carries no count of its own and RewardMaxValue is used
    // instead.
    const bool hasGrade = RewardKind::of(drop.RewardType01).amount == RewardAmount::Value1;
    const bool isCounted = !(hasGrade ? value1 : value0).empty();
    Show(drop, world, isCounted ? RewardCount(drop.RewardType01, value0, value1) : drop.RewardMaxValue,
         RewardIcon(drop.RewardType01, value0, value1));
}

void RewardSlot::Initialize(const Shared<NewItemInformation>& item) {
    Show(dropOf(REWARD_TYPE::ITEM, enumText(item->itemType), ""), {}, 1,
         ItemIcon(item->itemType, item->star_rate, item->grade));
    // Must come after Show, which sets ownItem to null. The stars are then drawn again, since the
    // first drawing inside Show did not know the item's star rate.
    ownItem = item;
    ShowStars();
}

void RewardSlot::Initialize(const Shared<RuneInformation>& rune) {
    Show(dropOf(REWARD_TYPE::RUNE, enumText(rune->itemType), ""), {}, 1, rune->ICON_PATH());
    // Also after Show, but without a second ShowStars, which does not look at ownRune.
    ownRune = rune;
}

void RewardSlot::Initialize(const ReceivedReward& reward) {
    // A real item or rune decides the display by itself; the type and values of the reward are
    // then ignored.
    if (const auto item = std::dynamic_pointer_cast<NewItemInformation>(reward.thing)) return Initialize(item);
    if (const auto rune = std::dynamic_pointer_cast<RuneInformation>(reward.thing)) return Initialize(rune);
    Initialize(reward.reward, reward.value0, reward.value1);
    // Set last, because the call above clears it. It becomes null if the thing is no hero.
    ownHero = std::dynamic_pointer_cast<CharacterInformation>(reward.thing);
}

void RewardSlot::Show(const CWorldDropData& drop, WORLD_TYPE world, int count, std::string icon) {
    rewardInfo = drop;
    rewardType = drop.RewardType01;
    rewardValue0 = drop.RewardType02;
    rewardValue1 = drop.RewardType03;
    Worldtype = world;
    amount = count;
    path = std::move(icon);
    ownHero = nullptr;
    ownItem = nullptr;
    ownRune = nullptr;
    // An empty reward turns touch off. Any other clears the setting, so a slot that was empty
    // before does not stay untouchable.
    if (Widget* card = object().component<Widget>())
        card->touchable = rewardType == REWARD_TYPE::NONE ? std::optional(false) : std::nullopt;
    const std::string text = AmountText();
    setShown(amountLabel, !text.empty());
    setText(amountLabel, text);
    // Without this, RewardTextureUpdate would see the old texture and never load the new path.
    setTexture(rewardIcon, nullptr);
    RewardTextureUpdate();
    ShowStars();
}

// The order of the cases matters: minutes come before everything, and an EXAM drop shows its
// maximum even where a count is known. Otherwise 5 gives "X 5", while 1 or 0 gives no text, which
// hides the label.
std::string RewardSlot::AmountText() const {
    const RewardKind& kind = RewardKind::of(rewardType);
    if (kind.amount == RewardAmount::Minutes) return kind.AmountText({rewardType, rewardValue0});
    if (Worldtype == WORLD_TYPE::EXAM) return UtilFunctions::GetMoneyUnit(rewardInfo.RewardMaxValue);
    if (rewardType == REWARD_TYPE::CASH && Worldtype != WORLD_TYPE::ADVENT) return UtilFunctions::GetMoneyUnit(amount);
    return amount > 1 ? format("X {0:N0}", amount) : "";
}

// Call it after Initialize, which writes the plain amount. 5 and 10 give "5-10", 500 and 900 give
// "500+"; with equal limits the plain amount stays.
void RewardSlot::ShowRange() {
    const int minimum = rewardInfo.RewardMinValue, maximum = rewardInfo.RewardMaxValue;
    if (minimum < maximum)
        setText(amountLabel, maximum < 100 ? format("{0}-{1}", minimum, maximum) : format("{0}+", minimum));
}

void RewardSlot::RewardTextureUpdate() {
    // Heroes have their pictures among the faces, all other rewards among the icons.
    if (rewardIcon && rewardType != REWARD_TYPE::NONE && !path.empty() && !rewardIcon->texture)
        rewardIcon->texture = IS_HERO() ? LoadFaceIcons().GetFace(path) : LoadFaceIcons().GetIcon(path);
}

void RewardSlot::onFrame() { RewardTextureUpdate(); }

void RewardSlot::ShowStars() {
    // A known item shows its own star rate; otherwise the kind of reward derives the stars from
    // the values.
    const int stars =
        ownItem ? ownItem->star_rate : RewardKind::of(rewardType).Stars({rewardType, rewardValue0, rewardValue1});
    const auto hero = IS_HERO() ? GameDataTable::Instance().GetHeroInfo(toIntOr(rewardValue0, 0)) : nullptr;
    // Clamped to 0-2 because it is the index into the three pictures below; an Awaken of 3 would
    // still give the last one.
    const int awakened = hero ? std::clamp(hero->Awaken, 0, 2) : 0;
    setShown(StarSprite, stars > 0);
    static const char* const pictures[] = {"star", "star.awakened", "star.radiant"};
    setSprite(StarSprite, pictures[awakened]);
    with(StarSprite, [&](Stars& row) { row.count = stars; });
    // Clamped so that there is always a rank colour: a reward without stars takes rank1.
    setColor(rim, themeColor(format("rank{0}", std::clamp(stars, 1, 6))));
}

// ---- The pop-up about the reward ----

Shared<CharacterInformation> RewardSlot::GET_HERO() const {
    auto kind = IS_HERO() ? GameDataTable::Instance().GetHeroInfo(toIntOr(rewardValue0, 0)) : nullptr;
    if (!kind) return nullptr;
    auto hero = make<CharacterInformation>();
    hero->vnum = kind->vnum;
    // For a hero the drop's maximum serves as the level, and 0 becomes level 1.
    hero->level = std::max(rewardInfo.RewardMaxValue, 1);
    hero->star_rate = toIntOr(rewardValue1, 0);
    // An empty or unreadable value also arrives here as 0 and gets the hero's starting stars.
    if (hero->star_rate == 0) hero->star_rate = kind->StartStarRate;
    hero->skill_level_0 = hero->skill_max_level_0 = 1; // the skill levels of a new hero
    hero->skill_level_1 = hero->skill_max_level_1 = 1;
    hero->skill_level_2 = hero->skill_max_level_2 = 1;
    if (auto skills = GameDataTable::Instance().GetSkillSlotInfo(kind->vnum)) {
        hero->passive_level = hero->passive_max_level = skills->passive_max;
        hero->leader_level = hero->leader_max_level = skills->leader_max;
    }
    return hero;
}

Row<CItemPerData> RewardSlot::GET_ITEM() const { return IS_ITEM() ? ItemBox(rewardInfo.RewardType03) : nullptr; }

// Takes only the item type from the reward. Stars and grade are fixed at 6 and LEGEND, whatever
// the drop says, and an unknown type name becomes NONE.
Shared<NewItemInformation> RewardSlot::GetNewItemInformation() const {
    auto item = make<NewItemInformation>();
    item->itemType = tryEnum<ITEM_TYPE>(rewardInfo.RewardType02).value_or(ITEM_TYPE::NONE);
    item->star_rate = 6;
    item->grade = ITEM_GRADE::LEGEND;
    return item;
}

void RewardSlot::RewardInfoPopup() {
    // Each kind of pop-up gets a different argument type, so the Initialize of the prefab must
    // accept exactly what is passed for it below.
    const auto open = [](const Ref<Object>& prefab, const auto& about) {
        if (Object* popup = InfoPopup::Open(prefab)) popup->send("Initialize", about, Receiver::Required);
    };
    // Known items and runes go first, because the switch below would treat them as random ones.
    if (ownItem) return open(ownItemPopupPrefab, ownItem);
    if (ownRune) return open(ownRunePopupPrefab, ownRune);
    if (rewardType == REWARD_TYPE::NONE) return;
    const RewardInfo reward{rewardType, rewardValue0, rewardValue1};
    switch (RewardKind::of(rewardType).popup) {
        case RewardPopup::Hero:
            // Prefers the player's real hero to one built from the tables. If the id is unknown
            // too, the plain text pop-up opens.
            if (const auto hero = ownHero ? ownHero : GET_HERO()) return open(heroPopupPrefab, HeroPopupInfo{hero});
            return open(etcPopupPrefab, reward);
        case RewardPopup::ItemBox:
            // The row only proves that the id is known; the pop-up receives the whole drop. For an
            // unknown id nothing opens.
            if (GET_ITEM()) open(itemPopupPrefab, rewardInfo);
            return;
        case RewardPopup::RuneBox:
            if (!rewardValue1.empty()) open(runePopupPrefab, rewardValue1);
            return;
        case RewardPopup::Text: return open(etcPopupPrefab, reward);
    }
}

REGISTER(RewardSlot, Component) {
    FIELDS(rewardIcon, StarSprite, rim, amountLabel, heroPopupPrefab, etcPopupPrefab, itemPopupPrefab, runePopupPrefab,
           ownItemPopupPrefab, ownRunePopupPrefab);
    OPERATIONS(RewardInfoPopup);
}

} // namespace game
