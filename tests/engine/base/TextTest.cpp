#include "engine/base/Text.h"

#include <gtest/gtest.h>

#include "engine/base/Error.h"

namespace engine {

TEST(Text, CountsAndCutsCharacters) {
    struct {
        const char* text;
        int characters;
        int utf16;
        const char* secondAndThird;
    } cases[] = {
        {"", 0, 0, ""},
        {"abc", 3, 3, "bc"},
        {"영웅들의", 4, 4, "웅들"},
        {"é\U0001F600x", 3, 4, "\U0001F600x"},
        {"a\xFF\xE9z", 4, 4, "\xFF\xE9"}, // invalid bytes
        {"a\xED\xA0\x80", 4, 4, "\xED\xA0"}, // half of a surrogate pair
        {"a\xC0\x80", 3, 3, "\xC0\x80"}, // encoded with more bytes than necessary
        {"a\xE9\x81", 3, 3, "\xE9\x81"}, // the last byte is missing
    };
    for (auto& c : cases) {
        EXPECT_EQ(characterCount(c.text), c.characters) << c.text;
        EXPECT_EQ(utf16Length(c.text), c.utf16) << c.text;
        EXPECT_EQ(characters(c.text, 1, 2), c.secondAndThird) << c.text;
    }
    EXPECT_EQ(characters("영웅", -3), "영웅");
    EXPECT_EQ(characters("영웅", 5), "");
    EXPECT_EQ(characters("영웅", 0, -1), "");
    std::string all = "a\u07FF\u0800\uFFFF\U00010000\U0010FFFF";
    EXPECT_EQ(fromCodePoints(toCodePoints(all)), all);
    EXPECT_EQ(toCodePoints(all).size(), 6u);
    EXPECT_EQ(fromCodePoints(std::u32string{0xD800, 0x110000}), "\uFFFD\uFFFD");
}

TEST(Text, SplitsJoinsAndReplaces) {
    EXPECT_EQ(split("a,,b,", ','), (std::vector<std::string>{"a", "", "b", ""}));
    EXPECT_EQ(split("", ','), std::vector<std::string>{""});
    EXPECT_EQ(joined({"a", "", "b"}, ", "), "a, , b");
    EXPECT_EQ(replaced("aaa.a", "aa", "a"), "aa.a");
    EXPECT_EQ(replaced("abc", "", "x"), "abc");
    EXPECT_EQ(trimmed(" \t\r\n a b \n"), "a b");
    EXPECT_EQ(trimmed(" \n"), "");
    EXPECT_EQ(trimmed("\u3000 \u3000영\u3000웅\u00A0\n"), "영\u3000웅");
    EXPECT_EQ(trimmed("\u3000"), "");
    EXPECT_EQ(lower("ÄBC_I"), "Äbc_i");
    EXPECT_EQ(upper("äbc_i"), "äBC_I");
    EXPECT_TRUE(equalsIgnoringCase("ItemType", "ITEMTYPE"));
    EXPECT_FALSE(equalsIgnoringCase("Item", "Items"));
    EXPECT_FALSE(equalsIgnoringCase("[", "{"));
}

enum class Failure { None, Format, Range };

template <class Call>
static Failure failureOf(Call call) {
    try {
        call();
        return Failure::None;
    } catch (const FormatError&) {
        return Failure::Format;
    } catch (const RangeError&) {
        return Failure::Range;
    }
}

TEST(Text, ReadsIntegers) {
    struct {
        const char* text;
        Failure failure;
        int value;
    } cases[] = {
        {"0", Failure::None, 0},
        {" \t+17\r\n", Failure::None, 17},
        {"-0012", Failure::None, -12},
        {"2147483647", Failure::None, INT32_MAX},
        {"-2147483648", Failure::None, INT32_MIN},
        {"2147483648", Failure::Range, 0},
        {"-99999999999999999999999", Failure::Range, 0},
        {"99999999999999999999999x", Failure::Format, 0},
        {"", Failure::Format, 0},
        {" ", Failure::Format, 0},
        {"+", Failure::Format, 0},
        {"-", Failure::Format, 0},
        {"+-5", Failure::Format, 0},
        {"++5", Failure::Format, 0},
        {"- 5", Failure::Format, 0},
        {"1,000", Failure::Format, 0},
        {"1.0", Failure::Format, 0},
        {"0x10", Failure::Format, 0},
        {"1 2", Failure::Format, 0},
    };
    for (auto& c : cases) {
        EXPECT_EQ(failureOf([&] { EXPECT_EQ(toInt(c.text), c.value) << c.text; }), c.failure) << c.text;
        EXPECT_EQ(toIntOr(c.text, -77), c.failure == Failure::None ? c.value : -77) << c.text;
    }
    EXPECT_EQ(toInt64("-9223372036854775808"), INT64_MIN);
    EXPECT_EQ(failureOf([] { toInt64("9223372036854775808"); }), Failure::Range);
    EXPECT_EQ(tryInt64("12345678901"), 12345678901);
    EXPECT_EQ(tryInt64("9223372036854775808"), std::nullopt);
}

TEST(Text, ReadsRealNumbers) {
    struct {
        const char* text;
        Failure failure;
        double value;
    } cases[] = {
        {"0.62", Failure::None, 0.62},
        {" -1.5e3 ", Failure::None, -1500},
        {"+.5", Failure::None, 0.5},
        {"5.", Failure::None, 5},
        {"1E-2", Failure::None, 0.01},
        {"-1e-400", Failure::None, 0}, // too small for a double, but no error
        {"0e99999999999999999999", Failure::None, 0},
        {"1e-99999999999999999999", Failure::None, 0},
        {"1e99999999999999999999", Failure::Range, 0},
        {"1e400", Failure::Range, 0},
        {"-1e400", Failure::Range, 0},
        {"nan", Failure::Format, 0},
        {"-inf", Failure::Format, 0},
        {"Infinity", Failure::Format, 0},
        {"0x1p3", Failure::Format, 0},
        {"1,5", Failure::Format, 0},
        {"1e", Failure::Format, 0},
        {".", Failure::Format, 0},
        {"-", Failure::Format, 0},
        {"", Failure::Format, 0},
        {"1.2.3", Failure::Format, 0},
    };
    for (auto& c : cases) {
        EXPECT_EQ(failureOf([&] { EXPECT_EQ(toDouble(c.text), c.value) << c.text; }), c.failure) << c.text;
        EXPECT_EQ(failureOf([&] { EXPECT_EQ(toFloat(c.text), static_cast<float>(c.value)) << c.text; }), c.failure)
            << c.text;
        EXPECT_EQ(tryDouble(c.text).has_value(), c.failure == Failure::None) << c.text;
    }
    EXPECT_EQ(failureOf([] { toFloat("3.5e38"); }), Failure::Range);
    EXPECT_EQ(toFloat("0." + std::string(60, '0') + "1"), 0);
    EXPECT_EQ(failureOf([] { toFloat("1" + std::string(60, '0')); }), Failure::Range);
}

TEST(Text, ReadsFlags) {
    EXPECT_TRUE(toBool(" TRUE "));
    EXPECT_FALSE(toBool("False"));
    for (auto* text : {"1", "", "yes", "tru"}) EXPECT_THROW(toBool(text), FormatError) << text;
}

TEST(Text, EncodesBase64) {
    struct {
        std::string bytes;
        const char* text;
    } cases[] = {{"", ""},        {"f", "Zg=="},        {"fo", "Zm8="},
                 {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}, {std::string("\0\xFF\xFE\xFB", 4), "AP/++w=="}};
    for (auto& c : cases) {
        EXPECT_EQ(base64(c.bytes), c.text);
        EXPECT_EQ(fromBase64(c.text), c.bytes);
    }
    for (auto* text : {"Zg", "Zg=", "Z===", "Zg==Zg==", "Zm9v\n", "Zm 9", "Zm9-", "===="})
        EXPECT_THROW(fromBase64(text), FormatError) << text;
}

TEST(Text, HashesAndEscapes) {
    EXPECT_EQ(md5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(formEscaped("a b/c~(1)*-._"), "a+b%2fc~(1)*-._");
    EXPECT_EQ(formEscaped("웅\n\x7F@'\"`%+&="), "%ec%9b%85%0a%7f%40%27%22%60%25%2b%26%3d");
}

} // namespace engine
