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

// How lists of other players show them. Their games may be newer, with heroes and costumes that these tables lack.

Shared<CharacterInformation> leaderRecord(int vnum, int cnum); // as far as a face needs it
std::string faceOf(const CharacterInformation& leader);  // the name of a neutral picture if the tables lack it
std::string modelOf(const CharacterInformation& hero); // empty if the tables lack it

// A player without a guild shows `none` in place of the name and the mark.
void showGuild(int64_t guildId, const FriendGuidlInfo* guild, const Ref<Object>& none, const Ref<Label>& name,
               const Ref<TextureWidget>& mark);

} // namespace game
