// Makes what a level's text names: the blocks and cells of its board, and the colours that fall.
#pragma once

#include "models/ingame/LevelLines.h"
#include "models/ingame/LevelSigns.h"

namespace game {

class LevelElements {
public:
    LevelElements(LevelLines& lines, InGameModel& level) : lines_(lines), level_(level) {}

    void read();
    void readFuses(); // when all kegs are known, also those that come later

    // The id of an element in a bank of the level, which gets it at its first use, by its view or the level's own name. 0,
    // with an error: there is none.
    int blockId(const std::string& view, int line);
    int cellId(const std::string& view, int line);
    int addCell(const std::shared_ptr<CellModel>& cell); // one of its own

    // A new element by the view of a built-in one, or by a type of elements. Null when there is none.
    static std::shared_ptr<GridObjectModel> make(const std::string& name);
    // By their names.
    const std::map<std::string, std::shared_ptr<GridObjectModel>>& own() const { return own_; }

    int lineOf(IntVector2 place, bool isGround) const; // in the picture of the board or the ground

private:
    using Stack = LevelSigns::Stack;

    void readOwn();
    void setField(GridObjectModel& model, const std::string& text, int line);
    template<class T> void refuse(const std::string& name, int line); // there is none
    template<class T> int idOf(const std::string& view, std::vector<std::shared_ptr<T>>& bank, int line);
    const Stack* find(char sign, const std::map<char, Stack>& signs, int line);
    void readLegend();
    void readBoard();
    void readGround();
    void readColours();
    void joinParts();
    void readSurprise();
    void readBears();
    void setFuse(std::vector<int>& blocks, int moves, int line);

    LevelLines& lines_;
    InGameModel& level_;
    std::map<std::string, std::shared_ptr<GridObjectModel>> own_; // by the names that the level gives
    std::map<char, Stack> legend_;
    std::map<int, int> boardLines_, groundLines_; // by row
};

}
