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
// BuildHeroInfo and BuildItemInfo return only the part of a link after "Hero_" or "Item_".
std::string BuildHeroInfo(const CharacterInformation& hero);
std::string BuildItemInfo(const NewItemInformation& item);

std::optional<User> ParseUserInfo(std::string link);
std::optional<Hero> ParseHeroInfo(std::string link);
Shared<NewItemInformation> ParseItemInfo(std::string link);

// A chat line that can be shown safely: colours and forged links are removed. `sender` is the pzguid of the writer, or
// 0 if the line does not contain it.
struct Clean {
    std::string text;
    int64_t sender = 0;
};
Clean cleaned(std::string_view line);

} // namespace ChatLinks
} // namespace game
