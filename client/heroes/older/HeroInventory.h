#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
} // namespace engine

namespace game {

class CharacterSlot;
class HeroPreviewScript;

// An older, plain list of all heroes, where the player can choose his leader hero. Only the developers' console opens
// it.
class HeroInventory : public Component {
public:
    // Set by the template.
    Ref<CharacterSlot> HeroItem; // the first hero's entry; CharacterGridScript copies it for the other heroes
    Ref<Label> Count;
    Ref<Object> window;
    Ref<HeroPreviewScript> preview; // opens in place of the window when the player touches a hero

    Task<> UpdateInfo();
    void ChangePlayerLeader(); // shows the arrows with which the player chooses his leader hero, or hides them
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
