/*
 * Sends a picture with 3 gold towards a counter that is destroyed 0.2 s later, and checks that the
 * gift's node still goes away by itself.
 */
#include "goods/views/RewardFlight.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiRect.h"
#include "tests/support/TestGame.h"

namespace game {

TEST(RewardFlight, endsAlsoWhenThePlayerHasLeftTheCountersMeanwhile) {
    TestGame game;
    auto picture = SceneNode::create("Picture");
    picture->add<UiRect>()->setSizeDelta({40, 40});
    auto counter = SceneNode::create("Counter")->add<TrackingResourceView>();
    counter->resourceName = "gold";
    counter->icon = picture;
    auto node = SceneNode::create("Gift");
    node->add<CanvasGroup>();
    auto flight = node->add<RewardFlight>();
    flight->counters = {counter};
    flight->send(picture, "gold", 3);
    game.seconds(0.2);
    destroy(counter->node());
    // The reference to the node turns false once the flight has ended and destroyed it.
    game.seconds(3);
    EXPECT_FALSE(node);
}

}
