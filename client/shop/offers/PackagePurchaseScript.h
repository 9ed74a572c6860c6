#pragma once

#include <memory>
#include <vector>

#include "client/shop/offers/PackageOffers.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Texture;
class TextureWidget;
} // namespace engine

namespace game {

class BackBtnComponent;
class PackageProductSlot;

// A pop-up that offers one or more packages, with a large picture.
class PackagePurchaseScript : public Component {
public:
    // Set by the template.
    PackageOffer offer{};
    Ref<Object> Container; // hidden until the picture is loaded
    Ref<TextureWidget> BgTexture;
    Ref<BackBtnComponent> BackButton;
    std::vector<Ref<PackageProductSlot>> ProductSlotList; // one for each package
    Ref<Label> PurchaseDuration; // the period in which an attendance package is on sale

    void Initialize(const CProductData& product) { Initialize(std::vector{product}); }
    void Initialize(const std::vector<CProductData>& products);
    void OnBuy(PackageProductSlot* slot);
    void OnClose();
    void OnConfirmToClose();

private:
    Task<> InitializeProcess(PRODUCT_TYPE first);
    Task<> ShowPicture(PRODUCT_TYPE first);
    void ShowDuration(PRODUCT_TYPE package);
    Task<> ProcessBuy(CProductData product);
    Task<> CloseProcess();

    std::shared_ptr<Texture> picture;
    bool isWorking = false;
};

} // namespace game
