#include "client/model/PartyRules.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using enum PROPERTY_TYPE;

TEST(PartyRules, SayWhyAHeroMayNotJoin) {
    const PartyMember knight{.id = 1, .vnum = 100100, .element = Fire};
    const PartyMember lent{.id = 1, .vnum = 100300, .element = Fire, .owner = PartyMember::Friend};
    const PartyMember mercenary{.id = 9, .vnum = 100400, .element = Fire, .owner = PartyMember::GuildMember};
    PartyRules rules{.places = 3, .elsewhere = {7}, .banned = {1007}, .used = {1008}};
    const PartyRules fire{.places = 3, .element = Fire, .isOneElement = true};
    const PartyRules raid{.places = 1, .hasGuildPlace = true};
    struct {
        const char* what;
        PartyRules rules;
        std::vector<PartyMember> party;
        PartyMember hero;
        JoinRefusal why;
    } cases[] = {
        {"another one", rules, {knight}, {.id = 2, .vnum = 100200}, JoinRefusal::None},
        {"the same family", rules, {knight}, {.id = 2, .vnum = 100105}, JoinRefusal::SameFamily},
        {"another family of the character", rules, {knight}, {.id = 2, .vnum = 100110}, JoinRefusal::None},
        {"no place left", rules, {knight, knight, knight}, {.id = 2, .vnum = 100200}, JoinRefusal::Full},
        {"tired", rules, {}, {.id = 2, .vnum = 100200, .isReady = false}, JoinRefusal::NotReady},
        {"a second friend", rules, {lent}, lent, JoinRefusal::SecondFriend},
        {"left out", rules, {}, {.id = 7, .vnum = 100200}, JoinRefusal::Elsewhere},
        {"a friend's hero with such an id", rules, {}, {.id = 7, .vnum = 1, .owner = PartyMember::Friend}, {}},
        {"banned in any form", rules, {}, {.id = 2, .vnum = 100711}, JoinRefusal::Banned},
        {"used in any form", rules, {}, {.id = 2, .vnum = 100811}, JoinRefusal::Used},
        {"another element", fire, {}, {.id = 2, .vnum = 100200, .element = Water}, JoinRefusal::WrongElement},
        {"the guild's place", raid, {knight}, mercenary, JoinRefusal::None},
        {"a full raid", raid, {knight, mercenary}, {.id = 2, .vnum = 100200}, JoinRefusal::Full},
        {"a second mercenary", raid, {knight, mercenary}, mercenary, JoinRefusal::SecondGuildMember},
    };
    for (auto& c : cases) EXPECT_EQ(c.rules.WhyNot(c.party, c.hero), c.why) << c.what;
}

} // namespace
} // namespace game
