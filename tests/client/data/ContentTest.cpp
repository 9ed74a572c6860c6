#include <gtest/gtest.h>

#include "client/data/GameDataTable.h"
#include "engine/store/Content.h"

namespace game {
namespace {

// What the game ships with: the tables under content/.
class ContentTest : public testing::Test {
protected:
    void SetUp() override {
        content::add(folder);
        GameDataTable::Reset();
        GameDataTable::Instance().InitializeAll();
    }
    void TearDown() override {
        GameDataTable::Reset();
        content::remove(folder);
    }

    std::shared_ptr<ContentSource> folder = std::make_shared<ContentFolder>("content");
};

TEST_F(ContentTest, AllTablesLoad) {
    EXPECT_TRUE(GameDataTable::Instance().bInitialized);
    EXPECT_TRUE(GameDataTable::Instance().GetHeroInfo(80100));
}

} // namespace
} // namespace game
