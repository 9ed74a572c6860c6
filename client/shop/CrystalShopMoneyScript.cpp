#include "client/shop/CrystalShopMoneyScript.h"

#include "client/data/UtilTexts.h"
#include "client/model/Money.h"
#include "client/model/UserDataManager.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Set.h"

namespace game {

void CrystalShopMoneyScript::SetFlags(int flag) {
    setShown(rareScrollObj, flag & RARE_SCROL);
    setShown(soulCoinObj, flag & SOUL_COIN);
    setShown(honorObj, flag & HONOR);
    setShown(goldenTicketObj, flag & GOLDEN_TICKET);
    setShown(friendshipObj, flag & FRIENDSHIP);
    setShown(heroAdventObj, flag & ADVENT_COST);
    with(grid, [](Grid& strip) { strip.RepositionLater(); });
}

void CrystalShopMoneyScript::onFrame() {
    const auto& player = user();
    if (!player.userinfo || !player.userSummonResourceInformation) return;
    const auto write = [&](const Ref<Label>& label, REWARD_TYPE currency) {
        setText(label, UtilFunctions::GetMoneyUnit(owned(player, currency)));
    };
    write(rareScrollLabel, REWARD_TYPE::RARE_SCROLL);
    write(soulCoinLabel, REWARD_TYPE::SOUL_COIN);
    write(honorLabel, REWARD_TYPE::HONOR);
    write(goldenTicketLabel, REWARD_TYPE::GOLDEN_TICKET);
    write(friendshipLabel, REWARD_TYPE::FRIENDSHIP);
    write(heroAdventLabel, Currency::named("adventCost")->type);
}

REGISTER(CrystalShopMoneyScript, Component) {
    FIELDS(rareScrollObj, soulCoinObj, honorObj, goldenTicketObj, friendshipObj, heroAdventObj, rareScrollLabel,
           soulCoinLabel, honorLabel, goldenTicketLabel, friendshipLabel, heroAdventLabel, grid);
    OPERATIONS(SetFlags);
}

} // namespace game
