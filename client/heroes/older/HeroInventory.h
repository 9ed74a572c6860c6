#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
} // namespace engine

namespace game {

class CharacterSlot;
class HeroPreviewScript;

// The plain list of all heroes, from which the player chooses the one who stands for him. Only the console opens it.
class HeroInventory : public Component {
public:
    // Set by the template.
    Ref<CharacterSlot> HeroItem; // the first entry, on a CharacterGridScript
    Ref<Label> Count;
    Ref<Object> window;
    Ref<HeroPreviewScript> preview; // takes the place of the window

    Task<> UpdateInfo();
    void ChangePlayerLeader(); // shows the arrows of the entries, or hides them
    void SetPlayerLeader(CharacterSlot* slot);
    Task<> StartSetPlayerLeader(int64_t Id);
    void OnHero(CharacterSlot* slot);
    void OnOpenCatalogue();
    void OnClose();

    void onStarted() override;
    void onDisabled() override;

private:
    bool bChangePlayerLeaderMode = false;
};

} // namespace game
