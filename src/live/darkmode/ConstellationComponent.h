// A constellation in the sky: its stars in the order in which they are lit, and what is seen once all are: lines that grow from
// star to star, then the drawing.
#pragma once

#include "live/darkmode/StarComponent.h"

namespace game {

class ConstellationComponent : public Scriptlet, public virtual IAnimatableBehaviour {
public:
    std::vector<Ref<StarComponent>> starsQueue;
    std::vector<Ref<SceneNode>> lines; // each grows from its own node on
    Ref<SceneNode> drawing;
    Ref<SceneNode> rewardPlace; // where no star is
    float lineSeconds = 0.12f, drawingSeconds = 1;

    int starQuantity() const { return int(starsQueue.size()); }
    // `currentStar` stars are lit. The next one has the cursor and so many of its levels.
    void setup(int currentLvl, int currentStar, const Ref<SceneNode>& cursor);
    void setupCompletedConstellation();
    Steplet constellationCompleteAnimation();

    bool isAnimationRunned() const override { return isAnimationRunned_; }
    void startAnimation(const std::string& name = {}) override;
    void stopAnimation(const std::string& name = {}) override;
    void addAnimationCallback(Action<>, const std::string& = {}) override; // not supported: throws

    void onFrame() override;
    static void describe(Describe<ConstellationComponent>&);

private:
    void showWhole(bool isWhole);
    Steplet draw();

    bool isAnimationRunned_ = false;
    double nextTwinkle_ = 0;
    size_t twinkling_ = 0;
};

}
