// A place that rewards fly to, known by their names while it is switched on. What counts them there, the first
// IResourceCounter on its node, goes up as they land.
//
//   - FlyingRewardDestination: {destinationNames: [gold], targetDestination: ../Icon}
#pragma once

#include "engine/base/Lock.h"
#include "ui/view/AnimatableBehaviour.h"
#include "ui/widgets/IResourceCounter.h"

namespace game {

class FlyingRewardDestinationsContainer;

class FlyingRewardDestination : public Scriptlet {
public:
    std::vector<std::string> destinationNames;
    Ref<SceneNode> targetDestination;        // the point itself; none: its own node
    Ref<AbstractAnimatableBehaviour> notify; // started at each landing; may be missing
    std::string notifyName = "addResource";

    Ref<SceneNode> transform() const { return targetDestination ? targetDestination : node(); }
    Ref<IResourceCounter> counter() const { return node()->get<IResourceCounter>(); } // may be absent
    static Ref<FlyingRewardDestinationsContainer> container();

    bool isOpen() const { return isEnabled() && node()->isActiveInTree(); }
    void land(); // something has arrived

    // Locked while something is on its way. Signs that are out of sight come for that long.
    Lockable expecting;

    void onEnable() override;
    void onDisable() override;
    static void describe(Describe<FlyingRewardDestination>&);
};

}
