#pragma once

#include "client/lobby/LobbyWay.h"
#include "engine/core/Component.h"

namespace engine {
class Object;
}

namespace game {

// The lobby's two sub-menus, with buttons for the dungeons and for the shops.
class SubmenuScript : public Component {
public:
    Ref<Object> aranaObject, catObject, soulObject, propObject, towerObject; // the buttons that open the dungeons
    Ref<Object> aranaLook, catLock, soulLook, propLook, towerLock; // shown on the buttons of locked dungeons
    Ref<Object> CashShopLock, StoreLock, CraftLock, HeroMixLock;
    Ref<Object> ArenaNew, SoulNew, TowerOfExamNew, CashShopNew, StoreNew;
    // The window where the player chooses between the tower and the tunnels below it.
    Ref<Object> TowerSelectObject, TowerTopNew, TowerBottomNew, TowerDownLock;
    Ref<Object> ShopGuideMaker;

    void Initialize();
    void OnArena();
    void OnGoldencat();
    void OnSoul();
    void OnProp();
    void OnTowerOfExam();
    void OnTowerOfExam_Top();
    void OnTowerOfExam_Down();
    void OnCashStore();
    void OnStore();
    void OnCraft();
    void OnHeroMix();
    void OnClose();
    void OnClose_TowerSelect();

private:
    static void UpdateEntries(LobbyWay::From menu, Object* entries);
    // If the entry is closed, shows the reason and returns true.
    bool IsClosed(Tutorial::LOCK_CATEGORY category, const Ref<Object>& entry) const;
};

} // namespace game
