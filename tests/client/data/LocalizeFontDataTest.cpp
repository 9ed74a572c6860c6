/*
 * Checks how a font is replaced according to the current language. Infos maps a font to its
 * replacements by locale, and GetLocalizeFont returns the given font when nothing fits.
 */
#include "client/data/LocalizeFontData.h"

#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/widgets/Localization.h"

using namespace game;

TEST(LocalizeFontData, ReplacesFontsByLanguage) {
    Ref<Font> title = Font::title(), body = Font::body();
    auto& fonts = World::make("Fonts").add<LocalizeFontData>();
    // The title font has two entries that disagree on Korean. The first wins, giving body, and the
    // second is logged as a duplicate.
    fonts.Infos = {{title, {{LocalizeFontData::Locale::English, title}, {LocalizeFontData::Locale::Korean, body}}},
                   {title, {{LocalizeFontData::Locale::Korean, title}}}};
    LogCapture log;
    Localization::setLanguage("Korean");
    EXPECT_EQ(fonts.GetLocalizeFont(title), body);
    EXPECT_TRUE(log.contains("Duplicate font localize key title"));
    EXPECT_EQ(fonts.GetLocalizeFont(body), body); // no entry
    Localization::setLanguage("Chinese");
    // Neither entry lists Chinese, so the title font stays.
    EXPECT_EQ(fonts.GetLocalizeFont(title), title);
    World::reset();
}
