// An amount of a resource: what a gift holds, what a thing costs. The kinds say how the amount is written, and where.
#pragma once

#include "core/game.h"
#include "engine/base/Colour.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneNode.h"
#include "ui/widgets/AbstractResourceView.h"

namespace game {

class ResourceView : public AbstractResourceView {
public:
    std::string resourceName;
    Ref<SceneNode> icon; // may be missing
    bool useLabelTemplate = false, localizeLabelTemplate = false;
    std::string labelTemplate; // with {0} for the amount

    int resourceCount() const { return resourceCount_; }
    void setResourceCount(int count);
    void setLabelColor(const Colour& colour) { updateLabelColor(colour); }
    void hide(); // by its animator, if it has one

    static void describe(Describe<ResourceView>&);

protected:
    virtual void updateLabelColor(const Colour&) {}
    virtual float getResourceAmount() const { return float(std::abs(resourceCount_)); }
    virtual std::string getAmountStr(float amount) const;
    virtual void updateLabelView(const std::string&) {}
    virtual void onResourceCountChanged() { updateLabelView(getAmountStr(getResourceAmount())); }

    std::string shownTemplate() const; // in the player's language

private:
    int resourceCount_ = 0;
};

}
