#include "engine/core/Template.h"
#include "engine/store/Content.h"
#include "engine/widgets/Anchors.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Table.h"
#include "engine/widgets/Touches.h"
#include "tests/engine/widgets/Stage.h"

using namespace engine;

namespace {

using Layouts = Stage;

std::string placed(Object& of) { // returns "Name x,y; " for each visible child
    std::string text;
    for (Object& child : of.children()) {
        if (!child.isShown()) continue;
        Vector3 at = child.transform().localPosition();
        text += child.name() + " " + std::to_string(static_cast<int>(at.x)) + "," +
                std::to_string(static_cast<int>(at.y)) + "; ";
    }
    return text;
}

TEST_F(Layouts, GridSkipsHiddenAndDestroyedChildren) {
    Grid& grid = root->addChild("Grid").add<Grid>();
    Object& source = grid.object().addChild("C");
    for (auto name : {"B", "D", "A", "E"}) grid.object().addChild(name);
    grid.perLine = 2;
    frame();
    EXPECT_EQ(placed(grid.object()), "C 50,-50; B 150,-50; D 50,-150; A 150,-150; E 50,-250; ");
    grid.object().find("B")->destroy();
    source.hide();
    grid.Reposition();
    EXPECT_EQ(placed(grid.object()), "D 50,-50; A 150,-50; E 50,-150; ");
    grid.order = GridOrder::ByName;
    grid.pivot = Pivot::Centre;
    grid.vertical = true;
    grid.RepositionLater();
    EXPECT_EQ(placed(grid.object()), "D 50,-50; A 150,-50; E 50,-150; ");
    frame();
    EXPECT_EQ(placed(grid.object()), "D -50,-50; A -50,50; E 50,50; ");
    grid.object().hide(); // a hidden grid places its children, too
    grid.addChild(source).setName("F");
    grid.Reposition();
    EXPECT_EQ(placed(grid.object()), "D -50,-50; A -50,50; E 50,50; F 50,-50; ");
}

struct LateAdder : Component {
    Ref<Grid> grid;
    void onLateFrame() override {
        if (Grid* there = std::exchange(grid, nullptr).get()) there->addChild(*there->object().child(0));
    }
};

TEST_F(Layouts, GridPlacesChildrenThatLateHooksAdd) {
    LateAdder& adder = root->addChild("Screen").add<LateAdder>();
    Grid& grid = adder.object().addChild("Grid").add<Grid>();
    add(grid.object(), "Cell");
    frame();
    adder.grid = grid;
    frame();
    EXPECT_EQ(placed(grid.object()), "Cell 50,-50; Cell(Clone) 150,-50; ");
}

TEST_F(Layouts, TableCellsAreAsLargeAsTheirWidgets) {
    Table& table = root->addChild("Table").add<Table>();
    table.columns = 2;
    table.gapX = table.gapY = 10;
    int sizes[] = {40, 60, 80, 20};
    for (int size : sizes) add(table.object(), std::to_string(size), {}, size, size).pivot = Pivot::TopLeft;
    frame();
    EXPECT_EQ(placed(table.object()), "40 0,0; 60 90,0; 80 0,-70; 20 90,-70; ");
}

TEST_F(Layouts, BoundsIgnoreHiddenChildrenAndAncestors) {
    Widget& box = add("Box", {100, 0}, 100, 100);
    Widget& inner = add(box.object(), "Inner", {100, 0}, 20, 200);
    Widget& hidden = add(box.object(), "Hidden", {500, 0}, 20, 20);
    hidden.object().hide();
    box.object().hide();
    EXPECT_EQ(widgetBounds(box.object(), *root), (Rect{50, -100, 160, 200}));
    inner.transform().setLocalPosition({0, 0, 0});
    inner.pivot = Pivot::BottomRight;
    EXPECT_EQ(widgetBounds(box.object(), box.object()), (Rect{-50, -50, 100, 250}));
    auto corners = inner.worldCorners();
    EXPECT_LT(corners[0].x, corners[3].x);
    EXPECT_LT(corners[0].y, corners[1].y);
    EXPECT_EQ(corners[1].x, corners[0].x);
    inner.movePivot(Pivot::TopLeft);
    EXPECT_EQ(inner.transform().localPosition(), (Vector3{-20, 200, 0}));
}

struct Scrolling : Stage {
    Panel* window = nullptr;
    ScrollView* view = nullptr;
    void SetUp() override {
        Stage::SetUp();
        window = &root->addChild("Window").add<Panel>();
        window->clipSize = {200, 300};
        view = &window->object().add<ScrollView>();
    }
    float upperGap() { return window->rect().top() - view->content().top(); }
    void throwBy(float way) {
        down({0, 0});
        for (int i = 1; i <= 6; i++) move({0, way * static_cast<float>(i) / 6});
        up({0, way});
    }
};

TEST_F(Scrolling, FollowsTheFingerKeepsRollingAndSpringsBack) {
    Widget& content = add(window->object(), "Content", {0, 55}, 200, 1000);
    int moves = 0;
    frame();
    EXPECT_EQ(upperGap(), 0);
    window->onClipMoved.add([&] { moves++; });
    auto corners = window->worldCorners();
    throwBy(60);
    EXPECT_NEAR(upperGap(), -60, 12);
    World::run(120);
    EXPECT_LT(upperGap(), -100);
    EXPECT_FALSE(view->isMoving());
    EXPECT_GT(moves, 10);
    EXPECT_NEAR(window->worldCorners()[1].y, corners[1].y, 1e-5f); // only the content has moved, not the window
    Vector2 place = view->position();
    throwBy(-2000);
    EXPECT_GT(upperGap(), 20);
    World::run(120);
    EXPECT_NEAR(upperGap(), 0, 0.6f);
    view->setPosition(place);
    EXPECT_NEAR(view->position().y, place.y, 0.01f);
    view->moveBy({0, 5000});
    view->Restrict();
    EXPECT_NEAR(view->content().y, window->rect().y, 0.1f);
    view->ResetPosition();
    EXPECT_EQ(upperGap(), 0);
    content.height = 200;
    frame();
    throwBy(100);
    EXPECT_EQ(upperGap(), 0); // everything is visible, so the view does not scroll
}

// A press on a gliding list only stops the list. So a list that has come to rest must not count as gliding.
TEST_F(Scrolling, GlidesNoMoreOnceItRests) {
    add(window->object(), "Content", {0, 55}, 200, 1000);
    frame();
    throwBy(-2000); // pulls the list beyond its end, from where it springs back
    bool rests = false;
    for (int i = 0; i < 120; i++) {
        frame();
        rests |= !view->isMoving();
        EXPECT_FALSE(rests && view->glides()) << i;
    }
    EXPECT_TRUE(rests);
}

TEST_F(Scrolling, KeepsUpWithAQuickFinger) {
    add(window->object(), "Content", {0, 0}, 200, 3000);
    frame();
    for (const int rest : {0, 8}) { // frames in which the finger rests before it flicks
        view->ResetPosition();
        down({0, 0});
        if (rest > 0) move({0, 200});
        World::run(rest);
        const float from = upperGap(), start = rest > 0 ? 200 : 0;
        for (float way : {40.0f, 80.0f, 120.0f}) move({0, start + way});
        // The list ignores the first 10 units of a drag. If the finger rests, they belong to the move before the rest.
        EXPECT_NEAR(upperGap() - from, rest > 0 ? -120 : -110, 1);
        up({0, start + 120});
        World::run(120);
        EXPECT_NEAR(upperGap() - from, -700, 60);
    }
}

TEST_F(Scrolling, DoesNotGlideAfterAClickThatSlips) {
    add(window->object(), "Content", {0, 0}, 900, 3000);
    for (const auto direction : {ScrollDirection::Vertical, ScrollDirection::Horizontal}) {
        view->direction = direction;
        for (const std::vector<float>& ways : {std::vector<float>{12}, {25}, {8, 16, 24}}) {
            view->setPosition({-200, 200});
            frame();
            const auto at = [&](float way) {
                return direction == ScrollDirection::Vertical ? Vector2{0, way} : Vector2{-way, 0};
            };
            down({});
            for (const float way : ways) move(at(way));
            up(at(ways.back()));
            const Vector2 released = view->position();
            World::run(30);
            EXPECT_EQ(view->position(), released) << ways.back();
        }
    }
}

struct Press : Component {
    int clicks = 0;
    void OnClick() { clicks++; }
};
REGISTER(Press, Component) { OPERATIONS(OnClick); }

TEST_F(Scrolling, ATouchStopsAListAtAnySpeed) {
    const Press& row = add(window->object(), "Content", {0, 0}, 200, 3000).object().add<Press>();
    frame();
    for (const float speed : {300.0f, 80.0f, 30.0f}) { // units per second
        throwBy(120);
        float passed = 1e9f;
        for (Vector2 last = view->position(); passed > speed / 60; last = view->position()) {
            frame();
            passed = (view->position() - last).length();
        }
        const Vector2 place = view->position();
        tap({});
        EXPECT_NEAR(view->position().y, place.y, speed / 60) << speed;
        EXPECT_EQ(row.clicks, 0) << speed;
    }
    tap({});
    EXPECT_EQ(row.clicks, 1); // the list stands still, so the first tap is a click
    throwBy(60);
    for (Vector2 last = {}; (view->position() - last).length() > 0.2f; frame()) last = view->position();
    tap({});
    EXPECT_EQ(row.clicks, 2); // the list is too slow to be seen moving, so this is a click, too
}

TEST_F(Scrolling, FollowsTheThumbOfItsBar) {
    const auto files = std::make_shared<ContentFolder>("content");
    content::add(files);
    Object& list = clone(*loadTemplate("theme/List"), *root);
    content::remove(files);
    view = list.below<ScrollView>();
    view->panel().clipMargin = {6, 10}; // as in many lists, rows reach under the scroll bar
    add(view->object(), "Content", {}, 300, 3000);
    World::run(2);
    const Widget& thumb = *list.find("Thumb")->component<Widget>();
    const auto place = [&] { return Touches::screenRect(thumb).centre() - pixel({}); };
    const float top = view->position().y;
    const Vector2 start = place(), grip = start + Vector2{8, -5}; // beside the narrow bar, below the thumb's middle
    down(grip);
    for (float way : {-20.0f, -60.0f}) move(grip + Vector2{0, way});
    EXPECT_GT(view->position().y, top + 300);
    EXPECT_NEAR(place().y, start.y - 60, 1);
    move(grip + Vector2{0, -2000});
    EXPECT_NEAR(view->content().y, view->panel().rect().y, 11);
    move(grip + Vector2{0, -30}); // back from beyond the end of the scroll bar
    up(grip + Vector2{0, -30});
    World::run(60);
    EXPECT_NEAR(place().y, start.y - 30, 1);

    tap(start - Vector2{0, 100}); // on the bar, below the thumb
    frame();
    EXPECT_NEAR(place().y, start.y - 100, 1);
    Input::feedPointer(pixel(grip));
    frame();
    Input::feedWheel(100);
    World::run(2);
    EXPECT_NEAR(view->position().y, top, 1);
}

TEST_F(Scrolling, KeepsAPositionSetBeforeItsFirstFrame) {
    add(window->object(), "Content", {}, 200, 1000);
    view->setPosition({0, 200});
    frame();
    EXPECT_EQ(view->position().y, 200);
}

TEST_F(Scrolling, StartsAtTheTopAfterALateLayout) {
    Grid& grid = window->object().addChild("Grid").add<Grid>();
    grid.cellHeight = 120;
    grid.perLine = 1;
    for (int i = 0; i < 6; i++) add(grid.object(), "Row", {}, 180, 100);
    frame();
    EXPECT_EQ(upperGap(), 0);
    grid.object().child(0)->hide();
    grid.RepositionLater();
    view->ResetPosition();
    frame();
    EXPECT_EQ(upperGap(), 0);
}

TEST_F(Scrolling, RowListFillsInAWindowScaledToZero) {
    Object& closed = root->addChild("Closed");
    closed.transform().setLocalScale({0, 0, 1});
    window->object().setParent(closed, Place::Local);
    RowList& list = add<RowList>(window->object(), "List", {}, 200, 0);
    list.row = add(list.object(), "Row", {}, 200, 100).object();
    list.setCount(50);
    frame();
    EXPECT_TRUE(list.rowAt(0) && list.rowAt(2));
    EXPECT_LE(list.builtRows(), 4);
}

TEST_F(Scrolling, NestedScrollViewsScrollOnlyInTheirDirection) {
    add(window->object(), "Content", {}, 200, 1000);
    Panel& strip = window->object().addChild("Strip").add<Panel>();
    strip.clipSize = {200, 100};
    ScrollView& across = strip.object().add<ScrollView>();
    across.direction = ScrollDirection::Horizontal;
    add(strip.object(), "Cards", {}, 900, 100);
    strip.transform().setLocalPosition({0, 350, 0}); // in the middle of the visible part
    frame();
    Vector2 before = view->position(), start = across.position();
    down({0, 0});
    move({-15, 3});
    move({-60, 50});
    EXPECT_LT(across.position().x, start.x - 30);
    EXPECT_EQ(view->position(), before);
    up({-60, 50});
    World::run(200);
    Vector2 stays = across.position();
    down({0, 0});
    move({3, 15});
    move({3, 60});
    EXPECT_GT(view->position().y, before.y + 30);
    EXPECT_EQ(across.position(), stays);
    up({3, 60});
    view->setPosition(before);
    across.ResetPosition();
    World::run(2);

    // A finger that has stopped the inner list may scroll the outer one.
    down({0, 0});
    for (const float way : {-40.0f, -80.0f, -120.0f}) move({way, 0});
    up({-120, 0});
    World::run(5);
    down({0, 0});
    stays = across.position();
    move({3, 15});
    move({3, 60});
    EXPECT_GT(view->position().y, before.y + 30);
    EXPECT_NEAR(across.position().x, stays.x, 4);
    up({3, 60});
}

TEST_F(Scrolling, RowListMakesObjectsOnlyForVisibleRows) {
    RowList& list = add<RowList>(window->object(), "List", {}, 200, 0);
    Widget& row = add(list.object(), "Row", {}, 200, 50);
    list.row = row.object();
    list.rowHeight = 50;
    std::vector<int> filled(1000);
    list.fill = [&](int index, Object& object) {
        filled[static_cast<size_t>(index)]++;
        object.setName(std::to_string(index));
    };
    list.setCount(1000);
    frame();
    EXPECT_EQ(view->content().height, 50000);
    ASSERT_TRUE(list.rowAt(0));
    EXPECT_FALSE(list.rowAt(8));
    for (int i = 0; i < 100; i++) {
        view->moveBy({0, 37});
        frame();
        int index = (i + 1) * 37 / 50;
        ASSERT_TRUE(list.rowAt(index));
        EXPECT_EQ(list.rowAt(index)->name(), std::to_string(index));
        EXPECT_EQ(list.rowAt(index)->transform().position().y > 0, true);
    }
    EXPECT_LE(list.builtRows(), 9);
    EXPECT_EQ(filled[40], 1);
    list.scrollTo(500);
    EXPECT_TRUE(list.rowAt(500) && !list.rowAt(499));
    list.setCount(3);
    view->ResetPosition();
    frame();
    int shown = 0;
    for (Object& child : list.object().children()) shown += child.isShown();
    EXPECT_EQ(shown, 3);
    Object& copy = clone(window->object(), *root); // the copied list must use its own rows, not those of the original
    EXPECT_EQ(copy.below<RowList>()->rows[0].object->parent(), &copy.below<RowList>()->object());
}

struct Friend {
    std::string name;
};
struct FriendRow : Component {
    Friend shown;
    void Initialize(const Friend& entry) { shown = entry; }
};
REGISTER(FriendRow, Component) {}

TEST_F(Scrolling, RowListShowsEntriesFromTheFirstOne) {
    RowList& list = window->object().addChild("List").add<RowList>();
    Widget& row = add(list.object(), "Row", {}, 200, 100);
    row.object().add<FriendRow>();
    list.row = row.object();
    World::run(3); // no entries yet: they often come later, from the server
    EXPECT_EQ(list.builtRows(), 0);
    auto name = [&](int index) {
        Object* object = list.rowAt(index);
        return object ? object->component<FriendRow>()->shown.name : "";
    };
    std::vector<Friend> friends(50);
    for (size_t i = 0; i < friends.size(); i++) friends[i].name = std::to_string(i);
    list.show<FriendRow>(friends);
    frame();
    EXPECT_EQ(upperGap(), 0);
    EXPECT_EQ(name(0), "0");
    EXPECT_EQ(name(2), "2");
    view->moveBy({0, 1000});
    frame();
    EXPECT_EQ(name(10), "10");

    // While a row is filled, all entries may be replaced by fewer ones.
    list.show<FriendRow>(friends, [&](FriendRow& slot, const Friend& entry) {
        slot.Initialize(entry);
        if (entry.name == "1") list.show<FriendRow>(std::vector<Friend>{{"last"}});
    });
    frame();
    EXPECT_EQ(upperGap(), 0);
    EXPECT_EQ(name(0), "last");
    EXPECT_FALSE(list.rowAt(1));
}

TEST_F(Scrolling, ListFollowsItsFrameWithMoreColumns) {
    Widget& around = add("Frame", {0, 40}, 440, 320);
    window->object().setParent(around.object(), Place::Local);
    window->clipFrame = around;
    window->clipMargin = {20, 10};
    RowList& list = window->object().addChild("List").add<RowList>();
    list.row = add(list.object(), "Card", {}, 100, 100).object();
    list.cellWidth = 100;
    list.perLine = 0;
    list.setCount(100);
    frame();
    EXPECT_EQ(window->rect().width, 400);
    EXPECT_EQ(list.rowAt(3)->transform().localPosition().x, 150);
    EXPECT_EQ(list.rowAt(4)->transform().localPosition().x, -150);
    EXPECT_EQ(upperGap(), 0);
    around.width = 740;
    World::run(2);
    EXPECT_EQ(list.rowAt(6)->transform().localPosition().x, 300);
    add(*list.rowAt(0), "Mark", {}, 100, 108); // taller than its row
    for (int height : {600, 320}) { // the first row must stay at the top when the height changes
        around.height = height;
        World::run(2);
        EXPECT_EQ(upperGap(), 0) << height;
    }
    view->moveBy({0, 130}); // moves the content, but not the window
    EXPECT_EQ(window->worldCorners()[1].y, root->transform().toWorld({0, 190, 0}).y);
}

TEST_F(Scrolling, RowListKeepsARowThatIsPressed) {
    RowList& list = add<RowList>(window->object(), "List", {}, 200, 0);
    Widget& row = add(list.object(), "Row", {}, 200, 100);
    add(row.object(), "Button", {}, 200, 100).touchable = true;
    list.row = row.object();
    list.fill = [](int index, Object& row) { row.setName(std::to_string(index)); };
    list.setCount(100);
    World::run(2);
    down({0, 100});
    Object* button = Touches::hovered();
    ASSERT_TRUE(button && button->parent()->name() == "0");
    view->moveBy({0, 2000});
    frame();
    EXPECT_EQ(button->parent()->name(), "0");
    up({0, 100});
}

// When a list is pulled beyond its end, fewer rows are visible than there are row objects. A row that comes back must
// be shown again.
TEST_F(Scrolling, RowListShowsARowAgainThatComesBack) {
    RowList& list = add<RowList>(window->object(), "List", {}, 200, 0);
    list.row = add(list.object(), "Row", {}, 200, 100).object();
    list.setCount(5);
    frame();
    view->moveBy({0, 230});
    frame();
    ASSERT_TRUE(list.rowAt(2));
    view->moveBy({0, 120});
    frame();
    EXPECT_FALSE(list.rowAt(2));
    view->moveBy({0, -120});
    frame();
    EXPECT_TRUE(list.rowAt(2));
}

TEST_F(Layouts, AnchorsFollowTheScreenAndOtherWidgets) {
    Widget& corner = add("Corner", {}, 100, 50);
    Anchors& own = corner.object().add<Anchors>();
    own.right = {1, -20};
    own.lower = {0, 10};
    Widget& bar = add("Bar", {}, 10, 10);
    Anchors& stretched = bar.object().add<Anchors>();
    stretched.target = corner.object();
    stretched.left = {0, 5};
    stretched.right = {1, -5};
    stretched.upper = {0, -10};
    frame();
    EXPECT_EQ(corner.transform().localPosition(), (Vector3{640 - 20 - 50, -360 + 10 + 25, 0}));
    EXPECT_EQ(bar.width, 90);
    EXPECT_NEAR(bar.transform().localPosition().y, -360 + 10 - 10 - 5, 0.01f);
    Graphics::resize(1600, 720);
    frame();
    EXPECT_NEAR(corner.transform().localPosition().x, 800 - 70, 0.01f);
    EXPECT_NEAR(bar.transform().localPosition().x, 800 - 70, 0.01f);
    corner.object().hide();
    Graphics::resize(1440, 720);
    frame();
    EXPECT_NEAR(bar.transform().localPosition().x, 720 - 70, 0.01f) << "its target is hidden";
    corner.object().show();
    own.Clear();
    Graphics::resize(1280, 720);
    frame();
    EXPECT_NEAR(corner.transform().localPosition().x, 720 - 70, 0.01f);
    corner.object().destroy();
    frame();
    EXPECT_NEAR(bar.transform().localPosition().x, 720 - 70, 0.01f); // keeps its place when its target is destroyed
}

TEST_F(Layouts, RootSizeDependsOnScreenShape) {
    UIRoot& ui = *root->component<UIRoot>();
    struct {
        int width, height;
        bool fitsWidth, fitsHeight;
        Vector2 size;
    } cases[] = {
        {1280, 720, false, true, {1280, 720}}, {1600, 720, false, true, {1600, 720}},
        {960, 720, false, true, {960, 720}},   {960, 720, true, false, {1280, 960}},
        {960, 720, true, true, {1280, 960}},   {1600, 720, true, true, {1600, 720}},
    };
    for (auto& test : cases) {
        Graphics::resize(test.width, test.height);
        ui.fitsWidth = test.fitsWidth;
        ui.fitsHeight = test.fitsHeight;
        frame();
        EXPECT_NEAR(ui.size().x, test.size.x, 0.1f);
        EXPECT_NEAR(ui.size().y, test.size.y, 0.1f);
        EXPECT_NEAR(root->transform().localScale().y * ui.size().y, 2, 0.0001f);
    }
}

} // namespace
