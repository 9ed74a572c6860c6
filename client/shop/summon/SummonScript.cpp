#include "client/shop/summon/SummonScript.h"

#include "client/data/Constants.h"
#include "client/data/UtilTexts.h"
#include "client/items/CommonItemPopup.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/LobbyMenu.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/ShopRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/shop/MileageScript.h"
#include "client/shop/ProductRules.h"
#include "client/shop/RoomForPurchase.h"
#include "client/shop/summon/Summoning.h"
#include "client/ui/MessageBox.h"
#include "client/ui/ShowPrice.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/World.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

void SummonScript::Initialize() {
    SetAmounts();
    with(scrollView, [](ScrollView& view) { view.ResetPosition(); });
    with(grid, [](Grid& buttons) { buttons.RepositionLater(); });
    ShowGuide();
}

void SummonScript::ShowGuide() {
    if (guideMaker) UtilFunctions::CallPanel(guideMaker.get(), "Initialize");
}

// ---- What the player has, and events ----

static void showEvent(const std::vector<Ref<Object>>& banners, const Ref<Label>& time, bool isOn,
                      const std::string& name, DateTime end) {
    for (auto& banner : banners) {
        setShown(banner, isOn);
        Label* label = banner && isOn ? banner->component<Label>() : nullptr;
        if (label) label->text = localized(name);
    }
    setShown(time, isOn);
    if (isOn) setText(time, UtilFunctions::MakeRemainTimeStr(end));
}

void SummonScript::SetAmounts() {
    const auto& scrolls = user().userSummonResourceInformation;
    const auto& events = user().userSummonEventInformation;
    if (!scrolls || !events) return;
    showEvent(summonEventObj, eventTime, events->IsSummonEvent(), events->summonEventBannerKey,
              events->summonEventEndDate);
    showEvent(specialSummonObj, specialTime, events->IsParticularSummonEvent(), events->particularSummonEventBannerKey,
              events->particularSummonEventEndDate);

    const bool hasRare = scrolls->rare_scroll >= 1;
    setText(normalHeroScrollAmount, UtilFunctions::GetMoneyUnit(scrolls->normal_scroll));
    setText(normal10ScrollAmount, UtilFunctions::GetMoneyUnit(scrolls->normal_scroll));
    const bool showsPrice = !hasRare && rareCashIcon; // false: the label shows the number of scrolls
    setText(rareHeroScrollAmount,
            UtilFunctions::GetMoneyUnit(showsPrice ? Constants::SUMMON_CASH_COST : scrolls->rare_scroll));
    setShown(rareCardIcon, hasRare);
    setShown(rareCashIcon, !hasRare);
    setText(rare10ScrollAmount, std::to_string(Constants::SUMMON_CASH_COST_10));
    showPrice(letterButton, summonWay(SUMMON_TYPE::NORMAL_SCROLL)->price);
    showPrice(lettersButton, summonWay(SUMMON_TYPE::NORMAL_SCROLL_10)->price);
    showPrice(rareButton, summonWay(hasRare ? SUMMON_TYPE::RARE_SCROLL : SUMMON_TYPE::CRYSTAL_SCROLL)->price);
    showPrice(crystalsButton, summonWay(SUMMON_TYPE::CRYSTAL_SCROLL_10)->price);
    showPrice(specialButton, summonWay(SUMMON_TYPE::CRYSTAL_SCROLL_10_1)->price);
    showPrice(friendButton, summonWay(SUMMON_TYPE::FRIEND_SCROLL)->price);
    showPrice(itemButton, {{REWARD_TYPE::FRIENDSHIP, Constants::SUMMON_ITEM_FRIENDSHIP_COST}});
    setShown(rareHeroScrollNew, scrolls->bScrollGet);
}

void SummonScript::onFrame() { SetAmounts(); }

// ---- Heroes ----

void SummonScript::SummonRare() {
    const auto& scrolls = user().userSummonResourceInformation;
    Summon(scrolls && scrolls->rare_scroll >= 1 ? SUMMON_TYPE::RARE_SCROLL : SUMMON_TYPE::CRYSTAL_SCROLL);
}

void SummonScript::Summon(SUMMON_TYPE type) {
    if (isSummoning || LobbyMenu::bVisitOtherUserMode) return;
    currentSummonType = type;
    start(SummonProcess(type));
}

static bool isInvitation(SUMMON_TYPE type) {
    return type == SUMMON_TYPE::NORMAL_SCROLL || type == SUMMON_TYPE::RARE_SCROLL;
}

