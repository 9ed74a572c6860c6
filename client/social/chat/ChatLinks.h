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

// Links in the chat: "User_", "Hero_" or "Item_", then fields with underscores between them. This form must stay, since
// other versions of the game use it. Players can forge links, so invalid links are read as null.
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

std::string BuildUserInfo(); // a complete link to the player, with [url] tags
std::string BuildHeroInfo(const CharacterInformation& hero); // fields after "Hero_", for example "11100_5_40_0"
std::string BuildItemInfo(const NewItemInformation& item); // fields after "Item_", separated by underscores

std::optional<User> ParseUserInfo(std::string link);
std::optional<Hero> ParseHeroInfo(std::string link); // also null if the tables lack the hero or his costume
Shared<NewItemInformation> ParseItemInfo(std::string link);

// A line of another player as it may be shown: valid text of a sensible length, without colours of its own, and with
// links only where their fields can be read. `sender` is the pzguid of the writer, or 0 if the line has no link to him.
struct Clean {
    std::string text;
    int64_t sender = 0;
};
Clean cleaned(std::string_view line);

} // namespace ChatLinks
} // namespace game
