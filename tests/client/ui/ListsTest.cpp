#include "client/ui/CSEmptyGrid.h"
#include "client/ui/CSListView.h"
#include "client/ui/CSUIElementView.h"
#include "client/ui/CSUIElementViewGrid.h"
#include "client/ui/CSUIElementViewGrid_Repeat.h"
#include "client/ui/CSUIElementView_Split.h"
#include "engine/widgets/ScrollView.h"
#include "tests/engine/widgets/Stage.h"

using namespace game;

namespace {

// A window of 400 by 300 units; what scrolls lies below it.
struct Lists : Stage {
    Object* window = nullptr;
    ScrollView* scroll = nullptr;
    void SetUp() override {
        Stage::SetUp();
        window = &root->addChild("Window");
        auto& panel = window->add<Panel>();
        panel.clipSize = {400, 300};
        scroll = &window->add<ScrollView>();
    }
    int shown(const Object& parent) const {
        int count = 0;
        for (Object& child : parent.children()) count += child.isShown();
        return count;
    }
};

struct Numbers : CListDocInterface {
    int count = 0;
    int GetObjectCount() override { return count; }
    void OnShowObject(int idx, Object& row) override { row.setName(std::to_string(idx)); }
};

} // namespace

TEST_F(Lists, HaveObjectsOnlyForWhatIsSeen) {
    Widget& back = Stage::add(*window, "Back", {0, 150}, 400, 0);
    back.pivot = Pivot::Top;
    Object& cells = window->addChild("Cells");
    cells.transform().setLocalPosition({0, 150, 0});
    auto& grid = cells.add<CSEmptyGrid>();
    grid.maxPerLine = 1;
    grid.cellHeight = 100;
    grid.maxCount = 10000;
    grid.viewPanel = window->component<Panel>();
    Widget& row = Stage::add(cells, "Row", {}, 400, 90);
    Numbers numbers;
    numbers.count = 10000;
    auto& list = cells.add<CSListView>();
    list.backScroll = back;
    list.baseObject = row.object();
    list.grid = grid;
    list.SetDoc(&numbers);
    frame();
    frame();
    EXPECT_EQ(back.height, 1000000);
    EXPECT_NE(cells.find("0"), nullptr);
    for (int step = 0; step < 200; step++) {
        scroll->moveBy({0, 4000});
        frame();
        frame();
    }
    EXPECT_LE(list.Rows(), 6);
    EXPECT_NE(cells.find("8001"), nullptr);
    numbers.count = 3;
    frame();
    EXPECT_EQ(shown(cells), 0);
}

TEST_F(Lists, ShowOnlyPagesInSight) {
    Widget& all = Stage::add(*window, "All", {0, 150}, 2, 2);
    all.pivot = Pivot::Top;
    for (int i = 0; i < 1000; i++) Stage::add(all.object(), std::to_string(i), {}, 90, 90);
    auto& view = window->add<CSUIElementViewGrid>();
    view.scrollView = scroll;
    view.widgetForScroll = all;
    view.column = 4;
    view.countPerPage = 8;
    view.Reposition();
    frame();
    EXPECT_GE(all.height, 24900);
    EXPECT_EQ(all.object().child(5)->transform().localPosition(), (Vector3{100, -100, 0}));
    EXPECT_LE(shown(all.object()), 24);
    EXPECT_TRUE(all.object().child(0)->isShown());
    scroll->moveBy({0, 10000});
    frame();
    EXPECT_FALSE(all.object().child(0)->isShown());
    EXPECT_TRUE(all.object().child(405)->isShown());
    EXPECT_LE(shown(all.object()), 24);
}

