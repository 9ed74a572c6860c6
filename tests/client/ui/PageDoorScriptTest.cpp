#include "client/ui/PageDoorScript.h"

#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/motion/Clip.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/widgets/TextureWidget.h"
#include "tests/client/ui/GameStage.h"

using namespace game;

namespace {

struct PageDoor : GameStage {
    static Ref<PageDoorScript> open() {
        PageDoorScript* door = UtilFunctions::GetPageDoor()->below<PageDoorScript>();
        Ref<PageDoorScript> known = door;
        if (door) door->Initialize(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY);
        frame();
        return known;
    }
};

} // namespace

TEST_F(PageDoor, GivesWayToAnotherOneOnlyWhileItOpens) {
    Ref<PageDoorScript> first = open();
    ASSERT_TRUE(first);
    EXPECT_FALSE(open());
    World::run(30);
    EXPECT_TRUE(first->IsClosed());
    World::announceScene("Meadow");
    Ref<PageDoorScript> next = open();
    EXPECT_TRUE(next);
    EXPECT_FALSE(first);
}

// Hold() keeps the last frame on the screen, without a fade. Any other loading screen can replace it.
TEST_F(PageDoor, KeepsWhatIsSeenUntilAnotherDoorCloses) {
    frame();
    const Ref<PageDoorScript> held = PageDoorScript::Hold();
    ASSERT_TRUE(held);
    EXPECT_TRUE(held->IsClosed());
    EXPECT_EQ(PageDoorScript::Hold(), held.get());
    frame();
    EXPECT_FALSE(held->object().find("Notes")->isActive());
    World::run(90);
    EXPECT_TRUE(held->object().find("Notes")->isActive()) << "it takes long";
    const Ref<PageDoorScript> next = open();
    EXPECT_TRUE(next);
    EXPECT_FALSE(held);
    EXPECT_FALSE(PageDoorScript::Held());
}

// The loading screen waits for an unfinished scene without a limit, for example if the server is slow. For a scene that
// is only busy it waits for three seconds at most.
TEST_F(PageDoor, StaysClosedUntilThereIsSomethingToSee) {
    bool isUnfinished = true;
    PageDoorScript::isSceneUnfinished = [&] { return isUnfinished; };
    PageDoorScript::isSceneBusy = [] { return true; };
    Ref<PageDoorScript> door = open();
    World::run(30);
    World::announceScene("Meadow");
    World::run(600);
    ASSERT_TRUE(door);
    EXPECT_TRUE(door->IsClosed());
    isUnfinished = false;
    World::run(4 * 60);
    EXPECT_FALSE(door);
}

TEST_F(PageDoor, DoesNotHideAQuestion) {
    Ref<PageDoorScript> door = open();
    World::run(30);
    const Object& camera = *door->object().find("Camera");
    EXPECT_TRUE(camera.isActive());
    MessageBox::waitCount = 1;
    frame();
    EXPECT_FALSE(camera.isActive());
    MessageBox::waitCount = 0;
    frame();
    EXPECT_TRUE(camera.isActive());
}

TEST_F(PageDoor, MayMoveByClips) {
    static Clip close("UI_PageDoor_Close", "length=0.2"), open("UI_PageDoor_Open", "length=0.3");
    Object& object = World::make("Loading_PageDoor");
    object.addChild("Wings").add<ClipPlayer>().clips = {close, open};
    Ref<PageDoorScript> door = object.add<PageDoorScript>();
    object.below<ClipPlayer>()->play();
    frame();
    EXPECT_FALSE(door->IsClosed());
    World::run(3, 0.1);
    EXPECT_TRUE(door->IsClosed());
    World::announceScene("Meadow");
    World::run(2, 0.1);
    EXPECT_TRUE(door);
    World::run(3, 0.1);
    EXPECT_FALSE(door);
}

TEST_F(PageDoor, PictureCoversScreensOfAnyShape) {
    Ref<PageDoorScript> door = open();
    auto& image = *door->object().find("Image")->component<TextureWidget>();
    for (Vector2 size : {Vector2{1280, 720}, Vector2{1600, 720}, Vector2{960, 720}}) {
        Graphics::resize(static_cast<int>(size.x), static_cast<int>(size.y));
        frame();
        frame();
        EXPECT_GE(static_cast<float>(image.width), size.x);
        EXPECT_GE(static_cast<float>(image.height), 720);
    }
    Graphics::resize(1280, 720);
}
