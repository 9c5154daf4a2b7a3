/*
 * Turns a file that can't be read, or whose text has problems, into an Error, so a caller never
 * gets a board with known problems.
 */
#include "tools/runs/BoardFile.h"

#include "engine/base/Error.h"
#include "engine/base/Files.h"
#include "models/ingame/LevelText.h"

namespace game {

std::shared_ptr<InGameModel> readBoard(const std::string& file) {
    auto text = Files::read(file);
    if (!text) throw Error("can't read " + file);
    std::vector<LevelText::Problem> problems;
    auto board = LevelText::read(*text, problems);
    // Only the first problem is told, as file:line: text.
    if (!problems.empty())
        throw Error(file + ":" + std::to_string(problems[0].line) + ": " + problems[0].text);
    return board;
}

}
