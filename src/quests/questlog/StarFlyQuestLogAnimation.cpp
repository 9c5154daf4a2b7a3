/*
 * Sends a copy of the star from its counter to the row, lets the row hop when it lands, and only
 * then ends the animation.
 */
#include "quests/questlog/StarFlyQuestLogAnimation.h"

#include "goods/views/FlyingRewardAnimation.h"
#include "goods/views/FlyingRewardDestinationsContainer.h"
#include "quests/questlog/QuestTemplateExtended.h"

namespace game {

DESCRIBE(StarFlyQuestLogAnimation) {
    d.base<QuestLogAnimation>();
    d.field("star", &StarFlyQuestLogAnimation::star);
}

void StarFlyQuestLogAnimation::startAnimation(Ref<SceneNode> row) {
    auto task = row->get<QuestTemplateExtended>();
    fly(task->info().requiredStars, task->starObject,
        {this, [this, task] {
             if (!task) return finishAnimation(); // the list was closed meanwhile
             task->applyButtonAnimation({this, [this] { finishAnimation(); }});
         }});
}

void StarFlyQuestLogAnimation::fly(int count, const Ref<SceneNode>& target, Action<> onLanded) {
    auto counter = FlyingRewardDestination::container()->getDestination("rum");
    // Landing is reported at once when nothing can fly, as for a quest that costs 0. Otherwise the
    // animation would never finish.
    if (!counter || !star || !target || count < 1) return onLanded();
    auto copy = instantiate(star, star->parent());
    // Starts at the counter's x and y but at the target's depth, so the flight keeps to the row's
    // plane.
    copy->setPosition(Vec3(counter->transform()->position().xy(), target->position().z));
    copy->setLocalScale({0.7f, 0.7f, 1});
    auto price = copy->get<FlyingRewardDescriptionComponent>();
    price->amount = count;
    auto flight = FlyingRewardAnimation::create({price});
    // Registered before play(), so the end can't be missed.
    flight->animationCompleted.add(std::move(onLanded));
    flight->play({.destination = target});
}

}
