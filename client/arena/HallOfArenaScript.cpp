/*
 * Shows past winners of the arena as a row of statues that slides past a fixed camera, and lets
 * the player fight the winner in the centre. CurSpotIdx counts along the whole row, while List
 * holds only the entries of the current Page; blocks and pedestals are reused in a ring as the row
 * moves on. A step either slides within the page or loads another one first. bMoving and
 * bInitialized block steps and fights until sliding and loading have ended. A fight goes through
 * the party screen to EnterBattle, which leaves a marker object behind so that the game can tell
 * where the battle began.
 */
#include "client/arena/HallOfArenaScript.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "client/arena/ArenaOpponentUserSlot.h"
#include "client/arena/PlayerLooks.h"
#include "client/assets/AssetBundleManager.h"
#include "client/battle/Battle.h"
#include "client/battle/PlayerController.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/battle_view/EffectController.h"
#include "client/data/GameDataTable.h"
#include "client/heroes/HeroSlot.h"
#include "client/model/LobbyMenu.h"
#include "client/model/PartyScreen.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/presentation/ScenarioMaterial.h"
#include "client/presentation/UtilScene.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "client/settings/RepeatedBattle.h"
#include "client/ui/PageDoorScript.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/PlainText.h"
#include "engine/draw/SkinRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

constexpr int shownHeroes = 5;

void HallOfArenaScript::onStarted() { Initialize(); }

void HallOfArenaScript::Initialize() {
    EnterStageScript::CleanupLobbyParty(); // removes the heroes of the last fight
    start(InitializeProcess(0));
}

// ---- A page of three statues ----

Task<bool> HallOfArenaScript::InitializeProcess(int page) {
    // Returns false if the entries could not be fetched. List and Page then still describe the old
    // page, which lets Step go back to it.
    bInitialized = false;
    // The neighbour's statue may still be loading, and its pedestal can belong to the page that is
    // loaded now.
    neighbour.stop();
    // The guard sets the flag on every way out, including the early returns, so a failed load
    // doesn't block the buttons for good.
    const Guard done([this] { bInitialized = true; });
    const BusySign busy; // until the page has loaded, buttons do nothing
    auto& player = user();
    // SetUserInformation later compares each winner with the player's own pzguid and needs
    // userinfo for that.
    if (!player.userinfo) co_await player.account().Login("", true, {});
    const auto [entries, pages] =
        co_await player.arena().GetHallOfHonor(UserDataManager::HALL_OF_HONOR_MODE::Arena, page, PageLength);
    if (!entries) co_return false;
    List = *entries;
    TotalPage = pages;
    Page = page;
    if (List.empty()) co_return true;
    RepositionBlocks();
    // The pedestal follows from the position in the whole row, not in the page: with three entries
    // per page, entry 1 of page 2 is number 7.
    for (int i = 0; i < static_cast<int>(List.size()); i++)
        co_await InitModel(SpotOf(i + Page * PageLength), List[static_cast<size_t>(i)]);
    co_await MoveSpot(SpotOf(CurSpotIdx));
    // Not awaited, so the player can use the page meanwhile. Keeping the task in `neighbour`
    // allows the next load to stop it.
    if (Page + 1 < TotalPage) neighbour = start(ShowNeighbour());
    co_return true;
}

// Shows the first statue of the next page, which is visible beside the last one of this page.
Task<> HallOfArenaScript::ShowNeighbour() {
    // Leaves List, Page and TotalPage untouched, because the neighbour is only scenery until the
    // player steps to it. If the request fails, its pedestal simply isn't updated.
    const int next = Page + 1;
    const auto [entries, pages] =
        co_await user().arena().GetHallOfHonor(UserDataManager::HALL_OF_HONOR_MODE::Arena, next, PageLength);
    if (entries && !entries->empty()) co_await InitModel(SpotOf(next * PageLength), entries->front());
}

Object* HallOfArenaScript::SpotOf(int index) const {
    // The pedestals form a ring: with nine of them, number 10 uses pedestal 1 again. The index
    // must not be negative, as the cast would turn it into a huge number.
    return HeroSpots.empty() ? nullptr : HeroSpots[static_cast<size_t>(index) % HeroSpots.size()].get();
}

