/*
 * Checks that texts are turned into values through the type description of the target. A good text
 * replaces the value, a bad one throws and leaves it as it was.
 */
#include "engine/core/Type.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// The value 4 differs from the position of Summer in the list, so reading "4" shows that numbers
// are taken as values.
ENUM(Season, Spring, Summer = 4);

template <class T>
void expectRead(T before, std::string_view text, T after) {
    setFromText(typeOf<T>(), &before, text);
    EXPECT_EQ(before, after) << text;
}

template <class T>
void expectRefused(T before, std::string_view text) {
    T value = before;
    EXPECT_THROW(setFromText(typeOf<T>(), &value, text), Error) << text;
    EXPECT_EQ(value, before) << text;
}

TEST(Type, ReadsValuesFromTexts) {
    expectRead(1, " -7 ", -7);
    // This is 2^53 + 1, which a double cannot hold, so a detour through double would change it.
    expectRead(int64_t(1), "9007199254740993", int64_t(9007199254740993));
    expectRead(1.0f, "2.5", 2.5f);
    expectRead(false, "TRUE", true);
    expectRead<std::string>("a", " b ", " b ");
    expectRead(Season::Spring, "summer", Season::Summer);
    expectRead(Season::Spring, "4", Season::Summer);
    expectRead(DateTime(), "2020-03-04 05:06:07", DateTime(2020, 3, 4, 5, 6, 7));
    expectRead(Vector3(), "1, 2.5,-3", Vector3{1, 2.5f, -3});
    expectRead(Color(), "#ff0000", Color{1, 0, 0, 1});
    expectRead(Color(), "00FF0000", Color{0, 1, 0, 0});
}

TEST(Type, KeepsTheValueIfTheTextIsWrong) {
    expectRefused(1, "2.5");
    expectRefused(1, "3000000000");
    expectRefused(2.5f, "fast");
    expectRefused(true, "1");
    expectRefused(Season::Summer, "Autumn");
    expectRefused(Vector3{1, 2, 3}, "4,5");
    // The first two parts are valid, but nothing may be written until all three are read.
    expectRefused(Vector3{1, 2, 3}, "4,5,x");
    expectRefused(Color{0, 0, 0, 1}, "red");
    expectRefused(Color{0, 0, 0, 1}, "FF00GG");
}

} // namespace
