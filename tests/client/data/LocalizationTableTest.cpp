/*
 * Checks which texts win when several localization assets define the same key, and that the
 * application name selects the tutorial asset. The component receives its assets first, then
 * InitializeLocalization hands the texts to the global Localization and removes its own object.
 */
#include "client/data/LocalizationTable.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/device/Platform.h"
#include "engine/widgets/Localization.h"

using namespace game;

TEST(LocalizationTable, LoadsTheTextsOfTheEdition) {
    // Text_A is in both assets and Help wins over Etc; Text_B shows that the other Etc texts
    // remain.
    TextAsset etc("Etc", "KEY,English\nText_A,from Etc\nText_B,from Etc"),
        help("Help", "KEY,English\nText_A,from Help");
    TextAsset tutor("Tutor", "KEY,English\nText_C,everywhere"), other("Tutor_HK", "KEY,English\nText_C,in Hong Kong");
    PlatformRecorder machine;
    for (auto [application, text] :
         {std::pair("com.Orvane.KVHK", "in Hong Kong"), std::pair("something", "everywhere")}) {
        machine.facts.application = application;
        Object& object = World::make("LocalizationTable");
        auto& table = object.add<LocalizationTable>();
        table.Etc = etc, table.Help = help, table.Tutor = tutor, table.Tutor_HK = other;
        table.InitializeLocalization();
        EXPECT_EQ(localized("Text_A"), "from Help");
        EXPECT_EQ(localized("Text_B"), "from Etc");
        EXPECT_EQ(localized("Text_C"), text);
        // The object is gone after initialization, so `object` and `table` must not be used from
        // here on.
        EXPECT_EQ(findObject("LocalizationTable"), nullptr);
        // The texts are global and would otherwise carry over into the next round.
        Localization::clear();
    }
    World::reset();
}