Task<> SummonScript::SummonProcess(SUMMON_TYPE type) {
    const During summoning(isSummoning);
    const SummonWay& way = *summonWay(type);
    auto& player = user();
    if (freeHeroPlaces() < way.places) {
        co_await offerToMakeRoom(SLOT_TYPE::HERO);
        co_return;
    }
    if (way.givesMileage && player.userinfo->MileagePoint >= Constants::USER_MILEAGEMAX &&
        !co_await MessageBox::Confirm("Text_MiliageIsFull"))
        co_return;
    if (!canPay(player, way.price)) {
        co_await MessageBox::Tell(way.tooFew);
        co_return;
    }
    // The tutorial has told the player to summon, so he is not asked to confirm.
    const bool isTaught = Tutorial::IsPlayingTutorial() && isInvitation(type);
    Tutorial::SendTutorialMessage("EVENT_SUMMON_POPUP_OPEN");
    const BoxText question{.text = localized("Text_SummonHero_Confirm", localized(way.text, way.price.front().amount)),
                           .confirm = "Text_OK",
                           .refuse = "Text_Cancel",
                           .bNoLocalization = true};
    if (!isTaught && !co_await MessageBox::Confirm(question)) co_return;
    Tutorial::SendTutorialMessage("EVENT_SUMMON_POPUP_OK");

    Summoned summoned;
    {
        BusySign busy;
        summoned = co_await payAndSummon(type);
    }
    with(mileageScript, [](MileageScript& gifts) { gifts.Initialize(); });
    ShowGuide();
    TellLobby("TutorialGuildMakerInit");
    StartSummmonCard(summoned.heroes, type);
}

void SummonScript::StartSummmonCard(std::vector<Shared<CharacterInformation>> heroes, SUMMON_TYPE type) {
    cards.single = summonCard;
    cards.several = summonCards;
    cards.Show({std::move(heroes), type});
}

// ---- An item for friendship points ----

void SummonScript::SummonNormalItemFriend() {
    if (isSummoning || LobbyMenu::bVisitOtherUserMode) return;
    currentSummonType = SUMMON_TYPE::FRIEND_ITEM_SCROLL;
    start(SummonItemProcess());
}

Task<> SummonScript::SummonItemProcess() {
    const During summoning(isSummoning);
    auto& player = user();
    if (player.HasItemFull()) {
        co_await offerToMakeRoom(SLOT_TYPE::ITEM);
        co_return;
    }
    if (player.userinfo->friendshipScore < Constants::SUMMON_ITEM_FRIENDSHIP_COST) {
        co_await MessageBox::Tell("Text_SummonHero_Error_Friendship");
        co_return;
    }
    const BoxText question{.text =
                               localized("Text_SummonItem_Confirm", localized("Text_SummonItem_Friendship",
                                                                              Constants::SUMMON_ITEM_FRIENDSHIP_COST)),
                           .confirm = "Text_OK",
                           .refuse = "Text_Cancel",
                           .bNoLocalization = true};
    if (!co_await MessageBox::Confirm(question)) co_return;
    Shared<NewItemInformation> item;
    {
        BusySign busy;
        item = co_await player.shop().SummonItem(SUMMON_TYPE::FRIEND_ITEM_SCROLL); // also updates friendship points
    }
    Object* root = UtilFunctions::GetUIRoot();
    if (!item || !itemPopup || !root) co_return;
    const Ref<Object> popup = clone(*itemPopup, *root);
    Guard close([popup] {
        if (popup) popup->destroy();
    });
    popup->show();
    if (CommonItemPopup* card = popup->component<CommonItemPopup>()) card->Initialize(item);
    co_await until([&] { return !popup || !popup->isActive(); });
}

REGISTER(SummonScript, Component) {
    FIELDS(scrollView, grid, normalHeroScrollAmount, normal10ScrollAmount, rareHeroScrollAmount, rare10ScrollAmount,
           rareCardIcon, rareCashIcon, letterButton, lettersButton, rareButton, crystalsButton, specialButton,
           friendButton, itemButton, rareHeroScrollNew, summonEventObj, specialSummonObj, eventTime, specialTime,
           summonCard, summonCards, itemPopup, mileageScript, guideMaker);
    OPERATIONS(Initialize, SummonNormal, SummonNormal10, SummonRare, Summon10, SummonSpecial10, SummonNormalFriend,
               SummonNormalItemFriend);
}

} // namespace game
