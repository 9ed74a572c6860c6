#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"
#include "engine/draw/Font.h"

namespace game {

// Replaces fonts in some languages.
class LocalizeFontData : public Component {
public:
    MEMBER_ENUM(Locale, English, Korean, Japanese)
    struct LocaleFont {
        Locale locale{};
        Ref<Font> dynamicFont;
    };
    struct FontInfo {
        Ref<Font> baseFont;
        std::vector<LocaleFont> localeFonts;
    };

    std::vector<FontInfo> Infos;

    // Returns the font to show instead of `font` in the active language, or `font` itself if there is no entry.
    static Ref<Font> GetLocalized(Ref<Font> font);
    Ref<Font> GetLocalizeFont(Ref<Font> font);

private:
    static inline Ref<LocalizeFontData> instance;
    OrderedMap<std::string, FontInfo> fontDict;
};

} // namespace game
