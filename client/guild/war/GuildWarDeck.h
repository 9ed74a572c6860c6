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

// Shows a defence party of the guild war, and the skill of the party's leader. An empty party is shown as a training
// dummy.
class GuildWarDeck : public Component {
public:
    std::vector<Ref<HeroSlot>> heroSlots;
    Ref<Object> leaderSkillContainer;
    Ref<TextureWidget> leaderSkilIcon;
    Ref<Label> leaderSkillName, leaderSkillDesc;

    void SetPartyInfo(const Shared<Party>& party, const ById<CharacterInformation>& heroes);
    void StartUpdateLeaderSkillDisplay(const HeroSlot* leader); // null: the party has no leader

    // Puts the training dummy into an empty party, so that the attacker has somebody to fight.
    static void FillEmpty(Party& party, ById<CharacterInformation>& heroes, int64_t owner);

    // A hero of another player may be unknown to this version of the game. Then ShowHero() leaves the slot empty, and
    // FaceOf() returns null.
    static void ShowHero(HeroSlot& slot, const Shared<CharacterInformation>& hero);
    static Ref<Texture> FaceOf(const Shared<CharacterInformation>& hero);
    static Ref<Texture> FaceOf(int vnum, int cnum);
};

} // namespace game
