// The edge and the ground of an area, as a part of another view that fills it for its block. Sides are drawn in halves and
// give way to the corners.
#pragma once

#include "level/board/Block.h"
#include "presentation/board/AreaBorders.h"

namespace game {

class InGameViewItemPart : public Scriptlet, public AreaBorders {
public:
    // From the left side's lower half clockwise.
    std::vector<Ref<SceneNode>> halfBorders;
    // Quarters of the ground, whole and round: lower left, upper left, upper right, lower right.
    std::vector<Ref<SceneNode>> bgSprites, bgCorners;

    void setView(const Block& block);
    static void describe(Describe<InGameViewItemPart>&);

protected:
    virtual bool fillMapCondition(const Block& one, const Block& own) const; // does it belong to the area?
};

}
