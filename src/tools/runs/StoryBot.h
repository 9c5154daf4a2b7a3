// Plays the whole story as a new player would, by touches alone: wins levels, pays quests, answers, chooses looks, closes
// popups. Chance decides what it answers and chooses, where it skips a talk, and whether it hurries a build for gold; to wait
// for the others it lets the clock jump. In the middle of each build it opens the island anew, and now and then a window that
// nobody needs.
#pragma once

#include "engine/base/Random.h"
#include "engine/scene/SceneNode.h"
#include "tools/runs/StoryWatch.h"

namespace game {

class Popup;
class StoryTasks;

class StoryBot {
public:
    explicit StoryBot(uint64_t seed) : chance_(seed) {}
    virtual ~StoryBot() = default;

    virtual void play(); // once a frame, before it
    bool isOver() const { return isOver_; }
    StoryWatch& watch() { return watch_; }
    // False, with the reason, when the story didn't come to its end, or not in the right way.
    virtual bool report() const;

protected:
    bool looksAround = true; // opens a window that nobody needs, now and then

    virtual void answer(const Popup& popup);
    virtual void answerAfterLevel(const Popup& popup);
    virtual void goOn(const StoryTasks& tasks); // nobody talks, and no popup is open
    virtual void actElsewhere();                // neither on the island nor in a level
    virtual double lastNews() const { return watch_.lastNews(); }

    void talk();
    void watchBuild(const StoryTasks& tasks);
    void end(const std::string& complaint);
    const std::string& complaint() const { return complaint_; }
    static void press(const Ref<SceneNode>& node);
    static Ref<SceneNode> button(const std::string& name); // one that can be pressed

private:
    static constexpr double thinkingTime = 0.6, patience = 60, returning = 5, longestSkip = 1; // seconds

    void act();
    void lookAround();
    void lookAway();
    void leaveLevel();
    void timeSkip();
    void chooseLook();
    void holdThing();
    void finish();
    static void skipTime(double seconds);
    bool happens(int percent) { return chance_.range(0, 100) < percent; }

    Random chance_;
    StoryWatch watch_;
    double lastAct_ = 0, lastLevel_ = 0; // in the game's real time
    double nextLook_ = 0;                // around, likewise
    int closings_ = 0;                   // that it still tries, of a window that it has opened for nothing
    bool isHolding_ = false, isOver_ = false;
    std::string talk_, build_; // that go on
    int answers_ = 0;          // to popups, one after the other
    bool isHurrying_ = false;
    std::optional<double> skippedAt_; // while that goes on
    std::string complaint_;
};

}
