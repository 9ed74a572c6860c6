#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Object.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

class CharacterInformation;
struct FriendGuidlInfo;

// How lists show other players. They may play a newer version of the game, with heroes and costumes that are missing in
// the tables of this one.

Shared<CharacterInformation> leaderRecord(int vnum, int cnum); // a record that is just enough for faceOf and modelOf
std::string faceOf(const CharacterInformation& leader); // name of the picture; a neutral one for unknown heroes
std::string modelOf(const CharacterInformation& hero); // name of the template; empty for unknown heroes

// Shows the name and the emblem of a player's guild, or `none` if guildId is 0.
void showGuild(int64_t guildId, const FriendGuidlInfo* guild, const Ref<Object>& none, const Ref<Label>& name,
               const Ref<TextureWidget>& mark);

} // namespace game
