// Reads what happens in a conversation: lines, answers, directions, conditions and jumps.
#pragma once

#include "dialogue/script/ScriptRow.h"

namespace game {

class StepReader {
public:
    explicit StepReader(ScriptNotes& notes) : notes_(notes) {}

    void read(std::span<const ScriptRow> rows, std::vector<ScriptStep>& steps);

private:
    void readCondition(const ScriptRow& row, const ScriptRow* otherwise, std::vector<ScriptStep>& steps);
    void readJump(const ScriptRow& row, std::vector<ScriptStep>& steps);
    void readDirection(const ScriptRow& row, std::vector<ScriptStep>& steps);
    void readNumbered(const ScriptRow& row, std::vector<ScriptStep>& steps);
    void readAnswer(const ScriptRow& row, const std::string& text, ScriptStep& step);
    void readLine(const ScriptRow& row, const std::string& text, ScriptStep& step);
    void readSpeaker(const ScriptRow& row, const std::string& name, const std::vector<std::string>& notes,
                     ScriptStep& step);
    void refuseBelow(const ScriptRow& row);
    // Takes the text by value and moves it on to the notes under the row's own number, so a caller
    // hands over the row and the words and never picks the number itself.
    void error(const ScriptRow& row, std::string text) { notes_.error(row.number, std::move(text)); }

    // Held by reference, so the notes must outlive the reader.
    ScriptNotes& notes_;
    // Kept in the reader and not in one call of read(), so it lasts as long as the reader does.
    std::set<int> numbers_; // that lines and answers have
};

}
