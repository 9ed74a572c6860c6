#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"

namespace game {

class CharacterInformation;
class NewItemInformation;

// Links in the chat. Their payload is "User_…", "Hero_…" or "Item_…" with fields between underscores; other clients read
// the same. Nothing in them is trusted: the readers answer nothing for what they can't read.
namespace ChatLinks {

struct User {
    std::string name;
    int level = 0, leaderVnum = 0, leaderCnum = 0;
    int64_t pzguid = 0;
    std::string guildName;
};
struct Hero {
    int vnum = 0, stars = 0, level = 0, cnum = 0;
};

std::string BuildUserInfo(); // the player himself, as a whole link
std::string BuildHeroInfo(const CharacterInformation& hero);
std::string BuildItemInfo(const NewItemInformation& item);

std::optional<User> ParseUserInfo(std::string link);
std::optional<Hero> ParseHeroInfo(std::string link); // null too if the tables lack the hero or his costume
Shared<NewItemInformation> ParseItemInfo(std::string link);

// A line of another player as it may be shown: valid text of a sensible length, without colours of its own, and with
// links only where their fields can be read. Tells who wrote it, if the line says so.
struct Clean {
    std::string text;
    int64_t sender = 0;
};
Clean cleaned(std::string_view line);

} // namespace ChatLinks
} // namespace game
