#include "lobby/panels/AnimatedReward.h"

#include "lobby/panels/LobbyTopPanelController.h"

namespace game {

DESCRIBE(AnimatedReward) {
    d.base<Scriptlet>();
    d.field("pathPoints", &AnimatedReward::pathPoints);
    d.field("effectsBlueprint", &AnimatedReward::effectsBlueprint);
}

void AnimatedReward::play(Action<> callback, Flight flight) {
    auto pictures = node()->allInChildren<FlyingRewardDescriptionComponent>(
        flight.cloneDescriptions ? Inactive::Include : Inactive::Skip);
    if (pictures.empty() || !D::i<LobbyTopPanelController>()) return callback();
    if (flight.cloneDescriptions)
        for (auto& picture : pictures)
            picture = instantiate(picture->node(), picture->node()->parent())
                          ->get<FlyingRewardDescriptionComponent>();
    FlightPath path{.destination = flight.destination,
                    .flyTime = flight.flyTime,
                    .useOriginalDestination = flight.useOriginalDestination};
    for (auto& point : pathPoints) path.points.push_back(point->position());
    if (effectsBlueprint) effectsBlueprint->setActive(true);
    auto rewards = FlyingRewardAnimation::create(std::move(pictures), false, flight.ignoreTimeScale);
    rewards->animationCompleted.add(std::move(callback));
    rewards->play(std::move(path));
}

}
