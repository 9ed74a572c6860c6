#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

class ArenaOpponentUserSlot;
class CharacterInformation;
class HeroSlot;
class Party;
class PlacePicture;

// A screen with another player's defence party and the skill of its leader. It may lie over the party screen. It opens
// in two forms:
//
//     OpenScreen<ArenaOpponentDefenceDeckInfo>("ArenaDeck", entry);   // with the player's name and a button to fight
//     OpenScreen<ArenaOpponentDefenceDeckInfo>("ArenaDeck", pzguid);  // with the party only
class ArenaOpponentDefenceDeckInfo : public Component {
public:
    // Set by templates.
    Ref<Object> arenaDeckContainer, leaderSkillContainer, goBattleBtn;
    std::vector<Ref<HeroSlot>> heroSlots; // by position in the party
    // Shows 3D models of the heroes. Its template has the objects "Leader" and "Hero1" to "Hero4", each with a
    // HeroFigure.
    Ref<PlacePicture> stage;
    Ref<TextureWidget> leaderSkilIcon, texFace;
    Ref<Label> leaderSkillName, leaderSkillDesc, labelUserLv, labelUserName, labelScore;

    Ref<ArenaOpponentUserSlot> battleSlot; // the list entry from which this screen was opened, or null

    void Initialize(int64_t player);
    void Initialize(ArenaOpponentUserSlot* entry);
    void OnBattle(); // closes this screen and prepares the fight with the player of battleSlot
    void OnClose();

private:
    struct Player {
        std::string face, name;
        int level = 0, score = 0;
    };
    void Open(int64_t account, std::optional<Player> player);
    Task<> Load(int64_t account, std::optional<Player> player);
    void ShowFigures(const Party& party, const OrderedMap<int64_t, Shared<CharacterInformation>>& heroes);

    Running<> loading;
};

} // namespace game
