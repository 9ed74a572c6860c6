#include "client/data/LocalizationTable.h"

#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/device/Platform.h"
#include "engine/widgets/Localization.h"

namespace game {

void LocalizationTable::InitializeLocalization() {
    bool forHongKong = equalsIgnoringCase(Platform::facts().application, "com.orvane.kvhk");
    // The order matters: a later table replaces the texts of an earlier one.
    for (auto& table : {CharacterName, SkillDesc, StageName, Item, Rune, Etc, Scenario, Tips, Quest, ShopProduct,
                        forHongKong ? Tutor_HK : Tutor, HeroTalkBox, Help, Transcendence})
        with(table, [](TextAsset& asset) { Localization::merge(asset.text); });
    object().destroy();
}

REGISTER(LocalizationTable, Component) {
    FIELDS(CharacterName, SkillDesc, StageName, Item, Rune, Etc, Scenario, Tips, Quest, ShopProduct, Tutor, Tutor_HK,
           HeroTalkBox, Help, Transcendence);
    OPERATIONS(InitializeLocalization);
}

} // namespace game
