#include "client/data/LocalizeFontData.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/widgets/Localization.h"

namespace game {

Ref<Font> LocalizeFontData::GetLocalized(Ref<Font> font) {
    if (!instance) {
        Object* prefab = loadTemplate("LocalizeFontData");
        if (!prefab) {
            log::warning("Failed to load Resources/LocalizeFontDat");
            return font;
        }
        Object& copy = clone(*prefab);
        copy.keep();
        instance = copy.component<LocalizeFontData>();
        if (!instance) {
            log::warning("Failed to get component LocalizeFontDat");
            copy.destroy(); // else each call would leave a copy behind
            return font;
        }
    }
    return instance->GetLocalizeFont(font);
}

Ref<Font> LocalizeFontData::GetLocalizeFont(Ref<Font> font) {
    if (!font) return font;
    if (fontDict.size() != Infos.size()) {
        fontDict.clear();
        for (auto& info : Infos) {
            std::string name = info.baseFont ? info.baseFont->name() : "";
            if (fontDict.contains(name)) log::warning("Duplicate font localize key {0}", name);
            else fontDict.add(name, info);
        }
    }
    if (auto* info = fontDict.find(font->name()))
        for (auto& other : info->localeFonts)
            if (equalsIgnoringCase(enumText(other.locale), Localization::language())) return other.dynamicFont;
    return font;
}

RECORD(LocalizeFontData::LocaleFont) { FIELDS(locale, dynamicFont); }
RECORD(LocalizeFontData::FontInfo) { FIELDS(baseFont, localeFonts); }
REGISTER(LocalizeFontData, Component) { FIELDS(Infos); }

} // namespace game
