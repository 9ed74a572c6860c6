#include "client/story/NewEnterScript.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/ui/FromTemplate.h"

using namespace game;

TEST_F(FromTemplate, TheListOfDifficultiesClosesWithTheFirstChoice) {
    Object& screen = build(
        "[Choice] : NewEnterScript DifficultyTitle=Title DifficultPopup=List\n"
        "  [Title]\n    [DifficultLabel] : Label\n"
        "  [List]  hidden\n"
        "    [Normal] : Toggle group=difficulty value=true onChange=OnDifficult\n"
        "    [Hard] : Toggle group=difficulty onChange=OnDifficult\n");
    auto& choice = *screen.component<NewEnterScript>();
    const Object& list = *screen.find("List");
    run(0.1);
    choice.OnOpenDifficulty();
    run(0.1);
    EXPECT_TRUE(list.isShown());
    screen.find("Hard")->component<Toggle>()->set(true);
    run(0.1);
    EXPECT_FALSE(list.isShown());
    EXPECT_EQ(screen.below<Label>()->text, "Difficulty_Hard");
    choice.OnOpenDifficulty();
    run(0.1);
    EXPECT_TRUE(list.isShown());
}
