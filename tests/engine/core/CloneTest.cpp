/*
 * Checks that a clone gets the registered fields of its source, and that references into the
 * cloned tree point to the matching copies while references to the outside stay. This must hold
 * for plain fields as well as inside records, lists, arrays, optionals, maps and the targets of
 * events. The tests build a small tree, clone it and compare addresses. The last test lets
 * components clone their own object from their hooks, which must come to an end with a log entry.
 */
#include "WorldFixture.h"

namespace engine {
namespace {

struct Slot {
    std::string title;
    Ref<Object> place;
};
RECORD(Slot) { FIELDS(title, place); }

struct Row { // trivially copyable, but cloning must change its reference
    int number = 0;
    Ref<Object> label;
};
RECORD(Row) { FIELDS(number, label); }

// Holds a list of its own type, so a search for references has to follow records to any depth.
struct Branch {
    std::vector<Branch> branches;
    Ref<Object> leaf;
};
RECORD(Branch) { FIELDS(branches, leaf); }

class Panel : public Component {
public:
    int number = 0;
    std::string text;
    Ref<Panel> next;
    Ref<Object> box;
    Ref<Object> outside;
    std::vector<Ref<Panel>> rows;
    std::vector<Slot> slots;
    Shared<int> record;
    Event onClick;
    // Left out of FIELDS below, so a copy keeps the default 0 although the source has 9.
    int unregistered = 0;
    void Click() { number++; }
};
REGISTER(Panel, Component) {
    FIELDS(number, text, next, box, outside, rows, slots, record, onClick);
    OPERATIONS(Click);
}

using Cloning = WorldTest;

TEST_F(Cloning, ReferencesPointIntoTheCopy) {
    Object& outside = World::make("Outside");
    Object& parent = World::make("Parent");
    Object& source = parent.addChild("Row");
    Object& child = source.addChild("Child");
    Panel& panel = source.add<Panel>();
    Panel& below = child.add<Panel>();
    // A second Panel on the same object: a reference must lead to the component at the same
    // position in the copy, not just to the first one of its type.
    Panel& second = child.add<Panel>();
    panel.number = 3;
    panel.text = "three";
    panel.next = second;
    panel.box = child;
    panel.outside = outside;
    // Two references into the tree and a null, which must stay null in the copy.
    panel.rows = {&below, &second, nullptr};
    panel.slots = {{"a", &child}, {"b", &outside}};
    panel.record = make<int>(5);
    panel.onClick.add(second, "Click");
    panel.unregistered = 9;
    // Points upwards, from the child to its parent, so references must be resolved in both
    // directions.
    below.next = panel;
    source.transform().setLocalPosition({1, 2, 3});
    source.setTag("Row");
    source.hide();

    // The source is child 0 of its parent, so the copy is expected right after it, at index 1.
    Object& copy = cloneBeside(source);
    Panel& copied = *copy.component<Panel>();
    Object& copiedChild = *copy.child(0);
    // In the order of adding: panels[0] is the copy of `below` and panels[1] that of `second`.
    auto panels = copiedChild.all<Panel>();
    EXPECT_EQ(copy.name(), "Row(Clone)");
    EXPECT_TRUE(copy.parent() == &parent && copy.siblingIndex() == 1 && !copy.isShown() && copy.tag() == Name("Row"));
    EXPECT_EQ(copy.transform().localPosition(), (Vector3{1, 2, 3}));
    EXPECT_TRUE(copied.number == 3 && copied.text == "three" && copied.unregistered == 0);
    EXPECT_EQ(copied.next.get(), panels[1]);
    EXPECT_EQ(copied.box.get(), &copiedChild);
    EXPECT_EQ(copied.outside.get(), &outside);
    EXPECT_EQ(copied.rows, (std::vector<Ref<Panel>>{panels[0], panels[1], nullptr}));
    EXPECT_EQ(copied.slots[0].place.get(), &copiedChild);
    EXPECT_EQ(copied.slots[1].place.get(), &outside);
    EXPECT_EQ(copied.record, panel.record);
    EXPECT_EQ(panels[0]->next.get(), &copied);
    // The listener was registered on `second`. Raising the copied event must count in its copy and
    // leave the original at 0.
    copied.onClick.raise();
    EXPECT_TRUE(panels[1]->number == 1 && second.number == 0);

    // Copies one component without its tree. There is no copy of `second` to point to, so the
    // reference keeps its target.
    Panel& moved = static_cast<Panel&>(copyComponent(panel, outside));
    EXPECT_EQ(moved.text, "three");
    EXPECT_EQ(moved.next.get(), &second);
}

class Holder : public Component {
public:
    Row row;
    std::vector<Row> rows;
    std::array<Ref<Object>, 2> pair;
    std::optional<Row> perhaps;
    OrderedMap<std::string, Ref<Object>> byName;
    Branch tree;
};
REGISTER(Holder, Component) { FIELDS(row, rows, pair, perhaps, byName, tree); }

TEST_F(Cloning, ReferencesInRecordsListsAndMapsPointIntoTheCopy) {
    Object& source = World::make("Source");
    Object& child = source.addChild("Child");
    Holder& holder = source.add<Holder>();
    holder.row = {1, child};
    holder.rows = {{2, child}, {3, nullptr}};
    // The source refers to itself here, and the first element of the copy must be the copy's root.
    holder.pair = {&source, &child};
    holder.perhaps = Row{4, child};
    holder.byName["child"] = child;
    // One branch without branches of its own, whose leaf is the child: the reference lies two
    // levels deep in the field.
    holder.tree.branches = {{{}, child}};

    Object& copy = clone(source);
    Holder& copied = *copy.component<Holder>();
    Object* expected = copy.child(0);
    EXPECT_EQ(copied.row.label.get(), expected);
    EXPECT_EQ(copied.rows[0].label.get(), expected);
    EXPECT_EQ(copied.pair, (std::array<Ref<Object>, 2>{&copy, expected}));
    EXPECT_EQ(copied.perhaps->label.get(), expected);
    EXPECT_EQ(copied.byName["child"].get(), expected);
    EXPECT_EQ(copied.tree.branches[0].leaf.get(), expected);
}

TEST_F(Cloning, CopiesHaveTheRequestedParentAndTransform) {
    Object& source = World::make("Source");
    source.transform().setLocalPosition({1, 0, 0});
    Object& parent = World::make("Parent");
    parent.transform().setLocalPosition({10, 0, 0});
    EXPECT_EQ(clone(source).transform().position(), (Vector3{1, 0, 0}));
    EXPECT_EQ(clone(source, {5, 6, 7}).transform().position(), (Vector3{5, 6, 7}));
    // The clone keeps its local position below the new parent, so 1 + 10 = 11.
    EXPECT_EQ(clone(source, parent).transform().position(), (Vector3{11, 0, 0}));
}

// Clones "shown" when this component is enabled or started. In the test, "shown" is the component's own object, so each
// copy clones itself again.
class Mirror : public Component {
public:
    bool atOnce = false;
    int copies = 1;
    Ref<Object> shown;
    // With `atOnce` a copy clones itself as soon as it is enabled, otherwise when it is started,
    // so the growth has to be stopped on both ways.
    void onEnabled() override {
        if (atOnce) Reflect();
    }
    void onStarted() override {
        if (!atOnce) Reflect();
    }
    void Reflect() {
        // `shown` is tested before each clone, because the hooks run by the one before may have
        // changed what exists. The copies become children of this object, so destroying the first
        // one removes them too.
        for (int i = 0; i < copies && shown; i++) clone(*shown, object());
    }
};
REGISTER(Mirror, Component) { FIELDS(atOnce, copies, shown); }

TEST_F(Cloning, OfOnesOwnObjectEnds) {
    log::setConsole(false);
    for (const bool atOnce : {true, false})
        for (const int copies : {1, 10}) {
            SCOPED_TRACE(format("{0} copies, at once: {1}", copies, atOnce));
            Object& source = World::makeTemplate("Mirror");
            auto& mirror = source.add<Mirror>();
            mirror.atOnce = atOnce;
            mirror.copies = copies;
            mirror.shown = source;
            // Old entries must go, so that front() below is the first message of this case.
            log.entries.clear();
            Object& first = clone(source);
            World::run(1);
            // With 10 copies each, the generations have 1, 10, 100, 1000, 10,000 and 100,000
            // objects, so unlimited cloning would pass this bound in the sixth.
            EXPECT_LT(activeObjects().size(), 50'000u);
            // An ASSERT, not an EXPECT, since front() of an empty list is undefined.
            ASSERT_FALSE(log.entries.empty());
            EXPECT_NE(log.entries.front().message.find("\"Mirror"), std::string::npos);
            // The next case must start without these copies. The frame after it carries out the
            // destruction.
            first.destroy();
            World::run(1);
        }
    log::setConsole(true);
}

} // namespace
} // namespace engine
