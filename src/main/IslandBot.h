// Plays the island through as a person would, by touches alone: pays each task in the list, chooses looks by chance, and
// hurries every second build. It wins a level in the middle of the story, and whenever it lacks a star.
#pragma once

#include "core/game.h"
#include "engine/base/Random.h"
#include "engine/scene/SceneNode.h"
#include "main/FirstError.h"

namespace game {

class StoryTasks;

class IslandBot {
public:
    void play(); // once a frame, before it
    bool isOver() const { return isOver_; }
    // Prints one line. False when a task could not be done, something stays locked, or the log has an error.
    bool report() const;
    // What the player of the island can't do any more; empty when all is well.
    static std::string whatIsLocked();

private:
    static constexpr double thinkingTime = 0.6, patience = 600; // seconds

    void act();
    void holdThing();
    void chooseLook();
    void watchBuild(const StoryTasks& tasks);
    void beginTask(const StoryTasks& tasks);
    void press(const Ref<SceneNode>& node);
    static Ref<SceneNode> button(const std::string& name); // of the lobby
    static std::string whatIsWrong();

    Random chance_;
    FirstError error_;
    double lastAct_ = 0, lastTaskAt_ = 0; // in the game's real time
    std::string task_, complaint_;
    int tasks_ = 0, builds_ = 0, hurried_ = 0, levels_ = 0;
    bool isHolding_ = false, isBuilding_ = false, isInLevel_ = false, isOver_ = false;
};

}
