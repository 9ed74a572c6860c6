#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Toggle;
} // namespace engine

namespace game {

class HeroInventoryDoc;
class HeroSlot;
class WorldInventoryScript;

// Edits the player's sets of favourite heroes. It works on copies until he saves them.
class HeroFavoriteEditScript : public Component {
public:
    // Set by the template.
    Ref<WorldInventoryScript> heroInventoryScript;
    Ref<HeroInventoryDoc> FavoriteInventory_doc; // the members of the shown set
    Ref<Label> FavoriteCountLabel;
    std::vector<Ref<Toggle>> SlotToggles; // one for each set; the names end in its number
    std::vector<Ref<Object>> SlotLocks;
    Ref<Object> SaveButton; // shown while something is not saved

    void Initialize();
    void OnHeroFromInventory(int64_t heroUID); // adds a hero to the shown set, or removes him
    void MarkMembers(); // in the list of the hub
    void OnSlotSelect(Toggle* toggle);
    void OnHero(HeroSlot* card);
    void OnSave() { Begin(Save()); }
    void OnClose() { Begin(CloseProcess()); }
    void UnlockSlot() { Begin(UnlockProcess()); }

private:
    void Load(int slotIndex, bool isForced);
    void ShowMembers(bool keepsPlace);
    void ShowSaveButton();
    void Close();
    void Begin(Task<> task); // one at a time
    Task<> Save();
    Task<> CloseProcess();
    Task<> UnlockProcess();

    OrderedMap<int, std::vector<int64_t>> favorite; // by set
    int currentFavoriteIndex = 0;
    std::vector<char> changes;
    Running<> work;
};

} // namespace game
