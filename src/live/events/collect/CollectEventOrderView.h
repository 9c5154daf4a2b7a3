// A visitor and what he wants. What he still lacks is pale; once all is there his card has a tick.
#pragma once

#include "engine/ui/Image.h"
#include "live/events/collect/CollectSinglePlayerEvent.h"
#include "ui/view/OnOffObjects.h"
#include "ui/widgets/TimerView.h"

namespace game {

struct ViewOrderPair {
    std::string view;    // of the blocks
    Ref<Sprite> picture; // of what is made of them
    static void describe(Describe<ViewOrderPair>&);
};

class CollectEventOrderView : public Scriptlet {
public:
    Ref<SceneNode> face;            // its place
    std::vector<std::string> faces; // of the visitors, see UserAvatarContainer
    Ref<SceneNode> thing;           // the template: a picture
    Ref<SceneNode> tick;            // on his card
    std::vector<ViewOrderPair> juiceViews;
    Ref<Label> priceText;
    Ref<SceneNode> clock;      // only for who can't wait
    Ref<TimerView> timerView;  // in it
    OnOffObjects readyObjects; // on while something is there for him

    // `others`: who stands here already; nobody comes twice at a time.
    void customize(std::shared_ptr<CollectEventOrder> order, const CollectSinglePlayerEvent& event,
                   const std::vector<Ref<CollectEventOrderView>>& others);
    const std::shared_ptr<CollectEventOrder>& order() const { return order_; }
    void updateView(std::map<std::string, int>& stock); // takes what he gets out of it
    // And lacked until now, by views.
    std::vector<std::pair<std::string, Ref<SceneNode>>> getsNow(std::map<std::string, int>& stock) const;
    Steplet complete(); // he gets the last of it
    void leave();       // and is gone

    static void describe(Describe<CollectEventOrderView>&);

private:
    struct Thing {
        std::string view;
        Ref<SceneNode> picture;
        bool isThere;
    };
    void showThings();

    std::shared_ptr<CollectEventOrder> order_;
    std::string visitor_; // one of the faces
    std::vector<Thing> things_;
};

}