TEST_F(Lists, FillSlotsAgain) {
    Widget& all = Stage::add(*window, "All", {0, 100}, 400, 2);
    all.pivot = Pivot::Top;
    for (int i = 0; i < 6; i++) Stage::add(all.object(), "Slot", {}, 400, 90);
    std::vector<std::string> data;
    for (int i = 0; i < 10000; i++) data.push_back("entry" + std::to_string(i));
    auto& view = window->add<CSUIElementViewGrid_Repeat>();
    view.scrollView = scroll;
    view.widgetForScroll = all;
    view.InitDelegate([&](Object& slot, int index, int) {
        slot.setName(data[static_cast<size_t>(index)]);
        return true;
    });
    view.InitChild(static_cast<int>(data.size()));
    frame();
    EXPECT_TRUE(all.object().find("entry0")->isShown());
    EXPECT_EQ(all.height, 1000000);
    for (int step = 0; step < 100; step++) {
        scroll->moveBy({0, 5000});
        frame();
    }
    ASSERT_NE(all.object().find("entry5001"), nullptr);
    EXPECT_TRUE(all.object().find("entry5001")->isShown());

    data.erase(data.begin() + 5001);
    view.DeleteElement(5001);
    frame();
    EXPECT_FALSE(all.object().find("entry5001")->isShown());
    EXPECT_TRUE(all.object().find("entry5002")->isShown());
    EXPECT_EQ(all.height, 999900);
}

TEST_F(Lists, OfOneEntryLessThanSlotsHideTheRest) {
    Widget& all = Stage::add(*window, "All", {0, 100}, 400, 2);
    all.pivot = Pivot::Top;
    for (int i = 0; i < 3; i++) Stage::add(all.object(), "Slot", {}, 400, 90);
    auto& view = window->add<CSUIElementViewGrid_Repeat>();
    view.scrollView = scroll;
    view.widgetForScroll = all;
    view.InitDelegate([](Object& slot, int index, int) { return slot.setName(std::to_string(index)), true; });
    view.InitChild(3);
    view.DeleteElement(1);
    frame();
    EXPECT_EQ(shown(all.object()), 2);
}

TEST_F(Lists, KnowWhatSlotsShowedBeforeADeletion) {
    std::vector<std::string> data;
    for (int i = 0; i < 100; i++) data.push_back("entry" + std::to_string(i));
    Widget& all = Stage::add(*window, "All", {0, 100}, 400, 2);
    all.pivot = Pivot::Top;
    for (int i = 0; i < 8; i++) Stage::add(all.object(), "Slot", {}, 400, 90);
    auto& view = window->add<CSUIElementViewGrid_Repeat>();
    view.scrollView = scroll;
    view.widgetForScroll = all;
    view.InitDelegate(
        [&](Object& slot, int index, int) { return slot.setName(data[static_cast<size_t>(index)]), true; });
    view.InitChild(100);
    frame();
    auto scrollBy = [&](float way) {
        scroll->moveBy({0, way});
        frame();
    };
    scrollBy(750);
    scrollBy(-410); // the slot of the tenth entry waits above, still filled with it
    data.erase(data.begin() + 5);
    view.DeleteElement(5);
    scrollBy(410);
    ASSERT_NE(all.object().find("entry11"), nullptr);
    EXPECT_TRUE(all.object().find("entry11")->isShown());
}

TEST_F(Lists, ShowOnlyContainersInSight) {
    auto& view = window->add<CSUIElementView_Split>();
    view.scrollView = scroll;
    view.column = 4;
    view.countPerPage = 8; // two rows of 100
    view.offsetX = -150;
    view.offsetY = -100;
    for (int i = 0; i < 5; i++) view.splits.push_back(Stage::add(*window, "Page", {0, 50 - 200.0f * i}, 400, 200));
    std::vector<Object*> cells;
    for (int i = 0; i < 50; i++) cells.push_back(&Stage::add(*window, "Cell", {}, 90, 90).object());
    for (Object* cell : cells) view.AddChild(*cell);
    frame();
    EXPECT_EQ(cells[9]->parent(), &view.splits[1]->object());
    EXPECT_LT(distance(window->transform().toLocal(cells[9]->transform().position()), {-50, -100, 0}), 0.01f);
    EXPECT_EQ(cells[49]->parent(), &view.splits[4]->object()); // there are no more
    EXPECT_TRUE(cells[9]->isActive());
    EXPECT_FALSE(cells[20]->isActive());
    scroll->moveBy({0, 400});
    frame();
    EXPECT_FALSE(cells[0]->isActive());
    EXPECT_TRUE(cells[20]->isActive());

    view.RemoveItem(*cells[0]);
    cells[0]->destroy();
    view.Reposition();
    EXPECT_EQ(cells[8]->parent(), &view.splits[0]->object());
    EXPECT_LT(distance(cells[8]->transform().localPosition(), {150, -50, 0}), 0.01f);
}
