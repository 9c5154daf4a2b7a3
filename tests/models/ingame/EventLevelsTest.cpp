/*
 * Checks that the levels of the event bundles show only elements which a player of that event has
 * already had explained. The hints file tells at which level each element is introduced, and each
 * board's banks are compared with that. The paths are relative, so the tests must run where the
 * content folder lies.
 */
#include "engine/base/Text.h"
#include "models/ingame/LevelText.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace game {

namespace {

std::string textOf(const std::filesystem::path& file) {
    std::ifstream in(file);
    return {std::istreambuf_iterator(in), {}};
}

// The level in which players first meet each element that is explained to them.
std::map<std::string, int> firstMeetings() {
    std::map<std::string, int> levels;
    for (auto& line : Text::split(textOf("content/resources/SimplifiedHints.asset.yaml"), "\n")) {
        size_t views = line.find("views: ["), level = line.find("startLevel: ");
        if (views == line.npos || level == line.npos) continue;
        // Steps over the searched texts themselves, which are 8 and 12 characters long.
        views += 8, level += 12;
        int number = Text::parse<int>(line.substr(level, line.find('}', level) - level)).value_or(0);
        for (auto& view : Text::split(line.substr(views, line.find(']', views) - views), ", "))
            levels.try_emplace(view, number);
    }
    return levels;
}

}

// Gifts belong to the feasts; there they are explained earlier.
TEST(EventLevels, showNothingThatThePlayerHasNotMet) {
    const struct {
        std::string bundle;
        int levels, knownInFirstEpisode, known, mostMoves;
    } packs[]{{"treasureMap", 10, 54, 54, 30},
              {"buoys", 10, 54, 54, 30},
              {"christmas", 18, 3, 10, 25},
              {"halloween", 15, 3, 10, 25},
              {"puzzle", 9, 40, 40, 25}};
    auto meetings = firstMeetings();
    // Proves that the hints were read. A view missing from the map counts as level 0 and so as
    // known, and an empty map would let all levels pass.
    ASSERT_EQ(meetings["surpriseBlockView"], 32);
    for (auto& pack : packs)
        for (int number = 1; number <= pack.levels; ++number) {
            auto file = "content/bundles/" + pack.bundle + "/levels/" + std::to_string(number) + ".level";
            std::vector<LevelText::Problem> errors, warnings;
            auto level = LevelText::readPlayable(textOf(file), errors, warnings);
            ASSERT_TRUE(level && errors.empty()) << file;
            int known = number <= 3 ? pack.knownInFirstEpisode : pack.known;
            std::string strangers;
            auto check = [&](auto& bank) {
                for (auto& element : bank) {
                    // A gift is introduced at level 32 but allowed from 10 on. In the christmas
                    // bundle it is thus a stranger in levels 1 to 3, where 3 is known, and welcome
                    // from level 4.
                    bool isGift = element->view == "surpriseBlockView" && known >= 10;
                    if (!isGift && meetings[element->view] > known) strangers += element->view + " ";
                }
            };
            check(level->blockBank);
            check(level->cellBank);
            EXPECT_EQ(strangers, "") << file;
            // Stays 0 if the level has no resource of steps.
            int moves = 0;
            for (auto& resource : level->gameResourceModels)
                if (auto* steps = dynamic_cast<const StepsInGameResourceModel*>(resource.get()))
                    moves = steps->stepCount;
            EXPECT_LE(moves, pack.mostMoves) << file;
        }
}

}
