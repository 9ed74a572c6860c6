#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

struct FriendInformation;

// Shows a friend and the hero that he lends.
class BattleFriendSlot : public Component {
public:
    // Set by templates; all are optional.
    Ref<Label> LevelName; // the friend's level and name
    Ref<TextureWidget> MainCharacter;
    Ref<Label> MainCharacterName, MainCharacterLevel;
    std::vector<Ref<Object>> MainCharacterStars;

    void Initialize(const Shared<FriendInformation>& lender);
    void RefreshFriendInfo() { bRefreshed = false; } // shows the friend again in the next frame
    void onFrame() override;

    Shared<FriendInformation> CurrentFI;

private:
    void ApplyFriendInfo();
    bool bRefreshed = false;
    std::string loaded_face;
};

} // namespace game
