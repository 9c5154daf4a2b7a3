#pragma once

#include "models/ingame/InGameModel.h"

namespace game {

// Finds what makes a level unplayable, or odd.
class InGameModelValidator {
public:
    struct Findings {
        std::vector<std::string> errors, warnings;
        bool isValid() const { return errors.empty(); }
    };
    // Levels of the main season have rules of their own.
    static Findings validateModel(const InGameModel& model, bool isMainSeason = true);
};

}
