// The entry of the game: stands in the first scene, which only shows a picture, and goes on to the scene that starts
// everything.
#pragma once

#include "core/util/PathAndBundleNamePair.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class PreloaderLoader : public Scriptlet {
public:
    PathAndBundleNamePair sceneLink;

    void onStart() override { startSteplet(load()); }
    static void describe(Describe<PreloaderLoader>&);

protected:
    virtual bool isReady() const { return true; } // else the game goes on a little later

private:
    static constexpr double longestWait = 5; // seconds
    Steplet load();
};

}
