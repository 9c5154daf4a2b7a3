/*
 * Turns an author's clip, written as tracks of timed keys and a list of events, into the data of
 * an engine Clip. Each track names a node and a field; the field's type decides how its keys are
 * read and stored. Mistakes are reported with their places and the work goes on, so one pass can
 * show several. The times of the packed keys and events then give the length of the clip, or test
 * the one that the author wrote.
 */
#include "engine/base/Colour.h"
#include "engine/base/Text.h"
#include "engine/motion/Clip.h"
#include "engine/scene/SceneNode.h"
#include "packer/Events.h"
#include "packer/FieldWriter.h"
#include "packer/Form.h"
#include "packer/Kinds.h"

namespace packer {

using engine::FieldKind;
using engine::Text;

namespace {

// The field that a track names: "localScale" of the node, "Image.colour" of a component. Null with a message.
const engine::Field* findField(Work& work, const Source& name) {
    size_t dot = name.word.find('.');
    std::string component = dot == std::string::npos ? "" : name.word.substr(0, dot);
    const Type* type = work.findType(component.empty() ? "SceneNode" : component);
    // A component has to be a Scriptlet. Without a component the field is sought on the SceneNode,
    // which is let through by the empty name.
    if (!type || (!component.empty() && !type->isA(Type::of<engine::Scriptlet>()))) {
        work.error(name.place, "there is no component " + component);
        return nullptr;
    }
    // Without a dot, npos + 1 wraps to 0 and the whole word is the field's name. "Image.colour"
    // gives "colour".
    const engine::Field* field = type->field(name.word.substr(dot + 1));
    if (!field) work.error(name.place, type->name() + " has no field " + name.word.substr(dot + 1));
    return field;
}

// As Clip::Key has them.
Data numbersOf(const Data& value, const engine::FieldType& type) {
    // A value that is a list already has the right form. The other kinds below are made into
    // lists, so that keys can hold numbers in one way.
    if (value.is<Data::List>()) return value;
    if (type.kind == FieldKind::Colour) {
        auto colour = engine::Colour::parse(value.text()).value_or(engine::Colour());
        return Data::List{colour.r, colour.g, colour.b, colour.a};
    }
    if (type.kind == FieldKind::Enum && value.is<std::string>()) {
        // Names and values run in parallel: the third name stands for the third value.
        auto& names = type.type().valueNames();
        return Data::List{
            type.type()
                .values()[size_t(std::find(names.begin(), names.end(), value.text()) - names.begin())]};
    }
    // True becomes 1 and false 0; a plain number is wrapped as it is.
    return Data::List{value.is<bool>() ? Data(int(value.flag())) : value};
}

// How far along a clip its last key or event is.
double timeOf(const Data& entries) {
    // Looks through all entries, so they needn't be in order of time. An empty list gives 0.
    double last = 0;
    for (const Data& entry : entries.list()) last = std::max(last, entry["time"].number());
    return last;
}

Data packTrack(Work& work, FieldWriter& fields, const Source& source) {
    Form form(work, source, {"of", "field", "keys", "ease"});
    auto* of = form.find("of");
    std::string path = of ? of->word : "..";
    if (path != ".." && !path.starts_with("../"))
        work.error(of->place, "a path starts with .., the node that plays");
    // Drops the leading "../": "../Lid/Glow" becomes "Lid/Glow". For ".." alone the minimum stops
    // at its two characters and leaves an empty path, the node that plays; substr would throw if
    // it started beyond the end.
    Data track = Data::Map{{"node", path.substr(std::min<size_t>(path.size(), 3))}};
    auto* name = form.find("field");
    if (!name) {
        work.error(source.place, "a track has a field");
        return track;
    }
    const engine::Field* field = findField(work, *name);
    if (!field) return track;
    size_t dot = name->word.find('.');
    track.add("component", dot == std::string::npos ? "" : name->word.substr(0, dot));
    track.add("field", field->name());

    auto& type = field->type();
    Data& keys = track.add("keys", Data::List());
    for (const Source& given : form.list("keys")) {
        // The list is tested for emptiness before its first entry is read. A key that fails is
        // reported and left out, and the others are still packed.
        auto time = given.list.empty() ? std::nullopt : Text::parse<double>(given.list[0].word);
        if (!time || given.list.size() != 2) {
            work.error(given.place, "a key is [seconds, value]");
            continue;
        }
        Data value = fields.value(given.list[1], type);
        Data key = Data::Map{{"time", *time}};
        // The kind of the field decides under which name the value is stored: texts and references
        // can't be expressed as numbers, so they have entries of their own.
        switch (type.kind) {
        case FieldKind::Text:
            key.add("text", value);
            break;
        case FieldKind::Reference:
            key.add("asset", value);
            break;
        case FieldKind::Bool:
        case FieldKind::Whole:
        case FieldKind::Number:
        case FieldKind::Enum:
        case FieldKind::Vec2:
        case FieldKind::Vec3:
        case FieldKind::Rect:
        case FieldKind::Colour:
            key.add("numbers", numbersOf(value, type));
            break;
        default:
            // All keys of a track share the field's type, so the first one settles it and the
            // message comes once.
            work.error(name->place, name->word + " can't be animated");
            return track;
        }
        keys.add(key);
    }
    // Read by the type of the engine's own field, so a track accepts here what Clip::Track can
    // hold.
    if (auto* ease = form.find("ease"))
        track.add("ease", fields.value(*ease, engine::Type::of<engine::Clip::Track>().field("ease")->type()));
    return track;
}

}

// Gives [0.5, Play, click] as time 0.5, operation "Play" and text "click". The events keep the
// order in which they were written.
Data packEvents(Work& work, const std::vector<Source>& events) {
    Data result = Data::List();
    for (const Source& event : events) {
        auto time = event.list.empty() ? std::nullopt : Text::parse<double>(event.list[0].word);
        if (!time || event.list.size() < 2 || event.list.size() > 3) {
            work.error(event.place, "an event is [seconds, Operation] or [seconds, Operation, argument]");
            continue;
        }
        Data packed = Data::Map{{"time", *time}, {"operation", event.list[1].word}};
        if (event.list.size() == 3) {
            Data argument = plainValue(event.list[2]);
            bool isText = argument.is<std::string>();
            // The argument is stored by its type, as text or as number. Only a text given to
            // "Play" is checked against the known sounds.
            packed.add(isText ? "text" : "number", argument);
            if (isText && event.list[1].word == "Play" && !work.hasSound(argument.text()))
                work.error(event.list[2].place, "no sound is called " + argument.text());
        }
        result.add(packed);
    }
    return result;
}

void packClip(Work& work) {
    Source source = work.readOwn("clip");
    Form form(work, source, {"clip", "seconds", "loop", "tracks", "events"});
    FieldWriter fields(work);
    Data tracks = Data::List();
    double last = 0;
    for (const Source& track : form.list("tracks"))
        last = std::max(last, timeOf(tracks.add(packTrack(work, fields, track))["keys"]));
    Data events = packEvents(work, form.list("events"));
    last = std::max(last, timeOf(events));
    // Without "seconds" the clip ends with its last key or event. If that lies at 1.2 and the
    // author wrote 1, it is an error, since the end would never be played.
    double seconds = form.number("seconds", last);
    if (seconds < last) work.error(source.place, "the clip ends before its last key or event");
    work.assets.push_back(
        {work.path, "Clip",
         Data::Map{
             {"length", seconds}, {"loop", form.flag("loop")}, {"tracks", tracks}, {"events", events}}});
}

}
