/*
 * Fills a selection popup with three texts, clicks two entries and checks that one choice is
 * reported before the popup hides.
 */
#include "client/ui/SelectWindowPopup.h"

#include "engine/core/Template.h"
#include "engine/widgets/Grid.h"
#include "tests/client/ui/GameStage.h"

using namespace game;

namespace {

using SelectionList = GameStage;

} // namespace

TEST_F(SelectionList, ReportsOneChoiceAndCloses) {
    auto& places = *clone(*loadTemplate("boxes/Selection"), *root).component<SelectWindowPopup>();
    for (int before : {0, 7}) { // 7: no such entry
        std::vector<int> chosen;
        places.Initialize("Where to?", {"Town", "Forest", "Ruins"}, before, [&](int i) { chosen.push_back(i); });
        frame();
        EXPECT_TRUE(chosen.empty());
        std::vector<Object*> entries;
        for (Object& entry : places.uiGrid->object().children()) entries.push_back(&entry);
        // There is one child more than there are texts, so child 3 is choice 2. The second round
        // expects four again: Initialize() must not add to the old entries.
        ASSERT_EQ(entries.size(), 4u);
        entries[3]->send("OnClick");
        entries[2]->send("OnClick"); // ignored: another entry was chosen before
        World::run(30);
        EXPECT_EQ(chosen, std::vector<int>{2});
        EXPECT_FALSE(places.object().isShown());
    }
}
