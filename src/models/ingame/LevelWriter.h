// Writes a board into the text of a level: see LevelText::write.
#pragma once

#include "models/ingame/LevelPage.h"
#include "models/ingame/LevelText.h"
#include "models/ingame/LevelWords.h"

namespace game {

class LevelWriter {
public:
    explicit LevelWriter(const InGameModel& board) : board_(board) {}
    std::string write(std::string_view oldText, std::vector<LevelText::Problem>& errors);

private:
    void orderGoals(const std::string& oldText);
    bool change(LevelPage& page) const; // whether there was something to change
    void changePictures(LevelPage& page, LevelWords& before, LevelWords& now) const;
    void check(const std::string& text, std::vector<LevelText::Problem>& errors) const;

    InGameModel board_;
};

}
