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

// The party that defends another player, and the skill of its leader. A screen of its own, so that it can lie above the
// party screen:
//
//     OpenScreen<ArenaOpponentDefenceDeckInfo>("ArenaDeck", entry);   // with a button to fight him
//     OpenScreen<ArenaOpponentDefenceDeckInfo>("ArenaDeck", pzguid);
class ArenaOpponentDefenceDeckInfo : public Component {
public:
    // Set by templates.
    Ref<Object> arenaDeckContainer, leaderSkillContainer, goBattleBtn;
    std::vector<Ref<HeroSlot>> heroSlots; // by place in the party
    Ref<PlacePicture> stage; // where the heroes stand: a HeroFigure for the leader and one for each of the others
    Ref<TextureWidget> leaderSkilIcon, texFace;
    Ref<Label> leaderSkillName, leaderSkillDesc, labelUserLv, labelUserName, labelScore;

    Ref<ArenaOpponentUserSlot> battleSlot; // the entry that it was opened from

    void Initialize(int64_t player);
    void Initialize(ArenaOpponentUserSlot* entry);
    void OnBattle(); // closes it and fights the player of the entry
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
