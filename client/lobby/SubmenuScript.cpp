/*
 * Sets up the lobby's two sub-menus and answers their buttons. Initialize() turns the tutorial's
 * locks and the player's data into lock icons and New marks, first for the fixed fields and then,
 * through UpdateEntries(), for the entries that come from the LobbyWay list. A dungeon button asks
 * IsClosed() before it goes on, and the opening itself is left to the lobby, which gets a message
 * by TellLobby(). The tower needs a second step, because its button only shows a window with two
 * choices.
 */
#include "client/lobby/SubmenuScript.h"

#include <algorithm>

#include "client/model/UserDataManager.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/Object.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Widget.h"

namespace game {

using enum Tutorial::LOCK_CATEGORY;

// Shows or hides the lock of an entry. The note of a locked entry says how to unlock it.
static void showLock(const Ref<Object>& lock, Tutorial::LOCK_CATEGORY category) {
    std::string why;
    const bool isClosed = Tutorial::IsLock(category, &why);
    setShown(lock, isClosed);
    // The note is looked up from the lock's parent, so the lock must stay a direct child of its
    // entry. Without a lock or a note, nothing more is done.
    Object* entry = lock ? lock->parent() : nullptr;
    Object* note = entry ? entry->find("Note") : nullptr;
    if (!note) return;
    // This is set in both directions: an entry that is open now may have been closed at an earlier
    // call, and then needs its Localized back.
    Component::setEnabled(Ref<Component>(note->component<Localized>()), !isClosed); // Localized would overwrite `why`
    if (isClosed) setText(Ref<Label>(note->component<Label>()), why);
}

void SubmenuScript::Initialize() {
    auto& player = user();
    const bool isArenaClosed = Tutorial::IsLock(ARENA), isSoulClosed = Tutorial::IsLock(SOUL_DUNGEON),
               isTowerClosed = Tutorial::IsLock(TOWER_OF_EXAM), isBeginner = Tutorial::IsLock(ETC);
    showLock(aranaLook, ARENA);
    showLock(soulLook, SOUL_DUNGEON);
    showLock(towerLock, TOWER_OF_EXAM);
    showLock(propLook, PROP_DUNGEON);
    showLock(catLock, CAT_DUNGEON);
    setShown(CashShopLock, false);
    for (auto& lock : {StoreLock, CraftLock, HeroMixLock}) setShown(lock, isBeginner);
    setShown(TowerSelectObject, false);

    const auto& summons = player.userSummonResourceInformation;
    // A New mark stays hidden while its entry is locked, so it never points to something the
    // player can't open yet.
    setShown(ArenaNew, player.HAS_ARENA_REWARD() && !isArenaClosed);
    setShown(SoulNew, player.CAN_PLAY_SOULDUNGEON() && !isSoulClosed);
    setShown(TowerOfExamNew, (player.IS_TOWER_NEW() || player.IS_CULVERT_NEW()) && !isTowerClosed);
    setShown(CashShopNew, summons && summons->bScrollGet);
    setShown(StoreNew, player.IS_STOREREFRESH() && !isBeginner);
    UtilFunctions::CallPanel(ShopGuideMaker.get(), "Initialize");
    // bGrinder means that the lower part is open, so the icon shows the opposite. Without
    // serverLockInfo the icon keeps its state, and OnTowerOfExam_Down() treats the part as closed.
    if (player.serverLockInfo) setShown(TowerDownLock, !player.serverLockInfo->bGrinder);
    UpdateEntries(LobbyWay::Dungeons, object().find("Entries"));
    UpdateEntries(LobbyWay::Shops, object().find("SubMenuShopContainer"));
}

// Adds an entry for each LobbyWay of this menu that has a `door`. Entries shrink if they don't fit on the screen.
void SubmenuScript::UpdateEntries(LobbyWay::From menu, Object* entries) {
    if (!entries || !entries->component<Grid>()) return;
    for (const LobbyWay* way : LobbyWay::all()) {
        if (!way->door || way->from != menu) continue;
        Object* entry = way->EntryIn(*entries, "LobbyDoor", way->door);
        // A missing entry ends the whole update, so the window and the scale below keep their
        // earlier values.
        if (!entry) return;
        const bool isClosed = way->IsClosed();
        setShown(entry->find("Lock"), isClosed);
        setShown(entry->find("New"), !isClosed && way->HasNews());
    }
    constexpr float frame = 100, widest = 1240;
    // Counted after the loop, which may have added entries. With cells 200 wide, 5 entries want
    // 1000: the window becomes at least 1100 wide and the scale stays 1. 8 entries want 1600: the
    // window is widened to 1240 at most, and the scale becomes 1140 / 1600 = 0.7125, so the row
    // and its frame just fit. The window is never made narrower.
    const float wanted = entries->component<Grid>()->cellWidth * static_cast<float>(entries->childCount());
    Object* window = entries->parent()->find("Window");
    if (Widget* sheet = window ? window->component<Widget>() : nullptr)
        sheet->width = std::max(sheet->width, static_cast<int>(std::min(wanted + frame, widest)));
    const float scale = std::min((widest - frame) / wanted, 1.0f);
    entries->transform().setLocalScale({scale, scale, 1});
}

bool SubmenuScript::IsClosed(Tutorial::LOCK_CATEGORY category, const Ref<Object>& entry) const {
    std::string why;
    // Without an entry there is no place for the tooltip, so the answer is false even for a locked
    // category, and the caller goes on.
    if (!Tutorial::IsLock(category, &why) || !entry) return false;
    UtilFunctions::CreateTooltipBox(entry->transform().position(), why);
    return true;
}

void SubmenuScript::OnArena() {
    if (!IsClosed(ARENA, aranaObject)) TellLobby("OpenArena");
}
void SubmenuScript::OnGoldencat() {
    if (!IsClosed(CAT_DUNGEON, catObject)) TellLobby("OpenGoldenCat");
}
void SubmenuScript::OnSoul() {
    if (!IsClosed(SOUL_DUNGEON, soulObject)) TellLobby("OpenSoulDungeon");
}
void SubmenuScript::OnProp() {
    if (!IsClosed(PROP_DUNGEON, propObject)) TellLobby("OpenPropDungeon");
}
void SubmenuScript::OnTowerOfExam() {
    if (IsClosed(TOWER_OF_EXAM, towerObject)) return;
    setShown(TowerSelectObject, true);
    // These two marks split the single one that Initialize() puts on the tower's button, which
    // shows if either part has news.
    setShown(TowerTopNew, user().IS_TOWER_NEW());
    setShown(TowerBottomNew, user().IS_CULVERT_NEW());
}
void SubmenuScript::OnTowerOfExam_Top() { TellLobby("OpenTowerOfExam"); }
void SubmenuScript::OnTowerOfExam_Down() {
    const auto& locks = user().serverLockInfo;
    if (locks && locks->bGrinder) TellLobby("OpenCulvert");
    else if (TowerDownLock)
        UtilFunctions::CreateTooltipBox(TowerDownLock->transform().position(), localized("Text_ScheduledUpdates"));
}
void SubmenuScript::OnCashStore() {
    TellLobby("OpenCrystalShop", CrystalShopPage{OpendCondition::Worldmap_ShopFrom, OpenPageType::SUMMON});
}
void SubmenuScript::OnStore() { TellLobby("OpenStore"); }
void SubmenuScript::OnCraft() { TellLobby("OpenCraft"); }
void SubmenuScript::OnHeroMix() { TellLobby("OpenHeroMix"); }
void SubmenuScript::OnClose() { TellLobby("CloseSubMenu"); }
void SubmenuScript::OnClose_TowerSelect() { setShown(TowerSelectObject, false); }

REGISTER(SubmenuScript, Component) {
    FIELDS(aranaObject, catObject, soulObject, propObject, towerObject, aranaLook, catLock, soulLook, propLook,
           towerLock, CashShopLock, StoreLock, CraftLock, HeroMixLock, ArenaNew, SoulNew, TowerOfExamNew, CashShopNew,
           StoreNew, TowerSelectObject, TowerTopNew, TowerBottomNew, TowerDownLock, ShopGuideMaker);
    OPERATIONS(Initialize, OnArena, OnGoldencat, OnSoul, OnProp, OnTowerOfExam, OnTowerOfExam_Top, OnTowerOfExam_Down,
               OnCashStore, OnStore, OnCraft, OnHeroMix, OnClose, OnClose_TowerSelect);
}

} // namespace game
