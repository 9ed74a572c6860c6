/*
 * Converts records to JSON and back. The records declared first cover the supported kinds of
 * fields, with defaults chosen so that a kept default, a reset value and a value from the text can
 * be told apart. The tests then read, write and read back, and feed in broken texts, which must
 * throw and leave the target as it was. What is expected of missing fields, null and empty lists
 * differs by type and is laid out in a table.
 */
#include "engine/store/Json.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace engine {
namespace {

// The gap in the numbers separates a constant's number from its position: Hard is 5, not 1.
ENUM(Difficulty, Easy, Hard = 5);

struct Owned {
    int64_t id = 0;
    int level = 1;
};
struct Hero : Owned {
    std::string name;
    bool locked = false;
    double rate = 0;
    float speed = 0;
    Difficulty difficulty = Difficulty::Easy;
    DateTime since;
    std::optional<int> bonus;
    std::optional<std::vector<int>> list;
    std::vector<Shared<Owned>> items;
    OrderedMap<int64_t, int> byId;
    OrderedMap<Difficulty, std::string> byKind;
    Shared<Hero> friendHero;
    // Differs from Owned's own default level of 1, which shows whether a value comes from Hero or
    // from a fresh Owned.
    Owned home{.level = 4};
    std::vector<int> marks{1, 2};
    std::array<int, 3> slots{7, 8, 9};
};
RECORD(Owned) { FIELDS(id, level); }
// The fields of Owned belong to the record too and are written before those listed here.
RECORD_FROM(Hero, Owned) {
    FIELDS(name, locked, rate, speed, difficulty, since, bonus, list, items, byId, byKind, friendHero, home, marks,
           slots);
}

struct Garden { // not registered with RECORD
    int plants = 3;
};
struct Farm {
    Garden garden;
};
RECORD(Farm) { FIELDS(garden); }

TEST(Json, NamesARecordThatIsNotRegistered) {
    const auto namesIt = testing::ThrowsMessage<Error>(testing::HasSubstr("Garden"));
    Farm farm;
    EXPECT_THAT([&] { toJson(farm); }, namesIt);
    EXPECT_THAT([&] { fromJson(R"({"garden":{"plants":1}})", farm); }, namesIt);
}

TEST(Json, ReadsAllKindsOfFields) {
    Hero hero;
    // The id is 2^53 + 1, which a double cannot hold, so whole numbers must not pass through one.
    // The name contains a surrogate pair that has to become one character, and the unknown field
    // has a brace inside a string that must not end it.
    fromJson(
        R"( {"unknown": {"a":[1,{"b":null}], "c":"}"}, "id":9007199254740993, "name":"\u9f99 \"A\"\n\ud83d\ude00",
        "locked":true, "rate":1e-3, "speed":2, "difficulty":"hard", "since":"03/04/2020 05:06:07", "bonus":null, "list":[],
        "items":[{"id":1},null,{"level":3}], "byId":{"-5":1,"9007199254740993":2}, "byKind":{"HARD":"h","0":"e"},
        "friendHero":{"name":"B"}} )",
        hero);
    EXPECT_EQ(hero.id, 9007199254740993);
    EXPECT_EQ(hero.level, 1); // missing in the text: keeps its default value
    EXPECT_EQ(hero.name, "龙 \"A\"\n😀");
    EXPECT_TRUE(hero.locked && hero.rate == 0.001 && hero.speed == 2 && hero.difficulty == Difficulty::Hard);
    EXPECT_EQ(hero.since, DateTime(2020, 3, 4, 5, 6, 7));
    EXPECT_TRUE(!hero.bonus && hero.list && hero.list->empty()); // null is no value, [] is an empty list
    EXPECT_TRUE(hero.items.size() == 3 && hero.items[0]->id == 1 && !hero.items[1] && hero.items[2]->level == 3);
    EXPECT_EQ(hero.byId.at(9007199254740993), 2);
    EXPECT_EQ(hero.byKind.at(Difficulty::Hard), "h");
    EXPECT_EQ(hero.friendHero->name, "B");
    fromJson(R"({"difficulty":5,"name":null})", hero);
    // The id is back at 0 because it is missing in the second text: reading starts from the
    // defaults, not from what the record held before.
    EXPECT_TRUE(hero.difficulty == Difficulty::Hard && hero.name.empty() && hero.id == 0);
    // There is no expectation here; an exception would fail the test.
    fromJson(R"({"difficulty":7})", hero); // accepted, though Difficulty has no constant with this number
}

TEST(Json, DistinguishesNullEmptyAndMissing) {
    // A home without a level keeps Hero's 4, but null gives a plain Owned with level 1. A short
    // list for the fixed array fills the rest with 0, not with the defaults 7, 8, 9. Only the
    // optional list tells null from empty.
    struct {
        const char* text;
        const char* home;
        const char* marks;
        const char* slots;
        const char* list;
    } cases[] = {
        {"{}", R"({"id":0,"level":4})", "[1,2]", "[7,8,9]", "null"},
        {R"({"home":{},"marks":[],"slots":[],"list":[]})", R"({"id":0,"level":4})", "[]", "[0,0,0]", "[]"},
        {R"({"home":null,"marks":null,"slots":[1],"list":null})", R"({"id":0,"level":1})", "[]", "[1,0,0]", "null"},
        {R"({"home":{"id":1},"marks":[3],"slots":[1,2,3],"list":[4]})", R"({"id":1,"level":4})", "[3]", "[1,2,3]",
         "[4]"},
    };
    for (auto& c : cases) {
        Hero hero;
        fromJson(c.text, hero);
        EXPECT_EQ(toJson(hero.home), c.home) << c.text;
        EXPECT_EQ(toJson(hero.marks), c.marks) << c.text;
        EXPECT_EQ(toJson(hero.slots), c.slots) << c.text;
        EXPECT_EQ(toJson(hero.list), c.list) << c.text;
    }
}

