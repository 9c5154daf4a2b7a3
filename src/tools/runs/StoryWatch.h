// Watches a story that is played to its end: prints a line for each quest when it is over, and says what went wrong. Each
// quest is to be paid once, each of its talks heard to the end once, each thing built once, and each day's bar filled.
// What the player had done before counts as it is stored.
#pragma once

#include "core/game.h"
#include "dialogue/QuestState.h"
#include "engine/base/Event.h"
#include "engine/scene/Time.h"
#include "lobby/objects/IsoFieldController.h"
#include "tools/runs/FirstError.h"

namespace game {

class QuestModel;

class StoryWatch {
public:
    StoryWatch();
    ~StoryWatch();
    StoryWatch(const StoryWatch&) = delete;

    void look(); // once a frame

    bool tells = true; // prints those lines

    Event<std::string> built; // a thing of the island that has another state now

    double lastNews() const { return lastNews_; } // when the story has gone on, in the game's real time
    const std::string& last() const { return last_; }
    int levels() const { return levels_; }                     // won
    bool isOver() const;                                       // all quests are
    const std::string& error() const { return error_.text(); } // the first one of the log
    std::string whatIsWrong() const;                           // once it is over; empty when all is well

private:
    static std::vector<std::shared_ptr<QuestModel>> quests();
    void listen();
    void recall(); // what was done before
    void onQuest(const std::string& name, QuestState state);
    void onTalkEnded();
    void onBuilt(const std::string& thing);
    void note(const std::string& news);

    struct Ears : std::enable_shared_from_this<Ears> {};
    const std::shared_ptr<Ears> ears_ = std::make_shared<Ears>(); // what listens ends with them

    FirstError error_;
    const Action<std::string, QuestState> questListener_ = [this](const std::string& name, QuestState state) {
        onQuest(name, state);
    };
    bool isListening_ = false, hasRecalled_ = false;
    Ref<IsoFieldController> island_;                  // to whose things it listens
    std::map<std::string, int> paid_, heard_, built_; // how often
    std::set<int> fullDays_;
    int levels_ = 0;
    double lastNews_ = Time::real();
    std::string last_ = "the start";
};

}