Shared<HallOfHonorInformation> HallOfArenaScript::Chosen() const {
    // CurSpotIdx 7 with three entries per page gives List[1]. The last page can be shorter, so an
    // index past its end yields null.
    const auto index = static_cast<size_t>(CurSpotIdx % PageLength);
    return index < List.size() ? List[index] : nullptr;
}

// ---- A statue ----

// Writes a text at a pedestal and returns whether it has changed.
static bool write(Object& spot, const char* name, const std::string& text) {
    Object* label = spot.find(name, Hidden::Include);
    auto* letters = label ? label->component<WorldText>() : nullptr;
    // The exchange stores the new text and compares the old one in a single step. A missing label
    // counts as unchanged.
    return letters && std::exchange(letters->text, text) != text;
}

// The parameters are held by value because this coroutine goes on after its caller's temporaries
// have gone.
Task<> HallOfArenaScript::InitModel(Ref<Object> spot, Shared<HallOfHonorInformation> entry) {
    if (!spot) co_return;
    const bool isNewName =
        write(*spot, "Name", entry->pzguid != 0 ? withoutCodes(entry->name) : localized("Text_HallOfArena_Vacant"));
    const bool isNewDate = write(*spot, "Date", MakeDateString(entry->date));
    setShown(Ref<Object>(spot->find("Labels", Hidden::Include)), true);
    const Ref<Object> place = spot->find("Statue", Hidden::Include);
    // Name and date together identify a statue. Both were written above before this test, so a
    // changed name can't keep the date from being updated.
    if (!place || (!isNewName && !isNewDate && place->childCount() > 0)) co_return; // this statue is here already
    // The old statue goes before the new one is loaded; otherwise it would stand under the new
    // name in the meantime.
    for (Object& old : place->children()) old.destroy();
    const Ref<Object> source = co_await LoadStatue(entry);
    // The pedestal may have been destroyed during loading, so `place` is tested again.
    if (!source || !place) co_return;
    Object& statue = clone(*source, *place);
    statue.transform().setLocalPosition({});
    // The statue is changed before it is shown, so the hero's normal look never appears.
    TurnToStatue(statue, *entry);
    statue.show();
    Animator* pose = statue.component<Animator>();
    if (!pose) co_return;
    pose->play("Idle");
    // A change of page can destroy the statue during the two frames. The Ref notices that, and
    // `with` then does nothing.
    const Ref<Animator> still = *pose;
    co_await nextFrame(); // the statue takes its pose within these two frames
    co_await nextFrame();
    with(still, [](Animator& animator) { animator.speed = 0; });
}

// Returns the template of the winner's hero. Returns EmptyStatue for weeks without a winner, and for heroes that only a
// newer version of the game has.
Task<Ref<Object>> HallOfArenaScript::LoadStatue(Shared<HallOfHonorInformation> entry) {
    if (entry->tier == ARENA_TIER::UNRANK || entry->leader_vnum == 0) co_return EmptyStatue;
    const auto leader = leaderRecord(entry->leader_vnum, entry->leader_cnum);
    const auto& tables = GameDataTable::Instance();
    // A cnum of 0 means there is no costume to look up, so the hero's own record is enough.
    const bool isKnown =
        tables.GetHeroInfo(leader->vnum) && (leader->cnum == 0 || tables.GetHeroCostumeData(leader->cnum));
    if (!isKnown) co_return EmptyStatue;
    co_return co_await AssetBundleManager::Instance().LoadHero(leader->FACE());
}

