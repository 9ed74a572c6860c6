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

// Functions for lists of other players. These players may have a newer version of the game, with heroes and costumes
// that are missing in this version's tables.

Shared<CharacterInformation> leaderRecord(int vnum, int cnum); // a record that is just enough for faceOf and modelOf
std::string faceOf(const CharacterInformation& leader); // the portrait's name; a neutral picture for unknown heroes
std::string modelOf(const CharacterInformation& hero); // name of the template; empty for unknown heroes

// Shows the name and the emblem of a player's guild, or `none` if guildId is 0.
void showGuild(int64_t guildId, const FriendGuidlInfo* guild, const Ref<Object>& none, const Ref<Label>& name,
               const Ref<TextureWidget>& mark);

} // namespace game
