#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/emulation/requests/EmulatedAccountRequests.h"
#include "client/model/Belongings.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/records/RuneInformation.h"
#include "client/settings/ServerInfo.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace game {

static void needHero(int vnum) {
    if (!GameDataTable::Instance().GetHeroInfo(vnum)) throw MissingKeyError(format("There is no hero {0}", vnum));
}

Request<bool> EmulatedAccountRequests::TestSetup(std::string cheat, std::string value0, std::string value1,
                                                 std::string value2, std::string value3,
                                                 Callback<bool> responseSuccess) {
    if (!ServerInfo::Current().DevMode) co_return responseSuccess(false);
    if (cheat == "all") {
        while (!charInfo->empty()) removeHero(*this, charInfo->begin()->first);
        for (auto& kind : GameDataTable::Instance().GetHeroInfos()) {
            if (!kind->Appearance) continue;
            auto hero = CreateCharacter(kind->vnum, kind->StartStarRate, 1);
            charInfo->set(hero->id, hero);
        }
        partyInfo.reset();
        co_await nextFrame();
    } else if (cheat == "hero") {
        const int vnum = toInt(value0);
        needHero(vnum);
        const int stars = value1.empty() ? GameDataTable::Instance().GetHeroInfo(vnum)->StartStarRate : toInt(value1);
        const int level = value2.empty() ? 1 : toInt(value2);
        for (int left = value3.empty() ? 1 : toInt(value3); left > 0; left--) {
            auto hero = CreateCharacter(vnum, stars, level);
            charInfo->set(hero->id, hero);
        }
    } else if (cheat == "rune") {
        auto type = tryEnum<RUNE_TYPE>(value0);
        if (!type) type = tryEnum<RUNE_TYPE>(value1); // the rune panel sends the type as value1
        for (int left = toInt(value2); left > 0; left--) {
            if (!type) throw FormatError("\"" + value0 + "\" is no rune");
            const auto grade = static_cast<RUNE_GRADE>(gameRandom().range(1, 5));
            auto rune = CreateNewRune(*type, grade, gameRandom().range(1, 3));
            runeInfo->set(rune->id, rune);
        }
    }
    responseSuccess(true);
    co_await nextFrame();
}

Request<bool> EmulatedAccountRequests::TestGetHero(int vnum, Callback<bool> responseSuccess) {
    if (!ServerInfo::Current().DevMode) co_return responseSuccess(false);
    co_await WaitForRandom();
    if (vnum != 0) needHero(vnum);
    CreateHero(vnum, 0);
    responseSuccess(true);
}

Request<Shared<OrderedMap<std::string, std::string>>> EmulatedAccountRequests::GetTableDatas(
    Callback<Shared<OrderedMap<std::string, std::string>>> response) {
    co_await WaitForRandom();
    response(make<OrderedMap<std::string, std::string>>());
}

Request<> EmulatedAccountRequests::Cheat(std::string cheat, std::vector<std::string> arguments) {
    co_await nextFrame();
}

Request<> EmulatedAccountRequests::GetTutorialValues() {
    co_await nextFrame();
    throw NotImplementedError("[GetTutorialValues] There are none");
}

Request<> EmulatedAccountRequests::SetTutorialValue(TUTORIAL_TYPE type, int value) {
    co_await nextFrame();
    throw NotImplementedError("[SetTutorialValue] There are none");
}

} // namespace game
