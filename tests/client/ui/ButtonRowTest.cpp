#include "client/ui/ButtonRow.h"

#include "tests/client/ui/FromTemplate.h"

namespace game {

namespace {
using ButtonRows = FromTemplate;
} // namespace

TEST_F(ButtonRows, LeaveNoHoleForAHiddenButton) {
    Object& row = build(R"([Row] : ButtonRow parts=[Map Again Next] pivot=Right at=300 between=10
  [Map] : Widget width=60 height=60
  [Again] : Widget width=100 height=60 pivot=Left
  [Next] : Widget width=200 height=60
)");
    const auto place = [&](const char* name) { return row.find(name)->transform().localPosition().x; };
    frame(0.01);
    EXPECT_EQ(place("Next"), 200);
    EXPECT_EQ(place("Again"), -10);
    EXPECT_EQ(place("Map"), -50);
    row.find("Next")->hide();
    frame(0.01);
    EXPECT_EQ(place("Again"), 200);
    EXPECT_EQ(place("Map"), 160);
}

} // namespace game
