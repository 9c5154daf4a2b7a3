// What reading a script tells beside its content: mistakes, and words that must be known elsewhere.
#pragma once

#include "dialogue/script/StoryScript.h"

namespace game {

class ScriptNotes {
public:
    using Kind = StoryScript::Mention::Kind;

    ScriptNotes(std::vector<StoryScript::Problem>& problems, std::vector<StoryScript::Mention>& mentions)
        : problems_(problems), mentions_(mentions) {}

    void error(int row, std::string text) { problems_.push_back({row, std::move(text)}); }
    void mention(Kind kind, const std::string& name, int row, std::vector<std::string> states = {}) {
        mentions_.push_back({kind, name, row, std::move(states)});
    }
    // They give their text back, and note what is wrong with it.
    const std::string& checkName(int row, const std::string& name);
    const std::string& checkText(int row, const std::string& text); // what the player reads

private:
    std::vector<StoryScript::Problem>& problems_;
    std::vector<StoryScript::Mention>& mentions_;
};

}
