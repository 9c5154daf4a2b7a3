// Makes the records of one conversation of a script.
//
// An entry's id is a hundred times its line's number; directions and conditions take free ids behind the line before
// them. A condition is two groups, one for each way. Their canvasRect.y is the row in the script.
#pragma once

#include "dialogue/database/Conversation.h"
#include "dialogue/script/Staging.h"
#include "dialogue/script/StoryScript.h"

namespace game {

class ConversationBuilder {
public:
    using Texts = std::map<std::string, std::string>; // of another language, by "dear_nora.4"

    ConversationBuilder(const StoryScript::Conversation& script, const Texts& russian,
                        std::vector<StoryScript::Problem>& problems);

    std::shared_ptr<parlivo::Conversation> build();
    // {doll} and *word* as the tags of FormattedText.
    static std::string withTags(const std::string& text);

private:
    using Entry = std::shared_ptr<parlivo::DialogueEntry>;
    using Entries = std::vector<Entry>;
    using Steps = std::vector<ScriptStep>;
    using Moods = std::map<int, int>; // by speaker; -1: it depends on the way here

    Entries add(const Steps& steps, Entries from);
    Entries addQuestion(std::span<const ScriptStep> answers, const Entries& from);
    Entries addCondition(const ScriptStep& step, Entries from);
    void addTooPoor(const ScriptStep& answer, const Entry& entry, const Entries& answers);
    void addJump(const ScriptStep& step, const Entries& from);
    Entry addEntry(const ScriptStep& step, const Entries& from);
    Entry addSilent(int row, const Entries& from);
    Entry makeEntry(int id, int row);
    void say(const ScriptStep& step, parlivo::DialogueEntry& entry);
    void direct(const ScriptStep& step, parlivo::DialogueEntry& entry, bool isBelowPicture);
    void stand(int speaker, parlivo::DialogueEntry& entry);
    void write(const ScriptStep& step, const std::string& tags, parlivo::DialogueEntry& entry);
    static Moods join(const Moods& a, const Moods& b);
    int freeId(int row);
    std::string keyAfter(int row) const;
    void link(const Entries& from, int conversation, int entry);
    void followJumps();
    void checkWays();
    void error(int row, std::string text) { problems_.push_back({row, std::move(text)}); }

    const StoryScript::Conversation& script_;
    const Texts& russian_;
    std::vector<StoryScript::Problem>& problems_;
    std::shared_ptr<parlivo::Conversation> conversation_;
    std::map<int, int> rows_;     // of entries
    std::map<int, int> speakers_; // of lines, by row
    std::map<int, int> numbers_;  // by row
    struct PendingJump {
        Entries from;
        int number, row;
    };
    std::vector<PendingJump> jumps_;
    std::set<int> ends_, remembering_, pictures_; // entries
    Moods moods_;
    Staging staging_;
    int lastNumber_ = 0;
    bool isHidden_ = true;   // panel and portraits have stepped aside
    bool isHolding_ = false; // something up, which they show
};

}
