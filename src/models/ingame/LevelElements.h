// Makes what a level's text names: the blocks and cells of its board, and the colours that fall.
#pragma once

#include "models/ingame/LevelLines.h"

namespace game {

class LevelElements {
public:
    LevelElements(LevelLines& lines, InGameModel& level) : lines_(lines), level_(level) {}

    void read();

    // The id of the element with this view in a bank of the level, which gets it at its first use. 0, with an error: there
    // is none.
    int blockId(const std::string& view, int line);
    int cellId(const std::string& view, int line);
    int addCell(const std::shared_ptr<CellModel>& cell); // one of its own

private:
    using Stack = std::vector<std::string>; // views, from the outside in

    template<class T> int idOf(const std::string& view, std::vector<std::shared_ptr<T>>& bank, int line);
    const Stack* find(char sign, const std::map<char, Stack>& signs, int line);
    void readLegend();
    void readBoard();
    void readGround();
    void readColours();
    void joinParts();
    void readSurprise();
    void readBears();
    void readFuses();

    LevelLines& lines_;
    InGameModel& level_;
    std::map<char, Stack> legend_;
};

}
