#include "client/shop/summon/Farewell.h"

#include <algorithm>

#include "client/heroes/AskBeforeUse.h"
#include "client/model/SoulStones.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/HeroRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserInfo.h"
#include "client/shop/summon/SummonCardScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Localization.h"

namespace game {

struct FarewellTexts {
    std::string question, result;
    int cost = 0; // gold
};

static FarewellTexts textsOf(Farewell way, const std::vector<Shared<CharacterInformation>>& heroes) {
    FarewellTexts texts;
    if (way == Farewell::Sale) SummonCardScript::MakeSellConfirmString(heroes, texts.question, texts.result);
    else SummonCardScript::MakeSoulExtractionConfirmStringAndCost(heroes, texts.question, texts.result, texts.cost);
    return texts;
}
std::string resultOf(Farewell way, const std::vector<Shared<CharacterInformation>>& heroes) {
    return textsOf(way, heroes).result;
}

Task<bool> agreeTo(Farewell way, std::vector<Shared<CharacterInformation>> heroes) {
    const char* warning = way == Farewell::Sale ? "Text_SelectSell_Hero_SpecialCheck" : "Text_SoulExtraction_Confirm1";
    if (std::string why; way == Farewell::SoulStones && Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC, &why)) {
        co_await MessageBox::Tell(why); // the workshop, where soul stones are spent, is still closed
        co_return false;
    }
    const auto hasStones = [](auto& hero) { return givesSoulStones(*hero); };
    if (way == Farewell::SoulStones && std::ranges::none_of(heroes, hasStones)) {
        co_await MessageBox::Tell("Text_SoulExtraction_Barred");
        co_return false;
    }
    std::vector<int64_t> ids;
    for (auto& hero : heroes) ids.push_back(hero->id);
    if (const std::string names = preciousAmong(ids);
        !names.empty() && !co_await MessageBox::Confirm(localized(warning, names)))
        co_return false;
    const FarewellTexts texts = textsOf(way, heroes);
    if (const int gold = user().userinfo->gold; gold < texts.cost) {
        co_await MessageBox::Tell(localized("ERR_Gacha_SoulExtraction_GoldShortage", gold, texts.cost));
        co_return false;
    }
    const std::string question = questionBeforeFarewell(ids, texts.question);
    co_return co_await askAbout(ids, question);
}

Task<bool> carryOut(Farewell way, std::vector<Shared<CharacterInformation>> heroes) {
    auto& player = user();
    std::vector<int64_t> ids;
    for (auto& hero : heroes) ids.push_back(hero->id);
    const FailureNotice failure;
    {
        BusySign busy;
        if (way == Farewell::Sale) co_await player.heroes().SellHero(ids);
        else co_await player.heroes().ExtractSoulStone(ids);
    }
    if (std::ranges::none_of(ids, [&](int64_t id) { return player.charInfo->contains(id); })) co_return true;
    co_await failure.Tell("Error_Refused");
    co_return false;
}

Task<Outcome> sayFarewell(Farewell way, Shared<CharacterInformation> hero) {
    const std::vector heroes{hero};
    if (!co_await agreeTo(way, heroes)) co_return Outcome::Kept;
    if (!co_await carryOut(way, heroes)) co_return Outcome::Refused;
    co_await MessageBox::Tell(resultOf(way, heroes));
    co_return Outcome::Left;
}

} // namespace game
