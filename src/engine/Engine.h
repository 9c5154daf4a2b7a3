// The running engine: there is one at a time, stepped from outside.
//
//   Engine engine(options);
//   while (engine.step(dt)) …;
//
// Within a frame: clocks; what came from outside (input, finished loads, transfers and jobs), a pending scene change;
// start hooks; fixed steps; frame hooks; routines; tweens and delayed calls; animators and whatever else plays; late
// hooks; removal of what was destroyed; drawing; immediate pass; routines that wait for the end of the frame; removal.
#pragma once

#include "engine/base/Event.h"
#include "engine/base/Options.h"

namespace engine {

class Stage;
class World;

class Engine {
public:
    explicit Engine(Options options = {});
    ~Engine();
    Engine(const Engine&) = delete;

    // One frame. False after quitting.
    bool step(double dt);
    // In a window: waits until the next one is due. The last one began at that moment.
    void waitForNextStep(std::chrono::steady_clock::time_point begin) const;

    // The background: no steps, the onPause hooks are told.
    void pause();
    void resume(double secondsAway);
    // For who has no window to hide: with the next step the program has been there for so long.
    static void putAway(double seconds) { awayFor_ = seconds; }

    static bool isQuitting(); // see Device::quit
    // After the quit and destroy hooks, for what has to be finished before the program ends.
    static inline Event<> ending;

    // Writes the last frame as a .png file; for an engine that draws into memory.
    void screenshot(const std::string& file);
    void setDrawn(bool isDrawn); // likewise: false for frames that nobody will look at

    const Options& options() const { return options_; }

private:
    void takeEvents();
    void end();

    static inline double awayFor_ = 0;

    Options options_;
    std::unique_ptr<Stage> stage_;
    std::unique_ptr<World> world_;
    bool isPaused_ = false;
    std::chrono::steady_clock::time_point hiddenSince_;
    bool hasEnded_ = false;
};

}
