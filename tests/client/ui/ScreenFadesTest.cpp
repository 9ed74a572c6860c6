/*
 * Steps a fade on a curtain texture in frames of 0.05 seconds, and checks when each direction
 * reports its end and whether the script is still enabled afterwards.
 */
#include "client/ui/StartFadeScript.h"

#include "engine/widgets/TextureWidget.h"
#include "tests/engine/widgets/Stage.h"

using namespace game;

struct ScreenFades : Stage {};

TEST_F(ScreenFades, FadePicturesOutAndIn) {
    StartFadeScript& fade = add<TextureWidget>("Curtain").object().add<StartFadeScript>();
    frame(0.05);
    frame(0.05);
    EXPECT_FALSE(fade.CompleteFadeIn());
    frame(0.05);
    frame(0.05);
    EXPECT_TRUE(fade.CompleteFadeIn());
    EXPECT_FALSE(fade.isEnabled());

    fade.Reverse = true;
    fade.Speed = 5;
    EXPECT_FLOAT_EQ(fade.Play(), 0.2f);
    // Six frames make 0.3 seconds, longer than the 1 / 5 = 0.2 that Play() has returned.
    for (int i = 0; i < 6; i++) frame(0.05);
    EXPECT_TRUE(fade.CompleteFadeOut());
    EXPECT_TRUE(fade.isEnabled());
}
