#include "client/ui/FittedSheet.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/widgets/Label.h"
#include "tests/client/ui/FromTemplate.h"

namespace game {

namespace {
using FittedSheets = FromTemplate;
} // namespace

TEST_F(FittedSheets, AreAsHighAsWhatStandsOnThem) {
    Object& sheet = build(R"([Sheet] : Widget width=300 : FittedSheet parts=[Text List Ok] above=50 between=10 below=20
  [Text] : Label width=200 height=30 text=Yours
  [List] : Widget width=200 height=100
  [Ok] : Widget width=100 height=60 pivot=Top
)");
    const Widget& paper = *sheet.component<Widget>();
    const auto top = [&](const char* name) {
        Object& part = *sheet.find(name);
        return paper.rect().top() - part.transform().localPosition().y - part.component<Widget>()->rect().top();
    };
    frame(0.01);
    EXPECT_EQ(paper.height, 280);
    EXPECT_EQ(top("Text"), 50);
    EXPECT_EQ(top("List"), 90);
    EXPECT_EQ(top("Ok"), 200);

    sheet.find("Text")->component<Label>()->text = "";
    sheet.find("List")->component<Widget>()->height = 40;
    frame(0.01);
    EXPECT_EQ(paper.height, 180);
    EXPECT_EQ(top("List"), 50);
    EXPECT_EQ(top("Ok"), 100);
}

TEST_F(FittedSheets, ShrinkATextThatWouldLeaveTheScreen) {
    Object& sheet =
        build(R"([Sheet] : Widget width=300 : FittedSheet parts=[Text Ok] above=50 between=10 below=20 highest=400
  [Text] : Label width=200 text=Yours
  [Ok] : Widget width=100 height=60
)");
    const Widget& paper = *sheet.component<Widget>();
    Label& text = *sheet.find("Text")->component<Label>();
    frame(0.01);
    const int one = paper.height;
    for (int i = 0; i < 200; i++) text.text += " and yours";
    frame(0.01);
    frame(0.01);
    EXPECT_EQ(paper.height, 400);
    EXPECT_FALSE(text.layout().isCut());
    text.text = "Yours";
    frame(0.01);
    EXPECT_EQ(paper.height, one);
}

} // namespace game
