/*
 * Two relays for events that animation clips raise. One registers a call for each name in a table
 * and sends the same name, with its argument, on to a target node. The other takes an index and a
 * trigger name from the event's text and sets that trigger on one animator of its list.
 */
#include "ui/spare/AnimationEventProxy.h"

#include "engine/base/Text.h"

namespace game {

namespace {

// The order is free, since a position serves only to tie a registered call to its name. A name
// that isn't here isn't registered by the proxy and so isn't passed on. Case counts: "Destroy" and
// "destroy" are separate entries.
constexpr const char* events[] = {"DoComplete",
                                  "Play",
                                  "DestroySelf",
                                  "DestroyBlueprint",
                                  "setSortingLayer",
                                  "setDefaultSortingLayer",
                                  "destroySelf",
                                  "fly",
                                  "PlaySoundEvent",
                                  "ApplyDamage",
                                  "DestroyBlock",
                                  "StartVacuum",
                                  "DamageAllAround",
                                  "OnWaitForCollapseFinish",
                                  "destroy",
                                  "_destroySelfImmediate",
                                  "playSound",
                                  "LoadScene",
                                  "Destroy",
                                  "OnAppAnimComplete",
                                  "OnDisappAnimComplete",
                                  "StartFly",
                                  "OnArrowReady",
                                  "OnAnimationEnd",
                                  "DoCalls"};

}

// Each name has its own instantiation, because the argument alone doesn't tell which event came
// in.
template<size_t event> void AnimationEventProxy::forward(const Value& argument) {
    if (target) target->send(events[event], argument, Receiver::Required);
}

DESCRIBE(AnimationEventProxy) {
    d.base<Scriptlet>();
    d.field("target", &AnimationEventProxy::target);
    // Unfolds into one d.call for each index of the table, pairing events[0] with forward<0> and
    // so on.
    [&]<size_t... event>(std::index_sequence<event...>) {
        (d.call(events[event], &AnimationEventProxy::forward<event>), ...);
    }
    (std::make_index_sequence<std::size(events)>());
}
DESCRIBE(AnimationStarter) {
    d.base<Scriptlet>();
    d.field("dstAnimators", &AnimationStarter::dstAnimators);
    d.call("onSomeAnimEvent", &AnimationStarter::onSomeAnimEvent);
}

void AnimationStarter::onSomeAnimEvent(const std::string& numberAndTrigger) {
    auto words = Text::split(numberAndTrigger, " ");
    // Text that isn't exactly two words, or whose first word can't be parsed, gets the size as its
    // index, which the check below turns away.
    size_t index =
        words.size() == 2 ? Text::parse<size_t>(words[0]).value_or(dstAnimators.size()) : dstAnimators.size();
    // An index below the size also proves that there were two words, so words[1] exists. With two
    // animators "2 show" does nothing.
    if (index < dstAnimators.size() && dstAnimators[index]) dstAnimators[index]->setTrigger(words[1]);
}

}