TEST(Json, KeepsNumbersExactly) {
    for (double value : {0.1, 1.0, -0.0, 1e22, 1.7976931348623157e308, 5e-324, 123456789.125}) {
        // Starts with a value other than the expected 0 of some cases, so a read that does nothing
        // is noticed.
        double back = 1;
        fromJson(toJson(value), back);
        EXPECT_EQ(back, value);
    }
    EXPECT_EQ(toJson(0.1f), "0.1");
    EXPECT_EQ(toJson(2.0), "2.0");
    double tiny = 1;
    // Too small for a double, which becomes 0. A number that is too large, such as 1e400, is
    // refused instead.
    fromJson("1e-400", tiny);
    EXPECT_EQ(tiny, 0);
    for (int64_t value : {INT64_MIN, INT64_MAX}) {
        int64_t back = 0;
        fromJson(toJson(value), back);
        EXPECT_EQ(back, value);
    }
}

TEST(Json, RejectsInvalidTextAndKeepsTheOldRecord) {
    // Among syntax errors and wrong types there are range errors: 3000000000 exceeds an int, 1e39
    // exceeds a float though not a double, and four entries do not fit into three slots.
    for (const char* text : {"",
                             "[]",
                             "{",
                             R"({"level":2.5})",
                             R"({"level":"2"})",
                             R"({"level":3000000000})",
                             R"({"level":null})",
                             R"({"locked":1})",
                             R"({"name":5})",
                             R"({"difficulty":"Medium"})",
                             R"({"difficulty":null})",
                             R"({"id":01})",
                             R"({"id":+1})",
                             R"({"id":1.})",
                             R"({"rate":.5})",
                             R"({"rate":1e400})",
                             R"({"speed":1e39})",
                             R"({"slots":[1,2,3,4]})",
                             R"({"since":null})",
                             R"({"since":"13/13/2020"})",
                             R"({"other":tru})",
                             R"({"since":"soon"})",
                             R"({"items":{}})",
                             R"({"byId":{"x":1}})",
                             R"({"byKind":{"x":""}})",
                             R"({"id":1} x)",
                             R"({"id":1,})",
                             R"({'id':1})",
                             R"({"id" 1})",
                             "{\"name\":\"\x01\"}",
                             R"({"name":"\q"})"}) {
        Hero hero;
        hero.id = 7;
        EXPECT_THROW(fromJson(text, hero), FormatError) << text;
        // In some texts the id is read before the error comes, so the record may be changed only
        // after the whole text has proved valid.
        EXPECT_EQ(hero.id, 7) << text;
    }
    std::string deep;
    // Recursion without a limit would use up the stack at this depth and crash instead of
    // throwing.
    for (int i = 0; i < 100000; i++) deep += "{\"friendHero\":";
    Hero hero;
    EXPECT_THROW(fromJson(deep, hero), FormatError);
    EXPECT_FALSE(tryFromJson(deep, hero));
    // Single quotes are accepted around a value, while a name in single quotes is among the
    // rejected texts above.
    EXPECT_TRUE(tryFromJson("{\"name\" : 'it is \"me\"'}", hero) && hero.name == "it is \"me\"");
}

TEST(Json, WritesInDeclaredOrderAndReadsBack) {
    Hero hero;
    hero.id = -9007199254740993;
    hero.name = "a\"\\\n\x02 é\xff\xED\xA0\x80"; // ends with an invalid byte and half of a surrogate pair
    hero.rate = 0.1;
    hero.speed = 3;
    hero.difficulty = Difficulty::Hard;
    hero.since = DateTime(2019, 1, 7, 15, 8, 9);
    hero.items = {make<Owned>(), nullptr};
    hero.byKind = {{Difficulty::Hard, "h"}};
    std::string text = toJson(hero);
    // Each of the four invalid bytes becomes a replacement character of its own. A whole float
    // keeps its ".0", and an enum is written as a number in a field but by name as a key.
    EXPECT_EQ(
        text,
        R"({"id":-9007199254740993,"level":1,"name":"a\"\\\n\u0002 é����","locked":false,"rate":0.1,"speed":3.0,)"
        R"("difficulty":5,"since":"01/07/2019 15:08:09","bonus":null,"list":null,"items":[{"id":0,"level":1},null],)"
        R"("byId":{},"byKind":{"Hard":"h"},"friendHero":null,"home":{"id":0,"level":4},"marks":[1,2],"slots":[7,8,9]})");
    Hero back;
    fromJson(text, back);
    // The texts are compared, not the records, since the name has lost its invalid bytes in
    // writing.
    EXPECT_EQ(toJson(back), text);
}

} // namespace
} // namespace engine
