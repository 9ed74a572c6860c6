#include "client/boot/DownloadProgressScript.h"

#include "client/assets/WebImageCache.h"
#include "client/settings/ServerInfo.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/draw/Texture.h"
#include "engine/store/Content.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Slider.h"

namespace game {

void DownloadProgressScript::UpdateDownload(float progress) {
    setShown(closeWebtoonObject, false);
    setShown(downloadProgressObject, true);
    with(downloadSlider, [&](Slider& slider) { slider.set(progress); });
}

void DownloadProgressScript::UpdateDownloadLength(int current, int max, int64_t downloadLength, int64_t downloadSize) {
    setText(downloadProgressText, format("[{0}/{1}]", current, max));
    setText(downloadLengthText, format("{0} bytes / {1} bytes", downloadLength, downloadSize));
}

void DownloadProgressScript::EndDownload() {
    with(downloadSlider, [](Slider& slider) { slider.set(1); });
    if (!bWebtoonMode) return OnSkip();
    setShown(downloadProgressObject, false);
    setShown(closeWebtoonObject, true);
}

void DownloadProgressScript::OnSkip() {
    object().hide();
    object().destroy();
}

// ---- The comic ----

void DownloadProgressScript::SetWebtoonMode() {
    if (bWebtoonMode) return;
    bWebtoonMode = true;
    setShown(webtoonObject, true);
    ShowPage(currentImagePage);
}

void DownloadProgressScript::OnNext() { ShowPage(currentImagePage % maxDownloadImagePage + 1); }
void DownloadProgressScript::OnPrev() { ShowPage(currentImagePage > 1 ? currentImagePage - 1 : maxDownloadImagePage); }

void DownloadProgressScript::GoPage(Object* button) {
    for (auto& entry : pageButtons)
        if (button && entry.button == button) {
            if (entry.page != -1) ShowPage(entry.page);
            return;
        }
}

void DownloadProgressScript::ShowPage(int page) {
    currentImagePage = page;
    loading.stop(); // an earlier page that arrives late would replace this one
    loading = start(LoadImage(page));
}

Task<> DownloadProgressScript::LoadImage(int image_no) {
    const std::string name = format("Toons/{0:D2}", image_no);
    setShown(Ref<Component>(imageTexture.get()), false);
    Ref<Texture> picture = static_cast<Texture*>(findAsset(Texture::kind, name));
    if (!picture && !ServerInfo::Current().webImageURL.empty()) {
        auto bytes = co_await WebImageCache::Request(ServerInfo::Current().webImageURL + name + ".jpg");
        static Texture* downloaded = new Texture("Toon", 1280, 720);
        if (bytes && downloaded->load(*bytes)) picture = *downloaded;
    }
    if (!picture) {
        log::warning("Failed to load image {0}", name);
        co_return;
    }
    setTexture(imageTexture, picture);
    setShown(Ref<Component>(imageTexture.get()), true);
}

RECORD(DownloadProgressScript::PAGE_BUTTON) { FIELDS(page, button); }
REGISTER(DownloadProgressScript, Component) {
    FIELDS(webtoonObject, closeWebtoonObject, downloadProgressObject, imageTexture, downloadSlider,
           downloadProgressText, downloadLengthText, maxDownloadImagePage, pageButtons);
    OPERATIONS(OnSkip, OnNext, OnPrev, GoPage);
}

} // namespace game
