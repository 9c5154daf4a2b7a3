// Light comes out of it, a ray more with each hit; all of them shine while it throws, and it begins afresh.
#pragma once

#include "presentation/board/blocks/CountdownBlockView.h"

namespace game {

class BucketBlockView : public CountdownBlockView {
public:
    std::vector<Ref<SceneNode>> rays;
    std::vector<std::string> soundsToDrop; // by the hits that are left; none: an empty name

    void setModel(Ref<Block> block) override;
    static void describe(Describe<BucketBlockView>&);

protected:
    void showCount(int left) override;

private:
    void fixRayEnabled(int left);
    void throwOut();

    int left_ = 0; // until it throws; 0: not yet known
    Tween throwing_;
};

}
