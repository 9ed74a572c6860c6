#include <gtest/gtest.h>

#include "client/data/GameDataTable.h"
#include "client/data/TableCheck.h"
#include "engine/store/Content.h"
#include "engine/widgets/Localization.h"

namespace game {
namespace {

// What the game ships with: the tables and texts under content/.
class ShippedTablesTest : public testing::Test {
protected:
    void SetUp() override { content::add(folder); }
    void TearDown() override {
        GameDataTable::Reset();
        Localization::clear();
        content::remove(folder);
    }

    std::shared_ptr<ContentSource> folder = std::make_shared<ContentFolder>("content");
};

TEST_F(ShippedTablesTest, FitTogether) {
    for (auto& fault : checkTables(*folder)) ADD_FAILURE() << fault;
    EXPECT_TRUE(GameDataTable::Instance().bInitialized);
}

} // namespace
} // namespace game
