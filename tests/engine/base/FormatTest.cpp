#include "engine/base/Format.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "engine/base/DateTime.h"
#include "engine/base/Error.h"

namespace engine {

TEST(Format, WritesEachCode) {
    struct {
        const char* pattern;
        FormatValue value;
        const char* expected;
    } cases[] = {
        {"Lv.{0}", 30, "Lv.30"},
        {"{0}", INT64_MIN, "-9223372036854775808"},
        {"{0:D2}", 7, "07"},
        {"{0:D2}", 123, "123"},
        {"{0:D3}", -7, "-007"},
        {"{0:D}", 7, "7"},
        {"{0:N0}", 1234567, "1,234,567"},
        {"{0:N0}", -123, "-123"},
        {"{0:N0}", -100000, "-100,000"},
        {"{0:N0}", 1234.5f, "1,235"},
        {"{0:N0}", 0, "0"},
        {"{0:N1}", 999999.96, "1,000,000.0"},
        {"{0:F1}", 5, "5.0"},
        {"{0:F0}", 2.5f, "3"},
        {"{0:F1}", 0.25f, "0.3"},
        {"{0:F1}", 99.95f, "100.0"}, // the float is 99.94999..., but its shortest text, 99.95, is rounded
        {"{0:F2}", 1.005, "1.01"},
        {"{0:F2}", 0.004, "0.00"},
        {"{0:F2}", 0.0051, "0.01"},
        {"{0:F2}", 0.05f, "0.05"},
        {"{0:F1}", -0.04f, "0.0"},
        {"{0:F1}", -1.25f, "-1.3"},
        {"{0:F1}", std::nan(""), "NaN"},
        {"{0:P0}", 0.625, "63%"},
        {"{0:P1}", 0.0625f, "6.3%"},
        {"{0:P0}", 0.0, "0%"},
        {"{0}", true, "True"},
        {"{0:N0}", "text", "text"},
        {"{0}", static_cast<const char*>(nullptr), ""},
        {"{0} {0:day|days} left", 1, "1 day left"},
        {"{0} {0:day|days} left", 0, "0 days left"},
        {"{0} {0:point|points}", 1.5f, "1.5 points"},
        {"{0} {0:point|points}", "1", "1 point"}, // the argument is a number that has been formatted already
        {"{0} {0:point|points}", "1,001", "1,001 points"},
        {"{0}", DateTime(2016, 2, 3, 14, 5, 6), "02/03/2016 14:05:06"},
    };
    for (auto& c : cases) EXPECT_EQ(formatValues(c.pattern, {c.value}), c.expected) << c.pattern;
}

TEST(Format, KeepsTemporaryTexts) {
    auto values = [] { return std::vector<FormatValue>{std::string(40, 'a'), 2}; };
    const auto kept = values();
    const std::string other(40, 'b'); // would overwrite the temporary text if its memory were free
    EXPECT_EQ(formatValues("{0}{1}", kept), std::string(40, 'a') + "2");
}

TEST(Format, WritesShortestRealNumbers) {
    struct {
        FormatValue value;
        const char* expected;
    } cases[] = {
        {0.62f, "0.62"},
        {1.1f, "1.1"},
        {0.1f + 0.7f, "0.8"},
        {1 / 3.0f, "0.3333333"},
        {100.0f, "100"},
        {0.0f, "0"},
        {-0.0f, "0"},
        {1234567.0f, "1234567"},
        {12345678.0f, "12345680"},
        {0.00012f, "0.00012"},
        {1.5e-7f, "1.5E-07"},
        {3e20f, "3E+20"},
        {0.1 + 0.2, "0.30000000000000004"},
        {1e15, "1E+15"},
        {123456789012345.0, "123456789012345"},
        {-2.5e-300, "-2.5E-300"},
        {std::numeric_limits<double>::infinity(), "Infinity"},
    };
    for (auto& c : cases) EXPECT_EQ(formatValues("{0}", {c.value}), c.expected);
    EXPECT_EQ(textOf(0.62f), "0.62");
    EXPECT_EQ(textOf(0.1 + 0.2), "0.30000000000000004");
}

// format() throws an exception for a wrong pattern. formatLeniently() leaves the wrong parts as they are.
TEST(Format, AcceptsPlaceholdersInAnyOrderAndReportsWrongFormats) {
    struct {
        const char* pattern;
        const char* lenient;
        bool sound;
    } cases[] = {
        {"{1} of {0}, {1}", "b of 5, b", true},
        {"{{{0}}}", "{5}", true},
        {"", "", true},
        {"{2}", "{2}", false},
        {"{0} {7} {1}", "5 {7} b", false},
        {"{0:D2", "{0:D2", false},
        {"{0:Q}", "{0:Q}", false},
        {"{0:D-2}", "{0:D-2}", false},
        {"{0:D999999999}", "{0:D999999999}", false},
        {"{x}", "{x}", false},
        {"{}", "{}", false},
        {"{-1}", "{-1}", false},
        {"{99999999999999999999}", "{99999999999999999999}", false},
        {"{0} }", "5 }", false},
        {"{", "{", false},
        {"{ {0}", "{ 5", false},
    };
    for (auto& c : cases) {
        EXPECT_EQ(formatLeniently(c.pattern, {5, "b"}), c.lenient);
        if (c.sound) EXPECT_EQ(format(c.pattern, 5, "b"), c.lenient);
        else EXPECT_THROW(format(c.pattern, 5, "b"), FormatError) << c.pattern;
    }
    EXPECT_THROW(format("{0:D2}", 1.5f), FormatError);
    EXPECT_EQ(formatForLog("{\"a\": {0}}"), "{\"a\": {0}}");
}

} // namespace engine
