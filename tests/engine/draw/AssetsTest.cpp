/*
 * Loads atlases, shaders, materials and fonts from files that exist only in memory. A test fills
 * the source with texts and pictures, and loadAsset() finds them by asset type and name, for
 * example "icons" under atlases/icons. The source is added before a test and removed after it, so
 * no test sees the files of another.
 */
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Font.h"
#include "engine/draw/Material.h"
#include "tests/engine/store/FilesInMemory.h"

using namespace engine;

namespace {

struct DrawnContent : testing::Test {
    std::shared_ptr<FilesInMemory> source = std::make_shared<FilesInMemory>();
    void SetUp() override { content::add(source); }
    void TearDown() override { content::remove(source); }
};

TEST_F(DrawnContent, LoadsAtlasesFromPicturesAndPacked) {
    Image red(20, 10, {1, 0, 0, 1});
    source->files["atlases/icons/sprites.txt"] = "gem 2 2 2 2";
    source->files["atlases/icons/gem.png"] = red.png();
    // A picture in a folder below the atlas is not part of it, so the atlas has one sprite and not
    // two.
    source->files["atlases/icons/more/other.png"] = red.png();
    Ref<Atlas> icons = loadAsset<Atlas>("icons");
    ASSERT_TRUE(icons && icons->sprite("gem"));
    EXPECT_EQ(icons->sprites().size(), 1u);

    // Saves the atlas just built as an index and one page. Loading that must give the same sprite
    // with its size and border, without the single pictures.
    source->files["atlases/packed.atlas"] = icons->index();
    source->files["atlases/packed.0.png"] = icons->pages()[0];
    Ref<Atlas> packed = loadAsset<Atlas>("packed");
    ASSERT_TRUE(packed && packed->sprite("gem"));
    EXPECT_EQ(packed->sprite("gem")->width, 20);
    EXPECT_EQ(packed->sprite("gem")->border, icons->sprite("gem")->border);
}

TEST_F(DrawnContent, ShadersShareFiles) {
    source->files["shaders/flat.part"] = "uniform float _Depth = 3;\n";
    // The line with "use" brings in shaders/flat.part, whose uniform then is a property of this
    // shader, with its initial value.
    source->files["shaders/Pond.glsl"] = "#pragma use flat\nuniform float _Wind = 1;\n";
    Ref<Shader> pond = loadAsset<Shader>("Pond");
    ASSERT_TRUE(pond && pond->property("_Depth"));
    EXPECT_EQ(pond->property("_Depth")->initial.x, 3);
    EXPECT_TRUE(pond->property("_Wind"));
}

TEST_F(DrawnContent, LoadsMaterialsWithTheirValues) {
    source->files["pictures/etc/ground.png"] = Image(8, 8).png();
    source->files["shaders/lit.glsl"] =
        "uniform vec4 _Color = vec4(1);\nuniform vec4 _Wind;\nuniform float _Power = 2;\nuniform float _Rim = 0.5;\n"
        "uniform sampler2D _MainTex;\nuniform vec4 _MainTex_Laid = vec4(1, 1, 0, 0);\n";
    source->files["materials/ground.material"] =
        "shader = lit\n# warm\n_Color = FF8000\n_Wind = 1, 0.5\n_Power = 3\n_MainTex = etc/ground\nqueue = 2100\n";
    Ref<Material> ground = loadAsset<Material>("ground");
    ASSERT_TRUE(ground);
    // 80 in hexadecimal is 128 of 255, about 0.502, hence the tolerance.
    EXPECT_NEAR(ground->color().g, 0.5f, 0.01f);
    // The material names two numbers for a vector of four, and the rest are filled with zeros.
    EXPECT_EQ(ground->vector("_Wind"), (Vector4{1, 0.5f, 0, 0}));
    EXPECT_EQ(ground->number("_Power"), 3);
    EXPECT_EQ(ground->number("_Rim"), 0.5f); // the default value in the shader
    // Compares pointers: the material and a direct load share one texture.
    EXPECT_EQ(ground->mainTexture(), loadAsset<Texture>("etc/ground").get());
    EXPECT_EQ(ground->queue(), 2100);

    // A change of the copy does not affect the shared material. Values that the shader does not know are ignored.
    auto own = ground->copy();
    own->set("_Power", 5.0f);
    own->set("_Nonsense", 5.0f);
    own->setTextureOffset("_MainTex", {1.25f, -0.25f});
    EXPECT_EQ(ground->number("_Power"), 3);
    EXPECT_FALSE(own->has("_Nonsense"));
    EXPECT_EQ(own->number("_Nonsense"), 0);
    // Offsets are brought into the range from 0 to 1, as whole turns make no difference to a
    // repeated texture: 1.25 becomes 0.25 and -0.25 becomes 0.75.
    EXPECT_EQ(own->textureOffset("_MainTex"), (Vector2{0.25f, 0.75f}));
    EXPECT_EQ(own->textureScale("_MainTex"), (Vector2{1, 1}));

    source->files["materials/odd.material"] = "shader = lit\n_Colour = FF8000\n";
    LogCapture log;
    log::setConsole(false);
    // An unknown name in a file makes the load fail and is logged, whereas set() just ignores it.
    EXPECT_FALSE(loadAsset<Material>("odd"));
    log::setConsole(true);
    EXPECT_TRUE(log.contains("_Colour"));
}

TEST_F(DrawnContent, FontsHaveFilesForEachLanguage) {
    Face* usual = Font::title().faces().front();
    // The star stands for languages without a line of their own. The number after # selects a face
    // within the font collection.
    source->files["fonts/narration.font"] = "* = NotoSansCJK-Regular.ttc#1\nJapanese = NotoSansCJK-Regular.ttc#0";
    Ref<Font> narration = loadAsset<Font>("narration");
    Face* english = narration->faces().front();
    EXPECT_NE(english, usual);
    Font::setLanguage("Japanese");
    EXPECT_NE(narration->faces().front(), english);
    // The language is shared by all fonts, also those loaded before, so it has to be set back for
    // the tests that follow.
    Font::setLanguage("English");
    EXPECT_EQ(narration->faces().front(), english);
}

} // namespace
