#include "client/boot/DownloadProgressScript.h"
#include "engine/core/Template.h"
#include "engine/store/Content.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/TextureWidget.h"
#include "tests/engine/widgets/Stage.h"

using namespace game;

namespace {

struct Comic : Stage {
    std::shared_ptr<ContentFolder> files = std::make_shared<ContentFolder>("content");
    Ref<DownloadProgressScript> panel;
    void SetUp() override {
        Stage::SetUp();
        content::add(files);
        panel = clone(*loadTemplate("PageDoor/DownloadProgress"), *root).component<DownloadProgressScript>();
    }
    void TearDown() override {
        Stage::TearDown();
        content::remove(files);
    }
    std::string page() {
        frame();
        return panel->imageTexture->object().isShown() ? panel->imageTexture->texture->name() : "";
    }
};

} // namespace

TEST_F(Comic, StaysAfterALargeDownload) {
    panel->UpdateDownload(0.5f);
    panel->UpdateDownloadLength(0, 3, 1024, 4096);
    EXPECT_EQ(panel->downloadProgressText->text, "[1/3]");
    panel->SetWebtoonMode();
    EXPECT_EQ(page(), "Toons/01");
    panel->OnPrev();
    EXPECT_EQ(page(), "Toons/05");
    panel->SetWebtoonMode(); // at each news of the download
    panel->OnNext();
    panel->OnNext();
    EXPECT_EQ(page(), "Toons/02");
    panel->maxDownloadImagePage = 6; // the last one is missing
    panel->GoPage(6);
    EXPECT_EQ(page(), "");
    panel->EndDownload();
    frame();
    ASSERT_TRUE(panel);
    panel->OnSkip();
    frame();
    EXPECT_FALSE(panel);
}

TEST_F(Comic, IsNotShownForASmallOne) {
    panel->UpdateDownload(1);
    panel->EndDownload();
    frame();
    EXPECT_FALSE(panel);
}
