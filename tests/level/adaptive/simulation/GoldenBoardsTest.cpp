#include "tests/support/Drawing.h"

#include "engine/base/Text.h"
#include "level/adaptive/simulation/Simulation.h"

#include <gtest/gtest.h>

namespace game::simulation {

// A file in boards/ says what it shows, names the goals (condition/amount) and a swap, and draws the board before the
// swap and after it, when all has fallen.
class GoldenBoards : public testing::TestWithParam<std::string> {};

TEST_P(GoldenBoards, comeOutAsDrawn) {
    std::ifstream file("tests/level/adaptive/simulation/boards/" + GetParam() + ".txt");
    std::string line;
    std::map<std::string, std::istringstream> facts;
    std::getline(file, line);
    while (std::getline(file, line) && !line.empty())
        facts[line.substr(0, line.find(':'))].str(line.substr(line.find(':') + 1));
    std::vector<Goal> goals;
    for (Goal goal; facts["goals"] >> goal.condition && facts["goals"].ignore() >> goal.amount;)
        goals.push_back(goal);
    Move move;
    facts["swap"] >> move.r1 >> move.c1 >> move.r2 >> move.c2;
    std::vector<std::string> rows;
    while (std::getline(file, line) && !line.empty()) rows.push_back(line);
    std::string after(std::istreambuf_iterator<char>(file), {});

    Drawing drawing = Drawing::fromText(goals, rows);
    engine::Random random;
    Simulation simulation(drawing.level, random, {facts.contains("bomb bonuses"), false});
    auto withoutEdge = [](const std::string& text) { // editors and people drop blanks at the end of a line
        auto lines = engine::Text::split(text, "\n");
        for (std::string& line : lines) line.erase(line.find_last_not_of(' ') + 1);
        return lines;
    };
    for (GameState& board : simulation.generatePlayerMoves(drawing.board, false)) {
        if (!(board.getLastMove() == move)) continue;
        simulation.collapse(board);
        EXPECT_EQ(withoutEdge(simulation.toString(board)), withoutEdge(after)) << simulation.toString(board);
        return;
    }
    FAIL() << "no such move on\n" << simulation.toString(drawing.board);
}

INSTANTIATE_TEST_SUITE_P(all, GoldenBoards,
                         testing::Values("line-of-three", "line-of-five", "bomb-bonus", "boxes", "ice",
                                         "ducks", "multicolour", "bomb-chain", "boss-and-fish", "holes"),
                         [](auto& info) {
                             std::string name = info.param;
                             std::ranges::replace(name, '-', '_');
                             return name;
                         });

}