void HallOfArenaScript::TurnToStatue(Object& statue, const HallOfHonorInformation& entry) const {
    // These components would go on driving or recolouring the figure, so they are switched off
    // before the metal is applied.
    for (Component* part : {static_cast<Component*>(statue.component<PlayerController>()),
                            static_cast<Component*>(statue.component<EffectController>()),
                            static_cast<Component*>(statue.component<ScenarioMaterial>())})
        if (part) part->setEnabled(false);
    for (ParticleSystem* glow : statue.allBelow<ParticleSystem>(Hidden::Include)) glow->object().hide();
    // The tests run from the highest tier down, so each one needs only its lower limit: INOX and
    // above are golden, IRON up to below INOX silver, other ranked tiers bronze, and UNRANK is
    // stone. If that material isn't set, the figure keeps its own.
    const Ref<Material>& metal = entry.tier >= ARENA_TIER::INOX     ? GoldenMaterial
                                 : entry.tier >= ARENA_TIER::IRON   ? SilverMaterial
                                 : entry.tier != ARENA_TIER::UNRANK ? BronzeMaterial
                                                                    : StoneMaterial;
    if (!metal) return;
    for (SkinRenderer* skin : statue.allBelow<SkinRenderer>(Hidden::Include))
        for (int i = 0; i < static_cast<int>(skin->materials.size()); i++) {
            const Material* own = skin->material(i);
            // The hero's picture has to be read before the metal replaces his material. It is then
            // put on the metal, so that his features remain recognisable.
            const Ref<Texture> picture = own ? own->mainTexture() : nullptr;
            skin->materials[static_cast<size_t>(i)] = metal;
            skin->ownMaterial(i)->setMainTexture(picture.get());
        }
}

// ---- Moving along the row ----

// Moves the blocks so that the row continues on both sides of the chosen statue. Each block carries three statues.
void HallOfArenaScript::RepositionBlocks() {
    // The first block lies one page before the chosen statue. With three blocks and CurSpotIdx 0,
    // the numbers are -1, 0 and 1.
    const int count = static_cast<int>(BlockBase.size()), first = CurSpotIdx / PageLength - 1;
    for (int number = first; number < first + count; number++) {
        // In C++ -1 % 3 is -1, so the count is added and the remainder taken again: number -1 uses
        // block 2. Without blocks the loop never runs, so there is no division by zero.
        const auto& block = BlockBase[static_cast<size_t>((number % count + count) % count)];
        if (!block) continue;
        const float height = block->transform().localPosition().y;
        // Higher numbers lie towards negative x, so older pages follow in that direction.
        block->transform().setLocalPosition({-static_cast<float>(number) * BlockOffset, height, 0});
    }
}

Task<> HallOfArenaScript::MoveSpot(Ref<Object> spot) {
    if (!spot || !BlockObj || !CameraRoot) co_return;
    const During moving(bMoving);
    // "Prev" leads to higher indices. It is offered while this page has another entry or another
    // page follows; "Next" leads back to index 0.
    setShown(PrevButton, CurSpotIdx % PageLength < static_cast<int>(List.size()) - 1 || Page < TotalPage - 1);
    setShown(NextButton, CurSpotIdx > 0);
    setShown(InfoContainer, false);
    if (const auto entry = Chosen()) {
        SetUserInformation(*entry);
        setShown(InfoContainer, true);
    }
    const Vector3 from = BlockObj->transform().position();
    // Measured once, before anything moves. Each frame below starts from `from` again, so rounding
    // errors don't add up.
    const float distance = CameraRoot->transform().position().x - spot->transform().position().x;
    for (float t = 0; t < 1;) {
        t = std::min(t + 2 * frameTime(), 1.0f);
        // The quarter sine starts fast and slows down: at t = 0.5 about 71% of the way is done.
        // Since t is cut off at exactly 1, the last step lands on the target.
        const float done = std::sin(t * std::numbers::pi_v<float> / 2);
        BlockObj->transform().setPosition({from.x + distance * done, from.y, from.z});
        LineUp();
        co_await nextFrame();
    }
}

// Moves the statue in the centre forward. The others stand up to StepBack metres behind it.
void HallOfArenaScript::LineUp() const {
    const float spacing = BlockOffset / PageLength, centre = CameraRoot->transform().position().x;
    for (auto& spot : HeroSpots) {
        if (!spot) continue;
        Vector3 position = spot->transform().localPosition();
        // With BlockOffset 6 and three statues per block, the spacing is 2: a statue 1 away from
        // the centre stands back by half of StepBack, and one 2 or more away by all of it.
        position.z = StepBack * std::min(std::abs(spot->transform().position().x - centre) / spacing, 1.0f);
        spot->transform().setLocalPosition(position);
    }
}

