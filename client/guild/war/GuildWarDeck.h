#pragma once

#include <vector>

#include "client/records/Callback.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Texture;
class TextureWidget;
} // namespace engine

namespace game {

class CharacterInformation;
class HeroSlot;
class Party;

// A party that defends a member of a guild at war, and the skill of its leader. An empty one shows a training dummy.
class GuildWarDeck : public Component {
public:
    std::vector<Ref<HeroSlot>> heroSlots; // by place in the party
    Ref<Object> leaderSkillContainer;
    Ref<TextureWidget> leaderSkilIcon;
    Ref<Label> leaderSkillName, leaderSkillDesc;

    void SetPartyInfo(const Shared<Party>& party, const ById<CharacterInformation>& heroes);
    void StartUpdateLeaderSkillDisplay(const HeroSlot* leader); // null: the party has none

    // Puts the dummy into an empty party, so that it can be fought.
    static void FillEmpty(Party& party, ById<CharacterInformation>& heroes, int64_t owner);

    // Other players may have a newer version, with heroes that these tables lack: such a card is empty, such a face null.
    static void ShowHero(HeroSlot& card, const Shared<CharacterInformation>& hero);
    static Ref<Texture> FaceOf(const Shared<CharacterInformation>& hero);
    static Ref<Texture> FaceOf(int vnum, int cnum);
};

} // namespace game
