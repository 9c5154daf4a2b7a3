#pragma once

#include "core/game.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneNode.h"
#include "engine/ui/Label.h"

namespace game {

// An amount of a resource: what a gift holds, what a thing costs.
class ResourceView : public Scriptlet {
public:
    std::string resourceName;
    Ref<SceneNode> icon; // may be missing, as all these
    Ref<Label> countText;
    std::string labelTemplate; // with {0} for the amount

    int resourceCount() const { return resourceCount_; }
    void setResourceCount(int count);
    void hide(); // by its animator, if it has one

    static void describe(Describe<ResourceView>&);

private:
    int resourceCount_ = 0;
};

}
