// The game from its start to its end, in the player's folder: one frame after the other.
#pragma once

#include "engine/Engine.h"
#include "engine/base/Error.h"
#include "engine/base/FolderLock.h"
#include "engine/scene/Scenes.h"
#include "main/Arguments.h"

namespace game {

class GameRun {
public:
    // Why there is no game, by the key of a text for the player.
    struct NoGame : Error {
        NoGame(const std::string& key, const std::string& text) : Error(text), key(key) {}
        std::string key;
    };

    explicit GameRun(const Arguments& arguments) : arguments_(arguments) {}
    virtual ~GameRun() = default;

    virtual bool play(); // false after a fault

protected:
    virtual Options options() const; // for the engine
    virtual bool isPersonThere() const { return !arguments_.isHeadless; }
    virtual void clearFolder(const Options&) {} // the player's, before anything reads it
    virtual void prepare();                     // the engine stands, the first scene comes next
    virtual std::string server() { return arguments_.server; } // empty: what the build names
    virtual SceneLoad loadFirstScene();
    virtual double stepLength() const { return lastFrame_; }                // seconds
    virtual bool step(Engine& engine) { return engine.step(stepLength()); } // a frame; false at the end

    const Arguments& arguments_;
    int frame_ = 0; // from 1

private:
    bool handsLinkOver(const std::string& folder) const;
    void explain(const NoGame& reason) const;
    void playOn();

    std::optional<FolderLock> lock_;
    std::optional<Engine> engine_; // stands until the run is destroyed
    double lastFrame_ = 1 / 60.0;  // seconds
};

}
