// The signs of the lobby, with what the player has. Whoever lets a reward fly into them freezes them first:
//
//   panel->freezeResource("gold");
//   …                                 pay it, and let the coins fly
//   panel->unfreezeResource("gold");  once they land
#pragma once

#include "app/panel/UIPanelItemsController.h"
#include "ui/widgets/TrackingResourceView.h"

namespace game {

class LobbyTopPanelController : public UIPanelItemsController {
public:
    using Names = std::set<std::string>;

    std::vector<Ref<TrackingResourceView>> trackingResourceViews;

    // No names: all of them.
    void freezePanel(const Names& names = {});
    void unfreezePanel(const Names& names = {});
    void unfreezeExept(const Names& names = {}); // all but these
    void freezeResource(const std::string& name);
    // Seconds that counting takes; 0 for one that isn't shown.
    double unfreezeResource(const std::string& name);
    bool containsResource(const std::string& name) const { return bool(viewOf(name)); }
    Ref<TrackingResourceView> viewOf(const std::string& resourceName) const; // absent: it isn't shown

    // Lets the pictures of a sign's reward fly to a thing. Calls back once they are there, or at once without any.
    void flyResource(const std::string& itemName, Ref<SceneNode> destination, Action<> callback);

    void onCreate() override;
    void onStart() override { hide(true); }
    static void describe(Describe<LobbyTopPanelController>&);
};

}
