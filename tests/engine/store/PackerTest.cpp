/*
 * Writes a small content folder, packs it and checks which files go into which bundle, what each
 * bundle depends on, and that the bundles can stand in for the folder. The other tests put faults
 * into the content and compare the exact messages of checkContent, with file and line. The fixture
 * from ContentTest supplies the folder and its source, and the tests add files to it before they
 * call the packer.
 */
#include "engine/store/Packer.h"

#include "engine/base/Log.h"
#include "engine/core/Template.h"
#include "engine/draw/Atlas.h"
#include "engine/widgets/Sprite.h"
#include "tests/engine/templates/ContentTest.h"

using namespace engine;

namespace {

class PackerTest : public ContentTest {
protected:
    // The result points into `packed`, so it is valid for as long as that object is. An unknown
    // name gives null, which the caller below doesn't check for.
    const PackedContent::Bundle* bundle(const PackedContent& packed, const std::string& name) {
        for (auto& entry : packed.bundles)
            if (entry.name == name) return &entry;
        return nullptr;
    }
    // templates/Box matches none of the paths listed under "bundles", while `spare` lists no path
    // at all. Harpy uses Button and Meadow uses Harpy, which gives a chain of dependencies across
    // three bundles.
    void writeWorld() {
        write("bundles", R"(
            common      templates/common/ atlases/
            Heroes*     templates/heroes/*/
            *           scenes/*/               # each theme
            spare
        )");
        write("templates/Box", "[Box]\n");
        write("templates/common/Button", "[Button] : Sprite atlas=icons name=star\n");
        write("templates/heroes/45/Harpy", "[Harpy] use=common/Button\n");
        write("templates/heroes/7/Imp", "[Imp]\n");
        write("scenes/Hills/Meadow", "[Nest] use=heroes/45/Harpy\n");
        // Both atlases have a sprite called star, so Button has to name its atlas.
        for (std::string atlas : {"faces", "icons"}) {
            write("atlases/" + atlas + "/sprites", "star 1 1 1 1\n");
            std::ofstream(folder / "atlases" / atlas / "star.png") << Image(4, 4, {1, 0.8f, 0, 1}).png();
        }
    }
};

TEST_F(PackerTest, AssignsFilesToBundlesAndFindsDependencies) {
    writeWorld();
    PackedContent packed = packContent(*source);
    std::vector<std::string> names;
    for (auto& entry : packed.bundles) names.push_back(entry.name);
    // The star in a bundle's name is replaced by the folder that matched, in lower case: Heroes*
    // with templates/heroes/45 gives heroes45, and * with scenes/Hills gives hills.
    EXPECT_EQ(names, (std::vector<std::string>{"common", "spare", "hills", "heroes45", "heroes7"}));
    // Indirect dependencies count too: hills uses Harpy from heroes45, and Harpy uses Button from
    // common.
    EXPECT_EQ(packed.manifest.allDependencies("hills"), (std::vector<std::string>{"common", "heroes45"}));
    EXPECT_EQ(packed.manifest.allDependencies("heroes45"), std::vector<std::string>{"common"});
    EXPECT_TRUE(packed.manifest.allDependencies("heroes7").empty());
    // Packing unchanged content again must give the same bytes.
    EXPECT_EQ(packContent(*source).bundles[0].bytes, packed.bundles[0].bytes);

    // Without the folder, Harpy and its picture have to come from the bundles opened below.
    content::remove(source);
    source->unload();
    std::vector<Ref<Bundle>> open;
    // heroes45 comes after common, on which it depends.
    for (auto* name : {"spare", "common", "heroes45"})
        open.push_back(Bundle::openBytes(name, bundle(packed, name)->bytes));
    Object* harpy = loadTemplate("Harpy"); // uses the packed atlas
    ASSERT_TRUE(harpy);
    EXPECT_EQ(harpy->component<Sprite>()->picture()->width, 4);
    for (auto& entry : open) entry->close(Bundle::Taken::Goes);
}

TEST_F(PackerTest, ReportsFaultsWithFileAndLine) {
    writeWorld();
    // The untouched world has no faults, so those found below come from the three files written
    // next.
    EXPECT_EQ(checkContent(*source), std::vector<std::string>());
    write("templates/Box", "[Box]\n  Sprite nme=star\n");
    write("scenes/Hills/Meadow", "[Nest] use=heroes/45/Harpie\n");
    write("controllers/Imp", "[Idle] length=1\n  0.5 PlaySound sound=squeak\n");
    std::vector<std::string> faults = checkContent(*source);
    // The faults are expected in the order of their paths, not in the order in which the files
    // were written.
    EXPECT_EQ(faults, (std::vector<std::string>{"controllers/Imp.txt: There is no sound \"squeak\"",
                                                "scenes/Hills/Meadow.txt:1: there is no template \"heroes/45/Harpie\"",
                                                "templates/Box.txt:2: Sprite has no field \"nme\""}));
    EXPECT_THROW(packContent(*source), FormatError);
}

TEST_F(PackerTest, ReportsEventsThatCannotReachTheirOperation) {
    // Loop names its own DragArea, so its drag event would call itself without end. Bar's event
    // passes a value of another kind than OnDrag takes.
    write("templates/Sheet",
          "[Sheet] : Widget : Panel : DragArea\n"
          "  [Map] : Widget : DragArea onDrag=OnDrag\n" // calls [Sheet]'s OnDrag: [Map]'s would raise onDrag again
          "  [Loop] : Widget : DragArea onDrag=Loop:DragArea.OnDrag\n"
          "  [Bar] : Widget : Toggle onChange=OnDrag\n");
    EXPECT_EQ(checkContent(*source),
              (std::vector<std::string>{
                  "templates/Sheet.txt:3: \"Loop:DragArea.OnDrag\" would raise this event again (DragArea.onDrag)",
                  "templates/Sheet.txt:4: \"OnDrag\" of DragArea cannot take what this event passes (Toggle.onChange)",
              }));
}

} // namespace
