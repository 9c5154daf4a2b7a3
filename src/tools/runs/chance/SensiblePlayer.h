// Who gets the phone back from a child: answers or closes what is open, lets people finish, plays a begun level to its end, and
// goes home. Then the island has to answer. In the first hour the story has to go on, too.
#pragma once

#include "tools/runs/StoryBot.h"

namespace game {

class InGameHintBlob;

class SensiblePlayer : public StoryBot {
public:
    explicit SensiblePlayer(uint64_t seed);

    void listen();  // once a frame, from the start of the game on
    void makeWay(); // closes a window, or ends a talk
    void takeOver();
    void play() override;
    using StoryBot::complaint; // what is wrong with the game; empty: nothing

protected:
    void answer(const Popup& popup) override;
    void goOn(const StoryTasks& tasks) override;
    void actElsewhere() override;
    double lastNews() const override { return std::max(StoryBot::lastNews(), lastMove_); }

private:
    static constexpr double longest = 600; // seconds
    static constexpr int enough = 3;       // things that answer

    void tryIsland();
    void follow(const InGameHintBlob& lesson);
    void touch(const Ref<SceneNode>& node);
    void checkTouch();
    void move();

    Random chance_;
    bool isListening_ = false;
    double lastMove_ = 0, since_ = 0; // in the game's real time
    int news_ = 0;                    // windows and scenes that have come or gone
    Ref<SceneNode> answered_;         // the last window
    int firstWay_ = 0, tries_ = 0;    // to answer it
    Ref<InGameHintBlob> lesson_;      // of a level
    double lessonSince_ = 0, lastStep_ = 0;
    std::string tried_; // on the island
    int newsBefore_ = 0, misses_ = 0, things_ = 0;
    Ref<SceneNode> touched_; // the last button
};

}
