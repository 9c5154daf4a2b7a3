// Starts a conversation of the story as soon as the island is there; if anybody looks, for a new player where the story has
// it. Without a window it plays it, too, by taps as a player would, and prints what happens as a script reads.
#pragma once

#include "dialogue/database/Conversation.h"
#include "dialogue/lines/Response.h"
#include "dialogue/lines/Subtitle.h"
#include "tools/runs/FirstError.h"
#include "tools/runs/RunArguments.h"

namespace game {

class TalkRun {
public:
    TalkRun(const std::string& talk, const RunArguments& arguments) : name_(talk), arguments_(arguments) {}
    ~TalkRun();

    void play(); // once a frame, before it
    bool isOver() const { return isOver_; }
    // Prints why, and gives false, when it hung, logged an error or left something locked.
    bool report() const;

private:
    static constexpr double thinkingTime = 0.5, patience = 60; // seconds

    bool isSeen() const { return !arguments_.isHeadless || arguments_.shot.every; }
    void findQuest();
    static void prepare(const parlivo::Conversation& talk);
    bool begin();
    void act();
    void print(const Subtitle& subtitle);
    void say(const std::string& text);
    void leave();
    void end(const std::string& complaint);

    const std::string name_;
    const RunArguments& arguments_;
    FirstError error_;
    const Action<std::shared_ptr<Subtitle>> listener_ = [this](std::shared_ptr<Subtitle> line) {
        print(*line);
    };
    bool isBegun_ = false, hasEnded_ = false, isOver_ = false;
    std::shared_ptr<Response> question_; // its first answer, as long as it is on the screen
    size_t choice_ = 0, answers_ = 0;    // of its answers, from 1; given so far
    double lastAct_ = 0, lastNews_ = 0;
    std::string last_, complaint_;
};

}
