// Finds what makes a level unplayable, or odd. The packer names the line of the level's text, the game plays a level from
// elsewhere without such things (LevelMender).
#pragma once

#include "models/ingame/InGameModel.h"

namespace game {

class InGameModelValidator {
public:
    struct Fault {
        enum class Part { Level, Gold, Sectors, Goal, Block, Cell, Net, Belt, Tunnel, Event };
        Part part;
        std::string text;
        int index = 0;                        // which goal, belt or event
        IntVector2 place = IntVector2::empty; // of a block, cell or net on the grid, and its id
        int id = 0;
        int left = 0;                 // so many serve a goal that wants more
        std::string toString() const; // with column and row, counted from 1 at the lower left
    };
    struct Findings {
        std::vector<Fault> errors;
        std::vector<std::string> warnings;
        bool canBePlayed = true; // without what is faulty
        bool isValid() const { return errors.empty(); }
    };
    // Levels of the main season have rules of their own.
    static Findings validateModel(const InGameModel& model, bool isMainSeason = true);
};

}
