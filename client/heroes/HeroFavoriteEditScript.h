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

// Edits the player's sets of favourite heroes. All changes are made to copies until the player saves them.
class HeroFavoriteEditScript : public Component {
public:
    // Set by the template.
    Ref<WorldInventoryScript> heroInventoryScript;
    Ref<HeroInventoryDoc> FavoriteInventory_doc; // the members of the shown set
    Ref<Label> FavoriteCountLabel;
    std::vector<Ref<Toggle>> SlotToggles; // one tab for each set, named like Set_1
    std::vector<Ref<Object>> SlotLocks;
    Ref<Object> SaveButton; // shown while there are unsaved changes

    void Initialize();
    void OnHeroFromInventory(int64_t heroUID); // adds a hero to the shown set, or removes him
    void MarkMembers(); // puts frames around the members of the shown set in the list of all heroes
    void OnSlotSelect(Toggle* toggle);
    void OnHero(HeroSlot* card);
    void OnSave() { Begin(Save()); }
    void OnClose() { Begin(CloseProcess()); }
    void UnlockSlot() { Begin(UnlockProcess()); }

private:
    void Load(int slotIndex, bool isForced);
    void ShowMembers(bool keepsScroll);
    void ShowSaveButton();
    void Close();
    void Begin(Task<> task); // runs the task; does nothing while an earlier task runs
    Task<> Save();
    Task<> CloseProcess();
    Task<> UnlockProcess();

    OrderedMap<int, std::vector<int64_t>> favorite; // index of the set -> ids of its heroes, with all unsaved changes
    int currentFavoriteIndex = 0;
    std::vector<char> changes;
    Running<> work;
};

} // namespace game
