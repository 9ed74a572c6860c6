#include <gtest/gtest.h>
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/records/CharacterInformation.h"

#include "tests/client/net/Belongings.h"

namespace game {

static const std::string box = "error ERR, box ERR [] 100000";

const std::vector<RequestRow> costumeRequests = {
    {"GetCostumeInformation", [](auto& s) { return s.player.heroes().GetCostumeInformation(); }, "getCostumeInfo",
     R"("costumeInfo":[{"cnum":7},{"cnum":8}])", "costumeInfos=[{cnum=7} {cnum=8}]", "error ERR"},
    {"RequestChangeCostumeState",
     [](auto& s) { return s.player.heroes().RequestChangeCostumeState(3, CostumeState::NONE); },
     "hero/setShowStyle target=3 show_style=NONE", "", "charInfo.3.show_style=3", "error ERR"},
    {"RequestEquipCostume", [](auto& s) { return s.player.heroes().RequestEquipCostume(3, 7); },
     "equipCostume target=3 costume_id=7", "", "charInfo.3.cnum=7", "error ERR"},
    {"GetFavoriteHeroes", [](auto& s) { return s.player.parties().GetFavoriteHeroes(); }, "party/getFavorite",
     R"("favoritePartyInfo":[["3","1"],null,["2","x"]])", "heroFavorites=[[3 1] [] [2]], error Invalid uid \"x\"", box},
    {"GetFavoriteHeroes without a list", [](auto& s) { return s.player.parties().GetFavoriteHeroes(); },
     "party/getFavorite", "", "heroFavorites=[]", box},
    {"EditFavoriteHeroes", [](auto& s) { return s.player.parties().EditFavoriteHeroes(1, {2, 3}, s.callback()); },
     "party/setFavorite favoriteNum=2 party[]=2 party[]=3", "", "heroFavorites=[[1] [2 3]], callback true",
     "callback false, " + box},
    {"EditFavoriteHeroes with an empty list",
     [](auto& s) { return s.player.parties().EditFavoriteHeroes(0, {}, s.callback()); },
     "party/setFavorite favoriteNum=1", "", "heroFavorites=[[] []], callback true", "callback false, " + box},
    {"EditFavoriteHeroes in a closed slot",
     [](auto& s) { return s.player.parties().EditFavoriteHeroes(2, {1}, s.callback()); },
     "party/setFavorite favoriteNum=3 party[]=1", "", "error Favourite slot 2 does not exist, callback true",
     "callback false, " + box},
    {"UnlockFavoriteSlot", [](auto& s) { return s.player.parties().UnlockFavoriteSlot(2, s.callback()); },
     "party/openFavoritePartySlot favoriteNum=3", "", "heroFavorites=[[1] [] []], callback true",
     "callback false, " + box},
};

TEST(CostumeRequests, SendFormsAndApplyAnswers) {
    check(costumeRequests, [](GameServer& server) {
        givenBelongings(server);
        server.player.heroFavorites = {{1}, {}};
    });
}

} // namespace game
