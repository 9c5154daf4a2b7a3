// Starts a conversation of the story as soon as the island is there; if anybody looks, for a new player where the story has
// it. Without a window it plays it, too, by taps as a player would, and prints what happens as a script reads.
#pragma once

#include "dialogue/database/Conversation.h"
#include "dialogue/lines/Response.h"
#include "dialogue/lines/Subtitle.h"
#include "main/Arguments.h"
#include "main/FirstError.h"

namespace game {

class TalkRun {
public:
    explicit TalkRun(const Arguments& arguments) : arguments_(arguments) {}
    ~TalkRun();

    void play(); // once a frame, before it
    bool isOver() const { return isOver_; }
    // Prints why, and gives false, when it hung, logged an error or left something locked.
    bool report() const;

private:
    static constexpr double thinkingTime = 0.5, patience = 60; // seconds

    bool isSeen() const { return !arguments_.isHeadless || arguments_.shotEvery; }
    void findQuest();
    static void prepare(const parlivo::Conversation& talk);
    bool begin();
    void act();
    void print(const Subtitle& subtitle);
    void say(const std::string& text);
    void leave();
    void end(const std::string& complaint);

    const Arguments& arguments_;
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
