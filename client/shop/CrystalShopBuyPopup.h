#pragma once

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class PriceButton;
class Sprite;
} // namespace engine

namespace game {

class CrystalShopSlot;
class InputBoxScript;
struct CProductData;

// A pop-up that describes a product and buys it.
//
// A purchase, from the touch on a product to the new amounts on the screen, with paths in the folder client. Everything
// is sold for currencies of the game: there is no payment with real money.
//   CrystalShopSlot::OnBuy                 shop/CrystalShopSlot.cpp         opens the pop-up if the product is offered
//   CrystalShopBuyPopup::OnBuy             shop/CrystalShopBuyPopup.cpp     starts ProcessBuy
//   needsHeroPlace                         shop/ProductRules.cpp            a hero is only sold if a slot is free
//   whyNotBuy                              shop/ProductRules.cpp            checks level, money and any other room
//   ShopRequests::BuyResource              model/requests/ShopRequests.inc  the request; two classes implement it:
//     EmulatedShopRequests                 emulation/EmulatedShop.cpp       without a server: calls the next two
//       pay                                model/Money.cpp                  takes the price
//       Deliver                            emulation/EmulatedShop.cpp       gives the goods
//     NetworkShopRequests                  net/requests/ShopRequests.cpp    with a server: as follows
//   UserDataManagerNetwork::Ask            net/Ask.h                        sends the form and reads the answer
//   UserDataManagerNetwork::TakeEnvelope   net/UserDataManagerNetwork.cpp   sets what each answer has, such as crystals
//   UserDataManagerNetwork::ApplyResult    net/Rewards.cpp                  sets the new totals: gold, keys, tickets
//   MyInfoScript::RefreshProcess           lobby/MyInfoScript.cpp           shows gold and crystals, twice a second
//   CrystalShopMoneyScript::onFrame        shop/CrystalShopMoneyScript.cpp  shows the other currencies, in each frame
//   afterPurchase                          model/Money.cpp                  asks for the new limits and mails
//   refreshLobby                           lobby/LobbyBadges.cpp            a hook: updates the lobby's badges
//   CrystalShopScript::ShowPage            shop/CrystalShopScript.cpp       fills the page of the shop again
// model/Currencies.cpp knows where the player's total of each currency is stored.
class CrystalShopBuyPopup : public Component {
public:
    // Set by the template.
    Ref<Label> title, content;
    Ref<Sprite> productIcon;
    Ref<PriceButton> price;
    Ref<InputBoxScript> inputBoxScript; // input of the new name, if the product is a change of name

    void Initialize(CrystalShopSlot* slot);
    void OnBuy();
    void OnClose();

    Row<CProductData> productData;
    Ref<CrystalShopSlot> productSlot;

private:
    Task<> ProcessBuy(PRODUCT_TYPE type);
    // Returns whether the purchase succeeded. No value: the player has cancelled, or his new name is invalid.
    Task<std::optional<bool>> SendPurchase(PRODUCT_TYPE type);
    Task<std::optional<bool>> ChangeNickname();
    bool isBuying = false;
};

} // namespace game
