// The beginning of a level. It counts as begun only with the first move or boost: then it costs a life, and the start is
// told. Who leaves before has just had a look.
#pragma once

#include "presentation/scenarios/LevelScenario.h"

namespace game {

class StartScenario : public LevelScenario {
public:
    bool playerActuallyStartPlaying() const { return isPlaying_; }
    bool playerLifesWereDecreased() const { return tookLife_; } // not while lives are endless

    Event<> scenarioCompleted; // the first move is made

    static void describe(Describe<StartScenario>&);

protected:
    void loaded() override;

private:
    void onFirstStep();
    void loseLife();

    bool isPlaying_ = false, tookLife_ = false;
};

}