void HallOfArenaScript::OnPrev() {
    // MoveSpot has already worked out whether there is a further entry, so the button's visibility
    // serves as the limit here.
    if (PrevButton && PrevButton->isShown()) start(Step(1));
}
void HallOfArenaScript::OnNext() {
    if (CurSpotIdx > 0) start(Step(-1));
}

// The index and the blocks change first, because the target pedestal must be in place before the
// row slides to it. Going from 2 to 3 with three per page leaves page 0, so page 1 is loaded. If
// that fails, both changes are undone.
Task<> HallOfArenaScript::Step(int by) {
    if (bMoving || !bInitialized) co_return;
    CurSpotIdx += by;
    RepositionBlocks();
    if (CurSpotIdx / PageLength == Page) co_return co_await MoveSpot(SpotOf(CurSpotIdx));
    if (co_await InitializeProcess(CurSpotIdx / PageLength)) co_return;
    CurSpotIdx -= by;
    RepositionBlocks();
}

// ---- The chosen player ----

std::string HallOfArenaScript::MakeDateString(DateTime date) {
    // Taking a day off the earliest possible date would leave the calendar's range, so such a date
    // gives an empty text.
    if (date < DateTime(1, 1, 2)) return "";
    const DateTime day = date.addDays(-1);
    const int firstWeekday = UtilFunctions::DayOfWeek(DateTime(day.year(), 1, 1));
    // Year and week are those of the day before `date`, so 1 January still counts to the old year.
    // If 1 January has weekday number 3, days 1 to 4 fall in week 1, and day 5 gives (4 + 3) / 7 +
    // 1 = 2.
    return localized("Text_HallOfArena_DateFormat", day.year(), (day.dayOfYear() - 1 + firstWeekday) / 7 + 1);
}

static ById<NewItemInformation> itemsOf(const HallOfHonorInformation& entry) {
    auto items = make<OrderedMap<int64_t, Shared<NewItemInformation>>>();
    for (auto& item : entry.itemInfo)
        if (item) items->set(item->id, item);
    return items;
}

static std::array<int64_t, shownHeroes> partyOf(const HallOfHonorInformation& entry) {
    return {entry.party_slot0, entry.party_slot1, entry.party_slot2, entry.party_slot3, entry.party_slot4};
}

void HallOfArenaScript::SetUserInformation(const HallOfHonorInformation& entry) {
    setText(DateLabel, MakeDateString(entry.date));
    setShown(UnRankContainer, entry.tier == ARENA_TIER::UNRANK);
    setShown(UserInfoContainer, entry.pzguid != 0);
    setShown(BattleButton, entry.pzguid != 0 && entry.pzguid != user().userinfo->pzguid);
    // For a vacant week the fields below keep their old content, which UserInfoContainer now
    // hides.
    if (entry.pzguid == 0) return;
    with(UserSlot, [&](ArenaOpponentUserSlot& slot) {
        slot.Initialize(make<HallOfHonorInformation>(entry));
        // Comes after Initialize so that this level is the one that stays on the label.
        setText(slot.LevelLabel, std::to_string(entry.level));
    });
    const auto items = itemsOf(entry);
    const auto party = partyOf(entry);
    for (size_t i = 0; i < std::min(HeroSlots.size(), party.size()); i++) {
        // Each slot is hidden first, so it stays hidden if the place in the party is empty or its
        // hero isn't in the entry.
        setShown(HeroSlots[i], false);
        const auto known =
            std::ranges::find_if(entry.heroInfo, [&](auto& hero) { return hero && hero->id == party[i]; });
        if (!HeroSlots[i] || party[i] == 0 || known == entry.heroInfo.end()) continue;
        // The changes below go to a copy. The original in `entry` must keep its id, which this
        // search and EnterBattle rely on.
        auto hero = make<CharacterInformation>(**known);
        hero->ITEMS = items;
        hero->id = 0;
        HeroSlots[i]->Initialize_OtherUserHero(hero);
        // partyLeader is a place in the party, not the id of a hero.
        HeroSlots[i]->SetLeader(static_cast<int>(i) == entry.partyLeader);
        setShown(HeroSlots[i], true);
    }
}

