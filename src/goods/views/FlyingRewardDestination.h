// A place that rewards fly to, known by their names while it is switched on. What counts them there, the IResourceCounter on
// its node, goes up as they land.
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
    static Ref<FlyingRewardDestinationsContainer> container();

    // What is seen there stays until something lands, or until all tokens are gone.
    [[nodiscard]] Lock freeze();
    void land(); // something has arrived

    // Locked while something is on its way. For that long it is seen over popups, and a sign that has left comes back.
    Lockable expecting;
    static bool isAnyExpecting();

    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    void onDestroy() override;
    static void describe(Describe<FlyingRewardDestination>&);

private:
    void unfreeze();
    void lift(bool isExpecting);

    Lockable frozen_;
    std::vector<Ref<Scriptlet>> lifting_; // parts that it has only then
};

}
