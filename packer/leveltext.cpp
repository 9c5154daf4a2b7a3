// Turns the text of a level into the board's JSON and back, for programs that aren't written in C++:
//
//   leveltext board < 7.level > board.json
//   leveltext text 7.level < board.json > new.level    the old text with this board in it; without a file a new one
//   leveltext catalogue content/levels                 see LevelCatalogue; changed files come as JSON: {"7.level": "…"}
//   leveltext boards content/levels                    the same with all boards
//
// What is wrong stands in the error output, with its line, and nothing else is written then.
#include "models/ingame/LevelText.h"
#include "core/json/JSON.h"
#include "engine/base/Files.h"
#include "models/ingame/InGameModelJsonStrategy.h"
#include "packer/LevelCatalogue.h"

#include <unistd.h>

using namespace game;

namespace {

std::string readInput() {
    std::string input;
    char part[4096];
    if (!isatty(STDIN_FILENO))
        while (size_t length = std::fread(part, 1, sizeof part, stdin)) input.append(part, length);
    return input;
}

std::string toJson(const std::string& text, std::vector<LevelText::Problem>& errors) {
    std::vector<LevelText::Problem> warnings;
    auto board = LevelText::readPlayable(text, errors, warnings);
    return board ? InGameModelJsonStrategy::write(*board).toString() : "";
}

std::string toText(const std::string& json, const std::string& oldText,
                   std::vector<LevelText::Problem>& errors) {
    auto board = JSON::isWhole(json) ? InGameModelJsonStrategy::read(JSONNode::parse(json)) : nullptr;
    if (!board) {
        errors.push_back({0, "this is no board"});
        return "";
    }
    std::string text = LevelText::write(*board, oldText, errors);
    return errors.empty() && !toJson(text, errors).empty() ? text : "";
}

}

int main(int count, char** arguments) {
    std::vector<std::string> words(arguments + 1, arguments + count);
    std::string input = readInput(), what = words.empty() ? "" : words[0], output;
    std::vector<LevelText::Problem> errors;
    try {
        if (what == "board" && count == 2)
            output = toJson(input, errors);
        else if (what == "text" && count <= 3)
            output = toText(input, count == 3 ? engine::Files::read(words[1]).value_or("") : "", errors);
        else if ((what == "catalogue" || what == "boards") && count == 3)
            output =
                packer::LevelCatalogue(words[1], JSONNode::parse(input)).toJson(what == "boards").toString();
        else
            errors.push_back({0, "usage: leveltext board | text [FILE] | catalogue FOLDER | boards FOLDER"});
    } catch (const std::exception& error) {
        errors.push_back({0, error.what()});
    }
    for (auto& error : errors) std::fprintf(stderr, "%d: %s\n", error.line, error.text.c_str());
    if (!errors.empty()) return 1;
    std::fwrite(output.data(), 1, output.size(), stdout);
    return 0;
}
