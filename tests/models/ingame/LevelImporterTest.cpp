#include "models/ingame/LevelImporter.h"

#include "engine/base/Text.h"

#include <gtest/gtest.h>

namespace game {

TEST(LevelImporter, refusesLevelsThatCannotBeWon) {
    LevelImporter importer;
    std::string level =
        "name: Bay\nmoves: 9\ngoals: redBlock 5\ncolours: red blue green\nboard:\n  o o o\n  o o o\n";
    auto good = importer.read("levels/17.level", level);
    ASSERT_TRUE(good.errors.empty()) << good.errors[0].text;
    ASSERT_EQ(good.rows.size(), 3u);
    EXPECT_EQ(good.rows[0].cells["prev_level_id"].whole(), 16);
    EXPECT_EQ(good.rows[0].cells["episode_id"].whole(), 2);

    EXPECT_FALSE(importer.read("levels/bay.level", level).errors.empty());
    EXPECT_FALSE(
        importer.read("levels/1.level", Text::replace(level, "moves: 9", "moves: 0")).errors.empty());
}

}
