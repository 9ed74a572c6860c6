#include "client/data/GameDataTable.h"
#include "client/data/Grinders.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/GemInformation.h"
#include "client/records/GrinderInformation.h"

namespace game {

Request<> UserDataManagerStandalone::GetUserGemInformation() {
    co_await WaitForRandom();
    if (!userGemInfo) userGemInfo = make<UserGemInformation>();
    auto six = [](int each) {
        auto gems = make<GemInformation>();
        gems->count.assign(6, each);
        return gems;
    };
    userGemInfo->RedGems = six(99);
    userGemInfo->BlueGems = six(99);
    userGemInfo->GreenGems = six(99);
    userGemInfo->YellowGems = six(99);
    userGemInfo->GrayGems = six(99);
    userGemInfo->RainbowGems = six(0);
}

Request<bool> UserDataManagerStandalone::RefineGem(GEM_TYPE src_type, int src_grade, bool bDecomposition,
                                                   Callback<bool> response) {
    co_await NotEmulated("RefineGem");
}

Request<bool> UserDataManagerStandalone::RefineRainbowGem(Callback<bool> response) {
    co_await NotEmulated("RefineRainbowGem");
}

Request<> UserDataManagerStandalone::GetGrinderInformation() {
    if (!GrinderInfos->empty()) co_return;
    for (int64_t id = 0; auto& kind : GameDataTable::Instance().GetGrinderDatas()) {
        auto grinder = make<GrinderInformation>();
        grinder->id = id++;
        grinder->grinderId = kind->id;
        grinder->set_type = kind->setType;
        grinder->grade = kind->grade;
        GrinderInfos->set(grinder->id, grinder);
    }
    co_await nextFrame();
}

Request<> UserDataManagerStandalone::GrindingItem(int64_t ItemId, int64_t GrinderId) {
    co_await NotEmulated("GrindingItem");
}

Request<> UserDataManagerStandalone::ItemGrinderReset(int64_t ItemId) { co_await NotEmulated("ItemGrinderReset"); }

Request<> UserDataManagerStandalone::SellGrinder(std::vector<int64_t> ids) { co_await NotEmulated("SellGrinder"); }

} // namespace game
