#include "client/battle_ui/result/Improvements.h"

#include <algorithm>
#include <array>
#include <tuple>
#include <utility>

#include "client/battle/EnterBattleInfo.h"
#include "client/battle/entry/LobbyRoad.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Monsters.h"
#include "client/data/StageMonsters.h"
#include "client/data/Stages.h"
#include "client/data/Waves.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/Belongings.h"
#include "client/model/CrystalShop.h"
#include "client/model/HeroUse.h"
#include "client/model/InventoryMenu.h"
#include "client/model/LobbyMenu.h"
#include "client/model/Money.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ShopRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/shop/summon/Summoning.h"
#include "client/ui/PageDoorScript.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/widgets/Localization.h"

namespace game {

static std::string nameOf(const CharacterInformation& hero) { return localized(hero.proto()->NAME()); }
static bool isGrown(const CharacterInformation& hero) { return hero.LEVEL() == hero.MAX_LEVEL(); }
static bool canSpend(int64_t gold) { return user().userinfo->gold >= gold; }

// Returns the text for this count, such as "3 places are empty" or "One place is empty". 0: a text without a number.
static std::string counted(std::string key, const char* what, int count) {
    if (count > 0) key += what;
    if (count == 1) key += "1";
    return localized(key, count);
}

// ---- Training and stars ----

PartyHeroes spareHeroes(const PartyHeroes& party, const PartyHeroes& reserves) {
    PartyHeroes spare = ownHeroes();
    std::erase_if(spare, [&](auto& hero) {
        const auto isHe = [&](auto& other) { return other && other->id == hero->id; };
        return std::ranges::any_of(party, isHe) || std::ranges::any_of(reserves, isHe) || !isExpendable(*hero);
    });
    return spare;
}

// Whether `partner` should be used up for the next star of a hero of his own family, not of `hero`.
static bool isKeptForAnother(const CharacterInformation& partner, const CharacterInformation& hero) {
    const auto& player = user();
    const int family = familyOf(partner.vnum);
    return family != familyOf(hero.vnum) && std::ranges::any_of(*player.charInfo, [&](auto& entry) {
               const auto& relative = entry.second;
               return relative && familyOf(relative->vnum) == family && relative->star_rate == partner.star_rate &&
                      player.IsInParty(PARTY_TYPE::DUNGEON, *relative);
           });
}

static bool canGiveStar(const CharacterInformation& hero, const CharacterInformation& other) {
    return other.star_rate == hero.star_rate && other.proto()->SkillEnable &&
           std::ranges::count(Constants::CANNOT_BE_PROMOTE_MATERIAL, other.vnum) == 0 && !isKeptForAnother(other, hero);
}

Shared<CharacterInformation> starPartner(const CharacterInformation& hero, const PartyHeroes& spare) {
    if (hero.star_rate >= Constants::MAX_STARS) return nullptr;
    const auto worth = [&](const CharacterInformation& other) {
        return std::tuple(WearsItems(other.id), IsHeroWarn(other.id), familyOf(other.vnum) != familyOf(hero.vnum));
    };
    Shared<CharacterInformation> best;
    for (auto& other : spare)
        if (isGrown(*other) && canGiveStar(hero, *other) && (!best || worth(*other) < worth(*best))) best = other;
    return best;
}

bool canReceiveStar(const CharacterInformation& hero, const PartyHeroes& spare) {
    return hero.proto()->SkillEnable && isGrown(hero) && starPartner(hero, spare) && canSpend(hero.PROMOTE_COST());
}

// Proposes to train a spare hero, who can then be used up to give a hero of the party a star. Of several spare heroes,
// the one with the highest level is trained.
static Improvement futurePartner(const PartyHeroes& party, const PartyHeroes& spare) {
    Shared<CharacterInformation> partner, grown;
    if (spare.size() > 1) // the other spare heroes are used up for the training
        for (auto& hero : party)
            for (auto& other : spare)
                if (hero->star_rate < Constants::MAX_STARS && canGiveStar(*hero, *other) && !isGrown(*other) &&
                    canSpend(other->FUSION_COST()) && (!partner || other->REAL_LEVEL() > partner->REAL_LEVEL())) {
                    partner = other;
                    grown = hero;
                }
    if (!partner) return {};
    return {.kind = Improvement::Train,
            .hero = partner->id,
            .reason = localized("Text_Defeat_TrainPartner", nameOfLeaving(*partner), nameOf(*grown))};
}

// Proposes a star for a hero of the party. Prefers a hero who can get the star from a spare hero of his own family.
static Improvement waysToStar(const PartyHeroes& party, const PartyHeroes& spare) {
    Improvement best;
    for (auto& hero : party) {
        if (!canReceiveStar(*hero, spare)) continue;
        const auto partner = starPartner(*hero, spare);
        const bool isSameFamily = familyOf(partner->vnum) == familyOf(hero->vnum);
        if (best && !isSameFamily) continue;
        best = {.kind = Improvement::Star,
                .hero = hero->id,
                .partner = partner->id,
                .reason = localized("Text_Defeat_TrainStar", nameOf(*hero))};
        if (isSameFamily) break;
    }
    return best;
}

Improvement waysToGrow(const PartyHeroes& party, const PartyHeroes& spare) {
    if (auto star = waysToStar(party, spare)) return star;
    // Heroes with the highest level are not used up for training, since another hero can get a star for them later.
    const bool hasFood =
        std::ranges::any_of(spare, [](auto& other) { return !other->proto()->SkillEnable || !isGrown(*other); });
    Shared<CharacterInformation> weakest;
    for (auto& hero : party)
        if (!isGrown(*hero) && hasFood && canSpend(hero->FUSION_COST()) &&
            (!weakest || hero->REAL_LEVEL() < weakest->REAL_LEVEL()))
            weakest = hero;
    if (weakest)
        return {.kind = Improvement::Train,
                .hero = weakest->id,
                .reason = localized("Text_Defeat_TrainHero", nameOf(*weakest), weakest->LEVEL(), weakest->MAX_LEVEL())};
    return futurePartner(party, spare);
}

// ---- The news of a fully grown hero ----

StarNews starNewsOf(const PartyHeroes& grown, const PartyHeroes& spare) {
    if (auto star = waysToStar(grown, spare)) {
        const auto hero = ownHero(star.hero), partner = ownHero(star.partner);
        CharacterInformation next = *hero;
        next.star_rate++;
        return {localized("Text_Star_Offer", nameOf(*hero), next.MAX_LEVEL(), format("{0:N0}", hero->PROMOTE_COST()),
                          nameOfLeaving(*partner)),
                "Text_Star_Give", star};
    }
    const CharacterInformation& hero = *grown.front();
    if (hero.star_rate >= Constants::MAX_STARS) return {};
    if (starPartner(hero, spare)) {
        const int64_t missing = hero.PROMOTE_COST() - user().userinfo->gold;
        return {localized("Text_Star_NoGold", nameOf(hero), format("{0:N0}", hero.PROMOTE_COST()),
                          format("{0:N0}", missing))};
    }
    if (auto training = futurePartner({grown.front()}, spare)) {
        const std::string partner = nameOfLeaving(*ownHero(training.hero));
        return {localized("Text_Star_Train", nameOf(hero), partner), "Text_Fusion_Fuse", training};
    }
    return {localized("Text_Star_Nobody", nameOf(hero))};
}

// ---- Gear ----

// Returns the items that nobody wears, by the slot where they fit.
static std::array<std::vector<Shared<NewItemInformation>>, 6> spareItems() {
    std::array<std::vector<Shared<NewItemInformation>>, 6> spare;
    for (auto& [id, item] : *user().ITEMS())
        if (item->equip_char_id == 0 && item->itemType != ITEM_TYPE::NONE)
            spare[static_cast<size_t>(item->SLOT_IDX())].push_back(item);
    return spare;
}

static int64_t wornParts(ITEM_SET set, CharacterInformation& hero) {
    return std::ranges::count_if(hero.itemSlots(), [&](const int64_t* id) {
        const auto worn = ownItem(*id);
        return worn && worn->set_type == set;
    });
}

// Whether the hero would lose a bonus of the set if he wore one part less.
static bool needsAllParts(ITEM_SET set, CharacterInformation& hero) {
    std::vector<ITEM_SET> parts(static_cast<size_t>(wornParts(set, hero)), set);
    const auto bonuses = [&] { return GameDataTable::Instance().GetItemSetCompletes(parts).size(); };
    const size_t all = bonuses();
    parts.pop_back();
    return bonuses() < all;
}

// Proposes to equip a hero: the one with the most empty slots that spare items can fill, or else one who could wear a
// better item.
Improvement waysToEquip(const PartyHeroes& party) {
    const auto spare = spareItems();
    std::array<size_t, 6> empty{};
    int mostPoints = 0;
    int64_t withFreeSlots = 0, upgradable = 0; // IDs of heroes; 0: none
    for (auto& hero : party) {
        int points = 0;
        const auto isOfHisSet = [&](auto& item) { return wornParts(item->set_type, *hero) > 0; };
        for (size_t i = 0; i < spare.size(); i++) {
            const auto worn = ownItem(*hero->itemSlots()[i]);
            // An empty slot counts a little more if a spare item for it belongs to a set that the hero already wears.
            constexpr int freeSlot = 10, partOfSet = 1;
            if (!worn && !spare[i].empty())
                points += freeSlot + (std::ranges::any_of(spare[i], isOfHisSet) ? partOfSet : 0);
            const auto isFiner = [&](auto& item) {
                return item->star_rate > worn->star_rate &&
                       (item->set_type == worn->set_type || !needsAllParts(worn->set_type, *hero));
            };
            if (!worn) empty[i]++;
            else if (std::ranges::any_of(spare[i], isFiner)) upgradable = hero->id;
        }
        if (points <= mostPoints) continue;
        mostPoints = points;
        withFreeSlots = hero->id;
    }
    int free = 0;
    for (size_t i = 0; i < spare.size(); i++) free += static_cast<int>(std::min(empty[i], spare[i].size()));
    if (free == 0) withFreeSlots = upgradable;
    if (withFreeSlots == 0) return {};
    return {.kind = Improvement::Equip, .hero = withFreeSlots, .reason = counted("Text_Defeat_Equip", "Free", free)};
}

// ---- New heroes ----

Improvement waysToSummon() {
    using enum SUMMON_TYPE;
    const auto& player = user();
    if (std::ranges::none_of(std::array{NORMAL_SCROLL, RARE_SCROLL, CRYSTAL_SCROLL, FRIEND_SCROLL},
                             [&](auto type) { return canPay(player, summonWay(type)->price); }))
        return {};
    const auto& resources = player.userSummonResourceInformation;
    const int scrolls = resources ? resources->normal_scroll + resources->rare_scroll : 0;
    return {.kind = Improvement::Summon, .reason = counted("Text_Defeat_Summon", "Scrolls", scrolls)};
}

// ---- The best improvement ----

Improvement bestImprovement(const PartyHeroes& party) {
    const PartyHeroes spare = spareHeroes(party);
    const Improvement growth = waysToGrow(party, spare);
    if (growth.kind == Improvement::Star) return growth;
    if (auto gear = waysToEquip(party)) return gear;
    return growth ? growth : waysToSummon();
}

static bool hasNewTrick(const WorldDungeonRewardData& stage) {
    const auto progress = user().GetStageInfo(stage.world, stage.act, stage.stage, stage.difficulty);
    if (progress && progress->clear) return false;
    const auto& tables = GameDataTable::Instance();
    for (auto& wave : tables.GetStageData(stage.world, stage.act, stage.stage, stage.difficulty))
        for (auto& monster : tables.GetMonsterInfos(wave->waveNo))
            if (monster && monster->isDebut) return true;
    return false;
}

// In simulated fights, players who use their skills won every time if the enemies had less than `tough` times the
// party's strength. `./play progress ways 1-5 3-8 says` simulates the stages 1-5 to 3-8 again.
// Elements do not count here: with them, the rating predicted less well in which fights heroes die.
Challenge challengeOf(const WorldDungeonRewardData& stage, const PartyHeroes& party) {
    constexpr double fair = 0.4, tough = 0.9, risky = 1.15, bossBonus = 0.07;
    const double own = strengthOf(party, {.wantsHealer = true}), enemies = strengthOf(stage);
    const bool hasBoss = std::ranges::any_of(monstersOf(stage.world, stage.act, stage.stage, stage.difficulty),
                                             [](auto& monster) { return monster->monsterType == MonsterType::Boss; });
    const double share = own > 0 ? enemies / own + (hasBoss ? bossBonus : 0) : enemies > 0 ? risky : 0;
    if (share >= tough) return share < risky ? Challenge::Tough : Challenge::Risky;
    return share < fair && !hasBoss && !hasNewTrick(stage) ? Challenge::Light : Challenge::Fair;
}

// ---- To the screen for an improvement ----

// Leaves the result of a battle for the lobby, which then opens this menu.
static void leaveBattleFor(ECurrentMenu menu) {
    LobbyMenu::current = menu;
    UtilFunctions::GetLoadingProgress();
    if (const EnterBattleInfo* battle = UtilFunctions::GetBattleInfo())
        PageDoorScript::LeaveForLobby(battle->world, battle->Act, battle->Stage, battle->difficult);
}

void follow(const Improvement& way) {
    const bool isInLobby = LobbyRoad::isOpen();
    if (isInLobby) {
        LobbyRoad::CloseBattleInfo();
        LobbyRoad::OnNoInput(false);
    }
    if (way.kind == Improvement::Summon) {
        auto& player = user();
        player.start(player.shop().GetUserSummonResourceInformation());
        if (!isInLobby) leaveBattleFor(ECurrentMenu::Summon);
        else TellLobby("OpenCrystalShop", CrystalShopPage{OpendCondition::ETC, OpenPageType::SUMMON});
        return;
    }
    const bool isGear = way.kind == Improvement::Equip;
    InventoryMenu::hero = way.hero;
    InventoryMenu::partner = way.partner;
    if (isInLobby) {
        const ECurrentMenu view = LobbyMenu::current;
        isGear ? TellLobby("OpenItemInventory") : TellLobby("OpenHeroFusionInventory");
        InventoryMenu::IsDefeatResultGo = true;
        if (view != ECurrentMenu::Adventure) InventoryMenu::dungeon = view;
        return;
    }
    InventoryMenu::currentMenu = isGear ? InventoryMenu::CurrentMenu::EQUIP : InventoryMenu::CurrentMenu::ENHANCE;
    InventoryMenu::IsDefeatResultGo = true;
    leaveBattleFor(ECurrentMenu::Inventory);
}

} // namespace game
