// A step of the start. The loading screen runs those of its scene one after another.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class LoadingStage : public Scriptlet {
public:
    // One of the two is raised for each startStage(), perhaps inside the call. A stage that failed can be started again.
    Event<> stageFinished;
    Event<std::string> stageFailed; // with the key of a text for the player

    virtual void startStage() = 0;

    static void describe(Describe<LoadingStage>&);
};

// Of a stage that knows how far it has come; for others the loading screen estimates.
class ILoadingProgressProvider {
public:
    virtual ~ILoadingProgressProvider() = default;
    virtual float progress() const = 0; // 0 to 1
};

}
