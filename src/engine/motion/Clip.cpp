/*
 * Sends a clip's events to the node that plays it, puts them in order after loading, and describes
 * the fields of clips, tracks, keys and events.
 */
#include "engine/motion/Clip.h"

#include "engine/scene/SceneNode.h"

namespace engine {

void ClipEvent::raise(SceneNode& node) const {
    Value argument = text.empty() ? Value(number) : Value(text);
    for (auto& part : node.getAll<Scriptlet>()) {
        auto* receiver = Type::of(*part).operation(operation);
        // The argument is chosen once for the whole node: one component whose operation takes a
        // ClipEvent is enough for the event itself to be sent.
        if (receiver && receiver->parameter && *receiver->parameter == typeid(ClipEvent)) argument = *this;
    }
    node.send(operation, argument, Receiver::Required);
}

// Events of equal time keep the order they came in. The keys of tracks aren't sorted here.
void Clip::onLoaded() { std::stable_sort(events.begin(), events.end(), ClipEvent::isEarlier); }

DESCRIBE(ClipEvent) {
    d.field("time", &ClipEvent::time);
    d.field("operation", &ClipEvent::operation);
    d.field("text", &ClipEvent::text);
    d.field("number", &ClipEvent::number);
}

DESCRIBE(Clip::Key) {
    d.field("time", &Clip::Key::time);
    d.field("numbers", &Clip::Key::numbers);
    d.field("text", &Clip::Key::text);
    d.field("asset", &Clip::Key::asset);
}

DESCRIBE(Clip::Track) {
    d.field("node", &Clip::Track::node);
    d.field("component", &Clip::Track::component);
    d.field("field", &Clip::Track::field);
    d.field("keys", &Clip::Track::keys);
    d.field("ease", &Clip::Track::ease);
}

DESCRIBE(Clip) {
    d.base<Asset>();
    d.field("length", &Clip::length);
    d.field("loop", &Clip::loop);
    d.field("tracks", &Clip::tracks);
    d.field("events", &Clip::events);
}

}
