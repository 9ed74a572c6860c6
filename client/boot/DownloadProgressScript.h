#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Slider;
class TextureWidget;
} // namespace engine

namespace game {

// Shows how far a download is. A large one brings a comic to leaf through, which stays until the player closes it.
class DownloadProgressScript : public Component {
public:
    // Filled by the template "PageDoor/DownloadProgress".
    Ref<Object> webtoonObject, closeWebtoonObject, downloadProgressObject;
    Ref<TextureWidget> imageTexture;
    Ref<Slider> downloadSlider;
    Ref<Label> downloadProgressText, downloadLengthText;
    int maxDownloadImagePage = 5;

    void SetWebtoonMode();
    void UpdateDownload(float progress);
    void UpdateDownloadLength(int current, int max, int64_t downloadLength, int64_t downloadSize);
    void EndDownload();

    void OnSkip(); // closes it
    void OnNext();
    void OnPrev();
    void GoPage(int page);

    int Page() const { return currentImagePage; }

private:
    Task<> LoadImage(int image_no);

    int currentImagePage = 1;
    bool bWebtoonMode = false;
    Running<> loading;
};

} // namespace game
