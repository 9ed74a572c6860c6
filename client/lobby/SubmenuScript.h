#pragma once

#include "client/lobby/LobbyWay.h"
#include "engine/core/Component.h"

namespace engine {
class Object;
}

namespace game {

// The sub-menus of dungeons and shops: what is closed, what is new, and the ways there.
class SubmenuScript : public Component {
public:
    Ref<Object> aranaObject, catObject, soulObject, propObject, towerObject; // the entries
    Ref<Object> aranaLook, catLock, soulLook, propLook, towerLock; // their locks
    Ref<Object> CashShopLock, StoreLock, CraftLock, HeroMixLock;
    Ref<Object> ArenaNew, SoulNew, TowerOfExamNew, CashShopNew, StoreNew;
    Ref<Object> TowerSelectObject, TowerTopNew, TowerBottomNew, TowerDownLock; // up the tower, or down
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
    static void UpdateDoors(LobbyWay::From menu, Object* entries);
    bool IsClosed(Tutorial::LOCK_CATEGORY category, const Ref<Object>& entry) const; // shows why
};

} // namespace game
