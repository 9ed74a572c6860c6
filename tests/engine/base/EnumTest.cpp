#include "engine/base/Enum.h"

#include <gtest/gtest.h>

#include "engine/base/OrderedMap.h"

namespace engine {

ENUM(Grade, Rare = 3, None = 0, Common, common = 7, Best = Rare, Debt = -2, );
ENUM(Immunity, Stun = 1 << 0, Frost = 1 << 4, Both = Stun | Frost, Top = 1 << 31, Wide = 0x10 + 1, Rest = ~(Stun | 2),
     Next);
ENUM(Ticket, Free, Used);
struct Machine {
    MEMBER_ENUM(State, Idle, Running = 5, Done);
};

TEST(Enum, HasDeclaredValues) {
    std::vector<std::string> names;
    for (auto& member : enumTable<Grade>().members()) names.push_back(member.name);
    EXPECT_EQ(names, (std::vector<std::string>{"Debt", "None", "Common", "Rare", "Best", "common"}));
    EXPECT_EQ(enumValues<Machine::State>(),
              (std::vector{Machine::State::Idle, Machine::State::Running, Machine::State::Done}));
    for (Immunity guard :
         {Immunity::Stun, Immunity::Frost, Immunity::Both, Immunity::Top, Immunity::Rest, Immunity::Next})
        EXPECT_EQ(toEnum<Immunity>(enumText(guard)), guard) << enumText(guard);
    EXPECT_EQ(toEnum<Immunity>("Wide"), Immunity::Both); // Wide and Both have the same value
    EXPECT_EQ(enumText(Grade::Best), "Rare");
    EXPECT_EQ(enumText(static_cast<Grade>(99)), "99");
    EXPECT_FALSE(enumTable<Grade>().has(99));
}

TEST(Enum, FindsNames) {
    using Found = std::optional<int32_t>;
    const Found none;
    struct {
        const char* text;
        Found exact, ignoringCase, nameOrNumber;
    } cases[] = {
        {"Rare", 3, 3, 3},           {"rARE", none, 3, 3},
        {"Common", 1, 1, 1},         {"common", 7, 1, 1}, // ignoring case, Common (1) wins over common (7)
        {"COMMON", none, 1, 1},      {"Rar", none, none, none},
        {"Rarer", none, none, none}, {"", none, none, none},
        {"3", none, none, 3},        {"-2", none, none, -2},
        {"55", none, none, 55},      {"4294967299", none, none, none},
        {"3x", none, none, none},
    };
    for (auto& c : cases) {
        EXPECT_EQ(enumTable<Grade>().exact(c.text), c.exact) << c.text;
        EXPECT_EQ(enumTable<Grade>().ignoringCase(c.text), c.ignoringCase) << c.text;
        EXPECT_EQ(enumTable<Grade>().nameOrNumber(c.text), c.nameOrNumber) << c.text;
    }
    EXPECT_EQ(toEnum<Grade>("3"), Grade::Rare);
    EXPECT_THROW(toEnum<Grade>("rare"), FormatError);
    EXPECT_THROW(toEnum<Grade>(""), FormatError);
    EXPECT_EQ(enumOr("debt", Grade::None), Grade::Debt);
    EXPECT_EQ(enumOr("3", Grade::None), Grade::None);
}

TEST(Enum, TakesMembersFromOtherSources) {
    const auto lent = addMember<Ticket>("Lent");
    const auto broken = addMember<Ticket>("Broken");
    EXPECT_NE(lent, broken);
    EXPECT_EQ(addMember<Ticket>("Lent"), lent);
    EXPECT_EQ(addMember<Ticket>("Used"), Ticket::Used);
    EXPECT_EQ(toEnum<Ticket>("Lent"), lent);
    EXPECT_EQ(tryEnum<Ticket>("BROKEN"), broken);
    EXPECT_EQ(enumText(broken), "Broken");
    EXPECT_EQ(enumText(Ticket::Used), "Used");
    EXPECT_EQ(enumValues<Ticket>().size(), 4u);
    EXPECT_GT(static_cast<int32_t>(lent), static_cast<int32_t>(Ticket::Used));
}

TEST(Enum, RejectsUnknownDeclarations) {
    for (auto* text : {"A = sizeof(int)", "A = B", "A B", "= 1", "A, , B", "A = 1 +", "A = 08x"})
        EXPECT_THROW(EnumTable("Test", text), ArgumentError) << text;
}

TEST(OrderedMap, KeepsTheOrderOfInsertion) {
    OrderedMap<std::string, int> map{{"c", 1}, {"a", 2}, {"b", 3}, {"d", 4}};
    map.set("a", 20);
    EXPECT_TRUE(map.remove("c"));
    EXPECT_FALSE(map.remove("c"));
    map["c"] = 10;
    std::string order;
    for (auto& [key, value] : map) order += key + std::to_string(value) + " ";
    EXPECT_EQ(order, "a20 b3 d4 c10 ");
    for (auto& [key, value] : map) EXPECT_EQ(map.find(key), &value);
    EXPECT_THROW(map.add("b", 5), DuplicateKeyError);
    EXPECT_THROW(map.at("x"), MissingKeyError);
    try {
        map.at("Hero_7");
    } catch (const MissingKeyError& error) {
        EXPECT_STREQ(error.what(), "The key \"Hero_7\" is not in the map");
    }
    EXPECT_EQ(map.valueOr("x", 9), 9);
    EXPECT_EQ(map.size(), 4u);

    OrderedMap<Grade, int> byGrade{{Grade::Rare, 1}};
    EXPECT_EQ(byGrade.at(Grade::Best), 1);
}

} // namespace engine
