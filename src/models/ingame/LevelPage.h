// A level's text that is changed line by line: what nobody changes stays as people wrote it, with comments, blanks and the
// order of lines.
#pragma once

#include "models/ingame/IntVector2.h"
#include "models/ingame/LevelSigns.h"

namespace game {

class LevelPage {
public:
    using Stack = LevelSigns::Stack;
    enum class Picture { board, ground };

    explicit LevelPage(std::string_view text);
    std::string text() const;

    std::vector<std::string> values(const std::string& name) const; // of all lines with this name
    // Changes the lines whose values differ. New ones come below those of their name, or where such lines usually stand.
    void setValues(const std::string& name, const std::vector<std::string>& values);
    std::string nameOf(int line) const; // to which a line belongs, by its number; empty for a comment

    // The pictures. Columns and rows count from 0 at the lower left.
    IntVector2 size() const;
    void setSize(IntVector2 size); // the lower left corner stays
    bool has(IntVector2 place) const;
    Stack stack(Picture picture, IntVector2 place) const;
    // Takes a sign that stands for this, or puts a new one into the legend. Throws an Error when there are none left.
    void setStack(Picture picture, IntVector2 place, const Stack& stack);
    void remove(IntVector2 place);

private:
    struct Line {
        std::string text;
        std::string name; // empty for a comment or a blank line
        bool isRow = false;
    };
    struct Range {
        size_t from, to; // in the text of a line
    };

    static Line parse(const std::string& text, const std::string& above);
    static size_t endOf(const std::string& text); // of what is said, before blanks and a comment
    static std::string valueOf(const Line& line);
    static void setValue(Line& line, const std::string& value);
    static std::vector<Range> signsOf(const std::string& row);

    std::vector<size_t> linesOf(const std::string& name) const; // without rows
    std::vector<size_t> rowsOf(Picture picture) const;          // from the top
    size_t placeFor(const std::string& name) const;
    void insert(size_t at, const std::string& name, const std::string& text, bool isRow = false);
    void addGround();

    char signAt(Picture picture, IntVector2 place) const;
    void setSign(Picture picture, IntVector2 place, char sign);
    std::map<char, Stack> legend() const;
    char signFor(Picture picture, const Stack& stack);
    char newSign(const Stack& stack) const;
    void addToLegend(char sign, const Stack& stack);

    std::vector<Line> lines_;
};

}
