#include <algorithm>
#include <cmath>

#include "client/ui/CSUIElementView.h"
#include "client/ui/CSUIElementViewGrid.h"
#include "client/ui/CSUIElementViewGrid_Repeat.h"
#include "client/ui/parts/CSEmptyGrid.h"
#include "client/ui/parts/CSListView.h"
#include "client/ui/parts/CSUIElementView_Split.h"
#include "engine/base/Format.h"
#include "engine/widgets/ScrollView.h"
#include "tests/engine/widgets/Stage.h"

using namespace game;

namespace {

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

TEST_F(Lists, ListViewHasRowsOnlyForTheVisiblePart) {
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

TEST_F(Lists, GridShowsOnlyVisiblePages) {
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

// ---- Recycled pages ----

struct RepeatedList : Lists {
    std::vector<std::string> data;
    Widget* all = nullptr;
    CSUIElementViewGrid_Repeat* view = nullptr;
    std::vector<std::string> changes;

    void build(int entries, int slots) {
        for (int i = 0; i < entries; i++) data.push_back("entry" + std::to_string(i));
        all = &Stage::add(*window, "All", {0, 100}, 400, 2);
        all->pivot = Pivot::Top;
        for (int i = 0; i < slots; i++) Stage::add(all->object(), "Slot", {}, 400, 90);
        view = &window->add<CSUIElementViewGrid_Repeat>();
        view->scrollView = scroll;
        view->widgetForScroll = *all;
        view->InitDelegate(
            [this](auto& childs, int index, int) {
                childs.front()->setName(data.at(static_cast<size_t>(index)));
                return true;
            },
            [this](int before, int after, int deleted, const std::string& name) {
                changes.push_back(format("{0}>{1} {2} {3}", before, after, deleted, name));
            });
        view->InitChild(entries, std::min(slots, entries));
        using STATUS = CSUIElementViewGrid_Repeat::STATUS;
        for (int i = 0; i < slots; i++) {
            view->SetElementType(i, i < entries ? STATUS::INIT : STATUS::NONE);
            if (i >= entries) view->SetElement(i, false);
        }
        view->UpdateViews();
        frame();
    }
    void scrollBy(float way) {
        scroll->moveBy({0, way});
        frame();
    }
    void remove(int index) {
        data.erase(data.begin() + index);
        view->DeleteElement(index, true);
        frame();
    }
    bool shows(const char* entry) {
        Object* slot = all->object().find(entry);
        return slot && slot->isShown();
    }
};

TEST_F(RepeatedList, FillsPagesThatComeIntoView) {
    build(10000, 6);
    EXPECT_TRUE(shows("entry0"));
    EXPECT_EQ(all->height, 1000000);
    for (int step = 0; step < 100; step++) scrollBy(5000);
    EXPECT_TRUE(shows("entry5001"));
    remove(5001);
    EXPECT_FALSE(shows("entry5001"));
    EXPECT_TRUE(shows("entry5002"));
    EXPECT_EQ(all->height, 999900);
}

TEST_F(RepeatedList, ReportsEachPageThatADeletionMoves) {
    build(10, 10);
    for (int step = 0; step < 3; step++) scrollBy(250);
    changes.clear();
    remove(3);
    EXPECT_EQ(changes, (std::vector<std::string>{"4>3 3 entry4", "5>4 3 entry5", "6>5 3 entry6", "7>6 3 entry7",
                                                 "8>7 3 entry8", "9>8 3 entry9", "3>9 3 entry3"}));
    EXPECT_TRUE(shows("entry9"));
    for (int left = 8; left >= 0; left--) remove(left / 2);
    EXPECT_EQ(shown(all->object()), 0);
    EXPECT_EQ(all->height, 0);
}

TEST_F(RepeatedList, StaysFilledWhenEntriesAreDeleted) {
    build(100, 8);
    for (int step = 0; step < 300; step++) { // scrolled to many places, both ends included
        scrollBy(static_cast<float>((step * 7919) % 2500 - 1200));
        if (step % 4 == 0) {
            const int seen = static_cast<int>(scroll->position().y / 100);
            remove(std::clamp(seen + step % 3, 0, static_cast<int>(data.size()) - 1));
        }
        for (Object& slot : all->object().children()) {
            if (!slot.isShown()) continue;
            const auto index = static_cast<size_t>(std::lround(-slot.transform().localPosition().y / 100));
            ASSERT_LT(index, data.size()) << step;
            EXPECT_EQ(slot.name(), data[index]) << step;
        }
        scroll->Restrict();
        frame();
        EXPECT_GE(shown(all->object()), 2) << step;
    }
}

TEST_F(Lists, SplitGridShowsOnlyVisibleContainers) {
    auto& view = window->add<CSUIElementView_Split>();
    view.scrollView = scroll;
    view.column = 4;
    view.countPerPage = 8; // two rows, each 100 units high
    view.offsetX = -150;
    view.offsetY = -100;
    for (int i = 0; i < 5; i++) view.splits.push_back(Stage::add(*window, "Page", {0, 50 - 200.0f * i}, 400, 200));
    std::vector<Object*> cells;
    for (int i = 0; i < 50; i++) cells.push_back(&Stage::add(*window, "Cell", {}, 90, 90).object());
    for (Object* cell : cells) view.AddChild(*cell);
    frame();
    EXPECT_EQ(cells[9]->parent(), &view.splits[1]->object());
    EXPECT_LT(distance(window->transform().toLocal(cells[9]->transform().position()), {-50, -100, 0}), 0.01f);
    EXPECT_EQ(cells[49]->parent(), &view.splits[4]->object()); // the last container takes the rest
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
