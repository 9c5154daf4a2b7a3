// The lines of a level's text, "name: value", some with a picture below. Who finds something wrong there adds an error.
#pragma once

#include "models/ingame/LevelText.h"

namespace game {

class LevelLines {
public:
    struct Picture {
        int number;
        std::string text;
    };
    struct Line {
        int number;
        std::string name, value;
        std::vector<Picture> picture;
    };

    LevelLines(std::string_view text, std::vector<LevelText::Problem>& errors);

    std::vector<const Line*> all(const std::string& name);
    const Line* one(const std::string& name);    // null when there is none
    const Line* needed(const std::string& name); // the same, but that or an empty value is an error
    std::string word(const std::string& name);
    int number(const std::string& name, int fallback);

    void error(int line, const std::string& text) { errors_.push_back({line, text}); }
    bool areGood(); // no error, and no line that nobody asked for

    static std::vector<std::string> pieces(const std::string& text, const char* separator); // none is empty

private:
    std::vector<LevelText::Problem>& errors_;
    std::vector<Line> lines_;
    std::set<std::string> used_;
};

}
