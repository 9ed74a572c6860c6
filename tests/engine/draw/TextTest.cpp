#include "engine/draw/TextLayout.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <utility>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/PlainText.h"

using namespace engine;

namespace {

// Returns the lines as they are shown, separated by bars.
std::string linesOf(const TextLayout& layout) {
    std::string all;
    for (const auto& line : layout.lines()) {
        if (!all.empty()) all += "|";
        all += fromCodePoints(std::u32string_view(layout.shown())
                                  .substr(static_cast<size_t>(line.from), static_cast<size_t>(line.to - line.from)));
    }
    return all;
}

TEST(Text, BreaksIntoLines) {
    struct Row {
        const char* what;
        const char* text;
        float letters; // width of the box in multiples of the letter size
        const char* lines;
    };
    const Row rows[] = {
        {"at blanks", "one two three", 4.2f, "one two |three"},
        {"blanks at the end take no room", "one    two", 1.9f, "one    |two"},
        {"where the text says so", "one\ntwo\n\nthree", 0, "one|two||three"},
        {"Chinese anywhere", "选择参加战斗的英雄", 4, "选择参加|战斗的|英雄"},
        {"but no single character is left over", "提升全体同伴的抗性。", 8, "提升全体同伴的|抗性。"},
        {"but no line begins with a full stop", "仲間を選ぶ。体力", 5, "仲間を選|ぶ。体力"},
        {"or ends with an opening bracket", "英雄召喚「勇者」", 5, "英雄召喚|「勇者」"},
        {"Korean at blanks", "영웅을 선택하세요", 5.5f, "영웅을 |선택하세요"},
        {"a word that is too long", "ㅋㅋㅋㅋㅋㅋ", 4, "ㅋㅋㅋㅋ|ㅋㅋ"},
        {"a number stays with what it counts", "还剩27份礼物", 4, "还剩|27份|礼物"},
        {"also in Korean letters", "영웅 한 명을 소환", 4.2f, "영웅 |한 명을 |소환"},
        {"a plus stays with its number", "One more + 3", 5.2f, "One more |+ 3"},
        {"and with what it raises", "직업: 공격력 +10%", 6.6f, "직업: |공격력 +10%"},
        {"in Chinese, too", "火·战士：攻击力+10%", 7, "火·战士：|攻击力+10%"},
        {"mixed", "HP 12,345 体力が回復した", 5.6f, "HP 12,345 |体力が回復|した"},
    };
    for (const Row& row : rows) {
        TextLayout layout;
        layout.set(row.text, {.size = 20, .overflow = TextOverflow::Height}, {row.letters * 20, 0});
        EXPECT_EQ(linesOf(layout), row.lines) << row.what;
        if (row.letters > 0) EXPECT_LE(layout.size().x, row.letters * 20 + 0.1f) << row.what;
    }
}

TEST(Text, CodesAreNotShown) {
    struct Row {
        // colors: a letter for each character, for example "-ab" for no colour, the first and the second colour.
        const char *text, *shown, *colors;
    };
    const Row rows[] = {
        {"a[F1CF7F]bc[-]d", "abcd", "-aa-"},
        {"[F1CF7F]a[FFFFFF]b[-]c[-]d[-]e", "abcde", "aba--"},
        {"[ff000080]x", "x", "a"},
        {"[F1CF7F][url=1_2]go[/url]!", "go!", "aaa"},
        {"[1] of [12345] [GGGGGG] [", "[1] of [12345] [GGGGGG] [", ""},
    };
    for (const Row& row : rows) {
        TextLayout layout;
        layout.set(row.text, {});
        EXPECT_EQ(fromCodePoints(layout.shown()), row.shown);
        std::vector<uint32_t> known;
        std::string colors;
        for (const auto& glyph : layout.glyphs()) {
            if (glyph.color == TextLayout::NoColor) {
                colors += '-';
                continue;
            }
            auto at = std::find(known.begin(), known.end(), glyph.color);
            colors += static_cast<char>('a' + (at - known.begin()));
            if (at == known.end()) known.push_back(glyph.color);
        }
        if (*row.colors) EXPECT_EQ(colors, row.colors) << row.text;
    }
    TextLayout plain;
    plain.set("a[F1CF7F]b", {.codes = false});
    EXPECT_EQ(plain.shown().size(), 10u);
}

TEST(Text, TextsOfPlayersCannotContainCodes) {
    const std::pair<const char*, const char*> names[] = {
        {"[FF0000]Admin[-]", "Admin"},      {"[url=User_1]Anna[/url]", "Anna"},
        {"[FF[00FF00]0000]x", "[FF0000]x"}, {"[url=", "[url="},
        {"[Clan] Bob", "[Clan] Bob"},       {"Bob\r\n\nthe Tall", "Bob the Tall"},
    };
    for (auto& [name, seen] : names) {
        TextLayout layout;
        layout.set(withoutCodes(name) + "]! [F1CF7F]Gold[-]", {});
        std::u32string shown = layout.shown();
        std::erase(shown, U'\u200C');
        EXPECT_EQ(fromCodePoints(shown), std::string(seen) + "]! Gold");
        EXPECT_EQ(std::ranges::count(layout.glyphs(), TextLayout::NoColor, &TextLayout::Glyph::color),
                  std::ssize(layout.glyphs()) - 4);
        EXPECT_EQ(layout.linkAt({5, -10}), "");
    }
}

TEST(Text, FindsLinkAndCharacterAtAPoint) {
    TextLayout layout;
    layout.set("see [url=clan:7]our clan\nand more[/url] now", {.size = 20});
    EXPECT_EQ(layout.linkAt({5, -10}), "");
    Vector2 our = layout.caret(5);
    EXPECT_EQ(layout.linkAt({our.x, our.y + 5}), "clan:7");
    EXPECT_EQ(layout.linkAt({5, -30}), "clan:7"); // the link goes on in the second line
    EXPECT_EQ(layout.linkAt({layout.caret(22).x + 3, -30}), "");
    EXPECT_EQ(layout.linkAt({5, -80}), "");
    for (int character : {0, 3, 12, 13, 15, 25}) {
        Vector2 caret = layout.caret(character);
        EXPECT_EQ(layout.characterAt({caret.x + 0.5f, caret.y + 3}), character);
    }
}

TEST(Text, ShrinksBeforeBreakingWords) {
    TextLayout layout;
    layout.set("Experience", {.size = 20}, {80, 60});
    EXPECT_EQ(layout.lines().size(), 1u);
    EXPECT_LT(layout.shrunk(), 1);
    EXPECT_LE(layout.size().x, 80.1f);
    layout.set("여신의 축복을 받은 용사가 마을로 돌아왔다", {.size = 20}, {150, 24});
    EXPECT_LE(layout.size().x, 150.1f);
    EXPECT_LE(layout.size().y, 24 + layout.fontSize() * 0.21f);
    layout.set("short", {.size = 20}, {150, 24});
    EXPECT_EQ(layout.shrunk(), 1);
}

TEST(Text, CutsCharactersAndLines) {
    TextLayout layout;
    layout.set("[FF0000]가나다라마", {.maximumCharacters = 3});
    EXPECT_EQ(fromCodePoints(layout.shown()), "가나다");
    EXPECT_TRUE(layout.isCut());
    layout.set("a\nb\nc\nd", {.size = 20, .overflow = TextOverflow::Clamp, .lineSpacing = 4}, {100, 80});
    EXPECT_EQ(linesOf(layout), "a|b|c");
    EXPECT_TRUE(layout.isCut());
    layout.set("a\nb\nc\nd", {.size = 20, .overflow = TextOverflow::Height, .maximumLines = 2}, {100, 10});
    EXPECT_EQ(linesOf(layout), "a|b");
    const TextStyle name{.size = 20, .overflow = TextOverflow::Clamp, .maximumLines = 1};
    layout.set("[url=1]Maximilian[/url] Kowalski", name, {100, 30});
    EXPECT_EQ(linesOf(layout), "Maximili…");
    EXPECT_LE(layout.size().x, 100);
    EXPECT_EQ(layout.linkAt({50, -10}), "1");
    layout.set("Max", name, {100, 30});
    EXPECT_EQ(linesOf(layout), "Max");
    EXPECT_FALSE(layout.isCut());
}

TEST(Text, ShortensOnlyWhatCannotShrink) {
    TextLayout layout;
    const TextStyle name{.size = 20, .overflow = TextOverflow::Shorten};
    for (auto& [text, box, shown] : std::vector<std::tuple<const char*, Vector2, const char*>>{
             {"Old Kowalski", {100, 60}, "Old |Kowalski"}, // two lines have room
             {"Old Kowalski", {100, 30}, "Old Kowalski"}, // shrinks
             {"Maximilian", {80, 30}, "Maximilian"}, // shrinks
             {"Maximiliankowalski", {70, 60}, "Maxi…"}}) {
        layout.set(text, name, box);
        EXPECT_EQ(linesOf(layout), shown);
        EXPECT_LE(layout.size().x, box.x + 0.1f);
        EXPECT_GE(layout.shrunk(), 0.69f);
    }
}

TEST(Text, LooksTheSameInWorldUnits) {
    TextLayout sign, label;
    sign.set("On the road", {.size = 0.3f}, {1.2f, 0.5f});
    label.set("On the road", {.size = 30}, {120, 50});
    EXPECT_NEAR(sign.size().x * 100, label.size().x, 3);
    EXPECT_EQ(sign.lines().size(), label.lines().size());
    for (float odd : {0.0f, -3.0f, std::nanf("")}) {
        label.set("On the road", {.size = odd}, {1, 1});
        EXPECT_GT(label.fontSize(), 0);
    }
}

TEST(Text, AlignsItsLines) {
    for (auto [align, share] :
         {std::pair(TextAlign::Left, 0.0f), std::pair(TextAlign::Centre, 0.5f), std::pair(TextAlign::Right, 1.0f)}) {
        TextLayout layout;
        layout.set("a longer line\nshort", {.align = align, .overflow = TextOverflow::Height}, {300, 0});
        for (const auto& line : layout.lines()) EXPECT_NEAR(line.left, (300 - line.width) * share, 0.01f);
    }
}

TEST(Text, BalancesCentredLines) {
    const char* rows[][2] = {{"one two three four", "one two |three four"},
                             {"选择参加战斗的英雄吧", "选择参加战|斗的英雄吧"},
                             {"one\ntwo three four five", "one|two three |four five"},
                             {"追着它跑，金币掉一路。", "追着它跑，|金币掉一路。"},
                             {"one two", "one two"},
                             {"A way opens: The Old Road", "A way opens: |The Old Road"}};
    for (auto [text, lines] : rows) {
        TextLayout layout;
        layout.set(text, {.size = 20, .align = TextAlign::Centre, .overflow = TextOverflow::Height}, {7.2f * 20, 0});
        EXPECT_EQ(linesOf(layout), lines);
    }
}

TEST(Text, StaysInPlaceWhileItIsTyped) {
    TextLayout layout;
    layout.set("提升全体同伴的抗性。", {.size = 20, .overflow = TextOverflow::Height, .codes = false}, {8 * 20, 0});
    EXPECT_EQ(linesOf(layout), "提升全体同伴的抗|性。");
}

TEST(Text, LosesNoSingleWordBelowFullLines) {
    const char* rows[][2] = {{"one two three it", "one two |three it"},
                             {"one two three four five six", "one two three |four five six"},
                             {"one two three four\nof", "one two three |four|of"}};
    for (auto [text, lines] : rows) {
        TextLayout layout;
        layout.set(text, {.size = 20, .overflow = TextOverflow::Height}, {7.2f * 20, 0});
        EXPECT_EQ(linesOf(layout), lines);
    }
}

TEST(Text, HasTheSameHeightInAllLanguages) {
    for (const char* text : {"Hero", "영웅", "英雄", "герой", ""}) {
        TextLayout layout;
        layout.set(text, {.font = Font::title(), .size = 30});
        EXPECT_FLOAT_EQ(layout.size().y, 36) << text;
    }
}

TEST(Text, SkipsFacesWithEmptyGlyphs) {
    Font::setLanguage("Korean");
    TextLayout layout;
    layout.set("한中", {.font = Font::title()});
    ASSERT_EQ(layout.glyphs().size(), 2u);
    EXPECT_NE(layout.glyphs()[0].face, layout.glyphs()[1].face);
    Font::setLanguage("English");
}

TEST(Text, ShowsABoxForUnknownCharacters) {
    static char32_t unknown = 0x10FF00; // each character is reported only once, so a repeated test needs another one
    const std::string text = "a" + fromCodePoints({&unknown, 1}) + "\x02\u200B\u3164";
    unknown++;
    LogCapture log;
    log::setConsole(false);
    Font broken("broken", "no font at all");
    TextLayout layout;
    for (int i = 0; i < 2; i++) layout.set(text, {.font = broken});
    log::setConsole(true);
    EXPECT_EQ(std::ranges::count(layout.glyphs(), 1, &TextLayout::Glyph::character), 1);
    EXPECT_GT(layout.caret(2).x, layout.caret(1).x + 5);
    EXPECT_EQ(layout.caret(5), layout.caret(2)) << "what nobody can see takes no room";
    EXPECT_EQ(log.count(LogKind::Error), 1);
    EXPECT_EQ(log.count(LogKind::Warning), 1);
}

// Returns the characters of each line as they are seen, from left to right.
std::string seen(const TextLayout& layout) {
    std::vector<TextLayout::Glyph> glyphs = layout.glyphs();
    std::ranges::stable_sort(glyphs, {}, [](auto& glyph) { return std::pair(glyph.line, glyph.place.x); });
    std::u32string all;
    int line = 0;
    for (const auto& glyph : glyphs) {
        if (glyph.line != std::exchange(line, glyph.line)) all += '|';
        all += layout.shown()[static_cast<size_t>(glyph.character)];
    }
    std::erase_if(all, [](char32_t c) { return c == U'\u2068' || c == U'\u2069'; }); // invisible marks of direction
    return fromCodePoints(all);
}

TEST(Text, HasTheLettersOfManyLanguages) {
    for (const char* name : {"Jiří", "Ayşe", "Łukasz", "Győző", "Țepeș", "Đorđe", "Ģirts", "Їжак", "Ελένη", "Nguyễn"}) {
        TextLayout layout;
        layout.set(name, {.font = Font::title()});
        EXPECT_EQ(seen(layout), name);
    }
}

TEST(Text, RunsFromRightToLeft) {
    struct Row {
        const char *what, *text, *seen;
        float letters = 0; // width of the box in letter sizes; 0: no limit
    };
    const Row rows[] = {
        {"a name", "עמית", "תימע"},
        {"in a sentence", "Hello עמית כהן, welcome!", "Helloןהכתימע,welcome!"},
        {"a number after a name stays there", "עמית 30", "תימע30"},
        {"a number within", "הגיע 30 פעם!", "!םעפ30עיגה"},
        {"Latin within", "שלום John, מה", "המ,Johnםולש"},
        {"brackets are turned", "(א) x", "x)א("},
        {"lines", "one אבגד הוזח two", "oneדגבא|חזוהtwo", 4.5f},
        {"many lines of a letter", "אב!\nגד!", "!בא|!דג"},
    };
    for (const Row& row : rows) {
        TextLayout layout;
        const bool isSentence = std::string_view(row.what) == "in a sentence" || row.letters > 0;
        std::string text = isSentence ? row.text : linesWithoutCodes(row.text);
        if (std::string_view(row.what).starts_with("a number after")) text = withoutCodes("עמית") + " 30";
        layout.set(text, {.size = 20, .overflow = TextOverflow::Height}, {row.letters * 20, 0});
        EXPECT_EQ(seen(layout), row.seen) << row.what;
    }
    TextLayout layout;
    layout.set(withoutCodes("\u202Eevil\u2066") + " wins 5", {});
    EXPECT_EQ(seen(layout), "evilwins5") << "a name cannot turn the text after it";
    layout.set("سلام", {});
    EXPECT_EQ(layout.glyphs().size(), 3u) << "the letters are joined";
}

TEST(Text, FindsCharactersThatRunFromRightToLeft) {
    TextLayout layout;
    layout.set("to [url=7]אבג[/url] now", {.size = 20});
    EXPECT_LT(layout.caret(5).x, layout.caret(4).x);
    EXPECT_EQ(layout.caret(6), layout.caret(3)) << "typing goes on where the last letter stands";
    EXPECT_GT(layout.caret(7).x, layout.caret(4).x);
    for (int character : {1, 4, 5, 8})
        EXPECT_EQ(layout.characterAt(layout.caret(character) + Vector2{0, 5}), character);
    for (int character : {4, 5}) {
        EXPECT_EQ(layout.linkAt(layout.caret(character) + Vector2{1, 5}), "7");
        EXPECT_EQ(layout.linkAt(layout.caret(character) + Vector2{-1, 5}), "7");
    }
    EXPECT_EQ(layout.linkAt(layout.caret(7) + Vector2{1, 5}), "");
    EXPECT_EQ(layout.linkAt(layout.caret(2) + Vector2{1, 5}), "");
}

TEST(Text, NamesCanBeSeen) {
    for (const char* name : {"Bob", "영웅", "עמית", "Jiří", "\u200Ba"}) EXPECT_TRUE(isName(name)) << name;
    for (const char* name :
         {"", " ", "\u200B\u200B", "\u3164\u3164", "\u2800", "\U000E0041", "\U0001F9FF", "[-]Bob", "\u00AD"})
        EXPECT_FALSE(isName(name)) << name;
}

} // namespace
