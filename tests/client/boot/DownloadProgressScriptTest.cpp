#include "client/boot/DownloadProgressScript.h"

#include "engine/core/Template.h"
#include "engine/store/Content.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/TextureWidget.h"
#include "tests/client/ui/GameStage.h"

using namespace game;

namespace {

struct DownloadPanel : GameStage {
    Ref<DownloadProgressScript> panel;
    void SetUp() override {
        GameStage::SetUp();
        panel = clone(*loadTemplate("PageDoor/DownloadProgress"), *root).component<DownloadProgressScript>();
    }
    std::string page() {
        frame();
        return panel->imageTexture->object().isShown() ? panel->imageTexture->texture->name() : "";
    }
};

} // namespace

TEST_F(DownloadPanel, ComicStaysAfterALargeDownload) {
    panel->UpdateDownload(0.5f);
    panel->UpdateDownloadLength(2, 5, 1024, 4096);
    EXPECT_EQ(panel->downloadProgressText->text, "[2/5]");
    EXPECT_EQ(panel->downloadLengthText->text, "1024 bytes / 4096 bytes");
    panel->SetWebtoonMode();
    EXPECT_EQ(page(), "Toons/01");
    panel->OnPrev();
    EXPECT_EQ(page(), "Toons/05");
    panel->SetWebtoonMode(); // the game calls it again at each progress report
    panel->OnNext();
    EXPECT_EQ(page(), "Toons/01");
    panel->object().findPath("Comic/Pages/3")->send("OnClick");
    EXPECT_EQ(page(), "Toons/03");
    panel->maxDownloadImagePage = 6; // there are only five pictures
    panel->object().findPath("Comic/Pages/5")->send("OnClick");
    panel->OnNext();
    EXPECT_EQ(page(), "");
    panel->EndDownload();
    frame();
    ASSERT_TRUE(panel);
    panel->OnSkip();
    frame();
    EXPECT_FALSE(panel);
}

TEST_F(DownloadPanel, ClosesAfterASmallDownload) {
    panel->UpdateDownload(1);
    panel->EndDownload();
    frame();
    EXPECT_FALSE(panel);
}
