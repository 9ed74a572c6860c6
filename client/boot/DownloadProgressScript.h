#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Slider;
class TextureWidget;
} // namespace engine

namespace game {

// Shows the progress of a download. During a large one the player can read a comic, which stays until he closes it.
class DownloadProgressScript : public Component {
public:
    struct PAGE_BUTTON {
        int page = -1; // -1: the button does nothing
        Ref<Object> button;
    };

    // Filled by the template "PageDoor/DownloadProgress".
    Ref<Object> webtoonObject, closeWebtoonObject, downloadProgressObject;
    Ref<TextureWidget> imageTexture;
    Ref<Slider> downloadSlider;
    Ref<Label> downloadProgressText, downloadLengthText;
    int maxDownloadImagePage = 5;
    std::vector<PAGE_BUTTON> pageButtons;

    void SetWebtoonMode();
    void UpdateDownload(float progress);
    void UpdateDownloadLength(int current, int max, int64_t downloadLength, int64_t downloadSize);
    void EndDownload();

    void OnSkip(); // closes the panel
    void OnNext();
    void OnPrev();
    void GoPage(Object* button);

private:
    void ShowPage(int page);
    Task<> LoadImage(int image_no);

    int currentImagePage = 1;
    bool bWebtoonMode = false;
    Running<> loading;
};

} // namespace game
