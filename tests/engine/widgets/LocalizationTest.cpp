#include "engine/widgets/Localization.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Localization, LaterTablesReplaceTexts) {
    Localization::clear();
    EXPECT_EQ(localized("Text_Yes"), "Text_Yes");
    Localization::merge(
        "\xEF\xBB\xBFKEY,English,Korean\r\n"
        "Text_Yes,Yes,예\r\n"
        "\r\n"
        "Text_Long,\"First, \"\"second\"\"\nthird\",하나\\n둘\r\n"
        "Text_Short,Only English\r\n");
    Localization::merge("KEY,Korean,Chinese\nText_Yes,네,是\nText_New,새,");

    Localization::setLanguage("English");
    EXPECT_EQ(localized("Text_Yes"), "Yes");
    EXPECT_EQ(localized("Text_Long"), "First, \"second\"\nthird");
    Localization::setLanguage("Korean");
    EXPECT_EQ(localized("Text_Yes"), "네");
    EXPECT_EQ(localized("Text_Long"), "하나\n둘");
    EXPECT_EQ(localized("Text_Short"), "");
    Localization::setLanguage("Chinese");
    EXPECT_EQ(localized("Text_Yes"), "是");
    Localization::setLanguage("Klingon");
    EXPECT_EQ(localized("Text_Yes"), "Yes");

    EXPECT_TRUE(Localization::has("Text_New"));
    EXPECT_FALSE(Localization::has("Text_Old"));
    EXPECT_EQ(Localization::languages(), (std::vector<std::string>{"English", "Korean", "Chinese"}));
    Localization::clear();
}

TEST(Localization, AcceptsBrokenTables) {
    Localization::clear();
    for (auto table :
         {"", "\n", "KEY", "KEY\na\nb,c,d", "KEY,English\n\"never closed,1\n2", "KEY,English\n\"", ",,,\n,,,"})
        Localization::merge(table);
    EXPECT_EQ(localized("b"), "");
    Localization::clear();
}
