// A keg with a fuse. Its last steps are hard to miss; at the end it blows up where it stands, hurts nobody, and leaves soot.
// When the player buys more steps it is there again.
#pragma once

#include "engine/draw/Particles.h"
#include "presentation/board/blocks/CountdownBlockView.h"

namespace game {

class KegView : public CountdownBlockView {
public:
    static constexpr double swelling = 0.3, blast = 0.7; // seconds

    Ref<Particles> fuse; // its sparks
    Ref<SceneNode> soot;

    void setModel(Ref<Block> block) override;
    static void describe(Describe<KegView>&);

protected:
    void showCount(int left) override;

private:
    void tilt(float share);
    void explode();
    void setWhole(bool isWhole);

    Tween beating_, shaking_;
    bool isWhole_ = true;
};

}