// ---- A fight ----

// An object with this component exists during a battle that was begun in the hall of honour.
class HallOfArenaBattle : public Component {
public:
    static constexpr const char* objectName = "HallOfArenaBattle";
    // Reaching one of these scenes ends the fight for good, so the marker goes and BattleMode
    // turns false.
    void onSceneLoaded(const std::string& scene) override {
        if (scene == "WorldMap" || scene == "ArenaGlory" || scene == "Title") object().destroy();
    }
};
REGISTER(HallOfArenaBattle, Component) {}

// The marker's existence is the whole state, so there is no separate flag to reset.
bool HallOfArenaScript::BattleMode() { return findObject(HallOfArenaBattle::objectName) != nullptr; }
static const bool returnsToHall = Battle::isHallOfArena.always(&HallOfArenaScript::BattleMode);

void HallOfArenaScript::OnBattle() {
    const auto opponent = Chosen();
    if (!opponent || opponent->pzguid == 0 || bMoving || !bInitialized) return;
    setBattleRepeated(false); // otherwise the party screen would stay hidden
    // The callback holds the entry itself and not the hall, so it works even if the hall or its
    // page has changed by then. A null party starts nothing.
    PartyScreen::Open({.world = WORLD_TYPE::FRIEND_BATTLE,
                       .act = 1,
                       .stage = 1,
                       .difficulty = DUNGEON_DIFFICULTY::EASY,
                       .function_enter = [opponent](Shared<Party> party) {
                           if (party) EnterBattle(*opponent, party);
                       }});
}

void HallOfArenaScript::EnterBattle(const HallOfHonorInformation& opponent, const Shared<Party>& party) {
    const auto heroIds = partyOf(opponent);
    const auto items = itemsOf(opponent);
    auto heroes = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
    for (auto& known : opponent.heroInfo) {
        if (!known) continue;
        // With duplicate ids the first hero is kept and the later ones are logged and skipped,
        // since the party refers to its heroes by id.
        if (heroes->contains(known->id)) {
            log::error("Duplicate char id in enemyHeroInfo: {0}", known->id);
            continue;
        }
        auto hero = make<CharacterInformation>(*known);
        hero->ITEMS = items;
        heroes->set(hero->id, hero);
    }
    auto& loader = World::make("EnterStageScript_Inst").add<EnterStageScript>();
    loader.InitializeFriendBattle(party, user().charInfo,
                                  make<Party>(opponent.partyLeader, std::vector(heroIds.begin(), heroIds.end())),
                                  heroes, opponent.name);
    loader.SetEventReciever(findObject(PartyScreen::panel));
    // A battle started while the marker is still there uses the same one, so there are never two.
    if (BattleMode()) return;
    Object& mark = World::make(HallOfArenaBattle::objectName);
    mark.add<HallOfArenaBattle>();
    // The marker has to outlive the change to the battle's scene, or BattleMode would be false
    // during the fight.
    UtilFunctions::KeepInSession(mark);
}

// ---- Leaving the hall ----

void HallOfArenaScript::OnClose() {
    UtilFunctions::GetLoadingProgress();
    // Set before leaving, so that the arena is the current menu when the lobby opens.
    LobbyMenu::current = ECurrentMenu::Arena;
    PageDoorScript::LeaveForLobby();
}

REGISTER(HallOfArenaScript, Component) {
    FIELDS(GoldenMaterial, SilverMaterial, BronzeMaterial, StoneMaterial, HeroSpots, BlockObj, BlockBase, BlockOffset,
           StepBack, CameraRoot, EmptyStatue, HeroSlots, InfoContainer, UserInfoContainer, UnRankContainer, UserSlot,
           DateLabel, PrevButton, NextButton, BattleButton);
    OPERATIONS(Initialize, OnPrev, OnNext, OnBattle, OnClose);
}

} // namespace game
