#include <gtest/gtest.h>

#include "client/records/SocialRecords.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/social/NoticeScript.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/store/Content.h"
#include "engine/store/Settings.h"
#include "engine/widgets/TextureWidget.h"
#include "engine/widgets/TweenScale.h"

using namespace game;

TEST(Notices, AreHiddenUntilTheNextDay) {
    DateTime::setClock(DateTime(2024, 5, 10, 23, 50));
    NoticeScript::SaveNotToday(5);
    NoticeScript::SaveNotToday(7);
    NoticeScript::RemoveNotToday(7);
    EXPECT_TRUE(NoticeScript::IsNotToday(5));
    EXPECT_FALSE(NoticeScript::IsNotToday(7));

    DateTime::setClock(DateTime(2024, 5, 11, 0, 10));
    EXPECT_FALSE(NoticeScript::IsNotToday(5));
    NoticeScript::SaveNotToday(8); // also deletes yesterday's entry for notice 5
    EXPECT_EQ(NoticeScript::LoadNotTodayData()->noticeInfos.size(), 1);
    DateTime::setClock({});

    log::setConsole(false);
    PlayerPrefsScript::SetString("NoticeReadData", "{damaged");
    EXPECT_FALSE(NoticeScript::IsNotToday(8));
    EXPECT_EQ(PlayerPrefsScript::GetString("NoticeReadData"), "");
    log::setConsole(true);
    World::reset();
}

TEST(Notices, AppearAtOnceWithoutTheirTween) {
    for (bool bNoTween : {false, true}) {
        Object& panel = World::make("Notice");
        auto& notice = panel.add<NoticeScript>();
        auto& tween = panel.add<TweenScale>();
        notice.opencloseTween = tween;
        notice.bNoTween = bNoTween;
        notice.Initialize(make<NoticeInformation>());
        World::run(1);
        EXPECT_EQ(tween.factor() == 1, bNoTween);
        World::reset();
    }
}

TEST(Notices, ShowEachPictureAsLargeAsTheFirst) {
    const auto pictures = std::make_shared<ContentFolder>("content");
    content::add(pictures);
    auto& notice = World::make("Notice").add<NoticeScript>();
    auto& shown = World::make("Picture").add<TextureWidget>();
    notice.ImageURLTexture = shown;
    shown.width = shown.height = 400;
    std::string widths;
    for (const char* picture : {"PageDoor/Camp.jpg", "theme/Game.png", "PageDoor/Camp.jpg"}) {
        auto info = make<NoticeInformation>();
        info->ImageURL = std::string("package:") + picture;
        notice.Initialize(info);
        World::run(30);
        widths += std::to_string(shown.width) + " ";
    }
    EXPECT_EQ(widths, "400 128 400 ");
    content::remove(pictures);
    World::reset();
}
