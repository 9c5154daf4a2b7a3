/*
 * Turns two ways of writing a controller, a form of its own and the rows of a shared table, into
 * the same packed data. Both ways feed a ControllerWriter: the places of states and transitions
 * are noted while a layer is built, addLayer() files them under that layer, and finish() comes
 * last. There the engine reads the packed data back and names its faults, which are reported at
 * the places noted before. The table's cells are wrapped as sources, so clips, hooks and events
 * take the same path as in a form.
 */
#include "engine/assets/FieldReader.h"
#include "engine/base/Text.h"
#include "engine/motion/Controller.h"
#include "packer/Csv.h"
#include "packer/Events.h"
#include "packer/FieldWriter.h"
#include "packer/Form.h"
#include "packer/Kinds.h"

namespace packer {

using engine::Controller;
using engine::Text;

namespace {

// Values and names of the enum type are parallel lists, so the position of the value is that of
// its name. The value has to be one that the type lists.
template<class Enum> Data nameOf(Enum value) {
    const Type& type = Type::of<Enum>();
    auto found = std::find(type.values().begin(), type.values().end(), int64_t(value));
    return type.valueNames()[size_t(found - type.values().begin())];
}

// Text that does not parse is reported and gives empty data, so the caller can go on and find
// further errors in the same run.
Data condition(Work& work, const std::string& text, const Place& place) {
    auto parsed = Controller::Condition::parse(text);
    if (!parsed) {
        work.error(place, "\"" + text + "\" is no condition such as show, open:off or kind=3");
        return {};
    }
    return Data::Map{
        {"parameter", parsed->parameter}, {"test", nameOf(parsed->test)}, {"value", parsed->value}};
}

Data parameter(const std::string& name, Controller::Kind kind, double value) {
    return Data::Map{{"name", name}, {"kind", nameOf(kind)}, {"value", value}};
}

// Wraps the text of a table cell as the source that a form would give, so that writer.value() and
// packEvents() serve both.
Source word(std::string_view text, const Place& place) {
    return {.kind = Source::Kind::Word, .word = Text::trim(text), .place = place};
}

// Packs one controller, and lets the engine find what is wrong between its states.
class ControllerWriter {
public:
    explicit ControllerWriter(Work& work) : work_(work), fields_(work) {}

    // Callers add to the parameters directly, but layers go through addLayer(), which keeps
    // places_ in step with them.
    Data parameters = Data::List(), layers = Data::List();

    // Where the parts of the present layer stand; layers.add() ends it.
    std::map<std::string, Place> statePlaces;
    // In the order of the layer's transitions, since a fault names its transition by number.
    std::vector<Place> transitionPlaces;

    // The engine's own type for that field of a state decides how the source is read, so the
    // packer keeps no second list of types.
    Data value(const Source& source, const char* stateField) {
        return fields_.value(source, Type::of<Controller::State>().field(stateField)->type());
    }

    // The exchange hands over the places and leaves both collections empty for the next layer. The
    // entry in places_ gets the same index as the layer, and finish() relies on that.
    void addLayer(Data layer) {
        layers.add(std::move(layer));
        places_.push_back({std::exchange(statePlaces, {}), std::exchange(transitionPlaces, {})});
    }

    // A fault goes to its state if that name was noted in the layer, else to its transition if it
    // has a number from 0 up, else to the place of the whole controller. The asset is added even
    // when there are faults.
    void finish(const std::string& path, const Place& place) {
        Data controller = Data::Map{{"parameters", parameters}, {"layers", layers}};
        for (auto& [layer, state, transition, text] : faultsOf(controller)) {
            auto& [states, transitions] = places_[size_t(layer)];
            bool isState = states.contains(state), isTransition = transition >= 0;
            work_.error(isState        ? states[state]
                        : isTransition ? transitions[size_t(transition)]
                                       : place,
                        text);
        }
        work_.assets.push_back({path, "Controller", std::move(controller)});
    }

private:
    // Builds a real Controller from the data just to ask it for its faults. The lock spans
    // everything from the count to the deleting, because assets that another thread made in
    // between would be deleted too.
    static std::vector<Controller::Fault> faultsOf(const Data& data) {
        static std::mutex mutex; // assets are no matter for several threads
        std::lock_guard guard(mutex);
        // What the list holds beyond this count afterwards came from the lines below and is
        // deleted again, newest first. The loop ends because a deleted asset leaves the list.
        size_t before = engine::Asset::all().size();
        auto* controller = new Controller;
        engine::FieldReader().fill(*controller, Type::of<Controller>(), data);
        // Has to be taken before the loop deletes the controller.
        auto faults = controller->faults();
        while (engine::Asset::all().size() > before) delete engine::Asset::all().back();
        return faults;
    }

    struct Places {
        std::map<std::string, Place> states;
        std::vector<Place> transitions;
    };
    Work& work_;
    FieldWriter fields_;
    std::vector<Places> places_;
};

// The type of the given value picks the kind, and the value becomes the parameter's first one. The
// word trigger is tested beforehand, as it names a kind and not a value. Anything else is reported
// and still packed as Float.
Data parameterOf(Work& work, const std::string& name, const Source& given) {
    using enum Controller::Kind;
    if (given.word == "trigger") return parameter(name, Trigger, 0);
    Data value = plainValue(given);
    if (value.is<bool>()) return parameter(name, Bool, value.flag());
    if (value.is<int64_t>()) return parameter(name, Int, value.number());
    if (!value.is<double>()) work.error(given.place, name + ": wanted trigger, true, false or a number");
    return parameter(name, Float, value.number());
}

// Calls itself for states within states. The group is the path of the outer ones: inside walk it
// is "walk.", so fast is noted as walk.fast, while its packed name stays fast.
Data statesOf(Work& work, ControllerWriter& writer, const Source& states, const std::string& group) {
    Data result = Data::List();
    for (auto& [name, place, given] : states.map) {
        writer.statePlaces[group + name] = place;
        Form form(work, given, {"seconds", "loop", "speed", "clip", "events", "hooks", "states", "start"});
        // Without seconds, a state with a clip gets -1 and one without a clip gets 0.
        Data state = Data::Map{{"name", name},
                               {"seconds", form.number("seconds", form.find("clip") ? -1 : 0)},
                               {"loop", form.flag("loop")},
                               {"start", form.text("start")},
                               {"events", packEvents(work, form.list("events"))}};
        // One key serves two fields: 1.5 is a number and goes to speed, while a word such as pace
        // goes to speedParameter as the name of a parameter.
        if (auto* speed = form.find("speed")) {
            bool isNumber = Text::parse<double>(speed->word).has_value();
            state.add(isNumber ? "speed" : "speedParameter", plainValue(*speed));
        }
        if (auto* clip = form.find("clip")) state.add("clip", writer.value(*clip, "clip"));
        if (auto* hooks = form.find("hooks")) state.add("hooks", writer.value(*hooks, "hooks"));
        if (auto* inner = form.find("states"))
            state.add("states", statesOf(work, writer, *inner, group + name + "."));
        result.add(state);
    }
    return result;
}

// An empty list of states stands for any. A missing from is reported, for otherwise it would
// quietly mean the same.
Data transitionOf(Work& work, const Source& given) {
    Form form(work, given, {"from", "to", "when", "at", "blend", "again"});
    Data from = Data::List();
    if (auto* source = form.find("from"); source && source->word != "any") {
        // A single word becomes a list of one. Its own list is empty then, so the loop below adds
        // nothing more.
        if (source->kind == Source::Kind::Word) from.add(source->word);
        for (const Source& name : source->list) from.add(name.word);
    } else if (!source) {
        work.error(given.place, "a transition has a state from which it leads, or any");
    }
    Data when = Data::List();
    for (const Source& text : form.list("when")) when.add(condition(work, text.word, text.place));
    return Data::Map{{"from", from},
                     {"to", form.text("to")},
                     {"when", when},
                     {"at", form.number("at", 0)},
                     {"blend", form.number("blend", 0)},
                     {"again", form.flag("again")}};
}

// A row of stock.csv.
struct Row {
    Place place;
    std::string controller, state, seconds, enter, next, events, hooks, clip;
};

// Trims the pieces and drops empty ones: "a; ;b" gives a and b, and an empty cell gives no pieces.
std::vector<std::string> pieces(const std::string& cell, const char* divider) {
    std::vector<std::string> pieces;
    for (auto& piece : Text::split(cell, divider))
        if (!Text::trim(piece).empty()) pieces.push_back(Text::trim(piece));
    return pieces;
}

// Makes a controller with a single layer. There has to be at least one row, as the first gives the
// asset its name and its place.
void packRows(Work& work, const std::vector<Row>& rows) {
    ControllerWriter writer(work);
    // A map, so the parameters are packed in the order of their names.
    std::map<std::string, Controller::Kind> kinds; // of the parameters, by their first use
    // Kept apart so that the transitions from enter cells come before those from next cells,
    // whatever the order of rows.
    Data states = Data::List(), enters = Data::List(), nexts = Data::List();
    std::vector<Place> nextPlaces;
    for (const Row& row : rows) {
        writer.statePlaces[row.state] = row.place;
        // Seconds may be missing only when the cell is empty and there is a clip. Text that is no
        // number is reported even beside a clip.
        auto seconds = Text::parse<double>(row.seconds);
        if (!seconds && !(row.seconds.empty() && !row.clip.empty()))
            work.error(row.place, row.state + " needs its seconds, or a clip");
        Data state =
            Data::Map{{"name", row.state}, {"seconds", seconds.value_or(-1)}, {"loop", row.next == "loop"}};
        if (!row.clip.empty()) state.add("clip", writer.value(word(row.clip, row.place), "clip"));

        std::vector<Source> events;
        // Semicolons part events and spaces part the words of one: "a 1; b 2" becomes two lists of
        // two words.
        for (auto& event : pieces(row.events, ";")) {
            Source list{.kind = Source::Kind::List, .place = row.place};
            for (auto& part : pieces(event, " ")) list.list.push_back(word(part, row.place));
            events.push_back(list);
        }
        state.add("events", packEvents(work, events));
        Source hooks{.kind = Source::Kind::List, .place = row.place};
        for (auto& hook : pieces(row.hooks, ";")) hooks.list.push_back(word(hook, row.place));
        state.add("hooks", writer.value(hooks, "hooks"));
        states.add(state);

        Data when = Data::List();
        for (auto& text : pieces(row.enter, "&")) {
            Data one = when.add(condition(work, text, row.place));
            using enum Controller::Kind;
            // The kind follows from how the condition is written: open:off makes a Bool, show a
            // Trigger, kind=3 an Int and kind<0.5 a Float. A name already in the map keeps its
            // kind, so kind<0.5 after kind=3 leaves it an Int.
            bool isFlag = text.find(':') != text.npos, isNumber = text.find_first_of("=<>") != text.npos;
            kinds.emplace(one["parameter"].text(), isFlag                        ? Bool
                                                   : !isNumber                   ? Trigger
                                                   : text.find('.') == text.npos ? Int
                                                                                 : Float);
        }
        // An empty enter cell adds no transition. One without conditions would otherwise lead here
        // from anywhere.
        if (!when.list().empty()) {
            enters.add(Data::Map{{"to", row.state}, {"when", when}});
            writer.transitionPlaces.push_back(row.place);
        }
        if (!row.next.empty() && row.next != "loop") {
            nexts.add(Data::Map{{"from", Data::List{row.state}}, {"to", row.next}, {"at", 1}});
            nextPlaces.push_back(row.place);
        }
    }
    // Transitions and their places are joined in the same order; otherwise a fault would be
    // reported at the wrong row.
    for (const Data& next : nexts.list()) enters.add(next);
    writer.transitionPlaces.insert(writer.transitionPlaces.end(), nextPlaces.begin(), nextPlaces.end());
    for (auto& [name, kind] : kinds) writer.parameters.add(parameter(name, kind, 0));
    writer.addLayer(Data::Map{{"states", states}, {"transitions", enters}});
    // The asset lies beside the table: people/stock.csv with the controller door gives
    // people/door.controller.
    writer.finish(work.path.substr(0, work.path.rfind('/') + 1) + rows[0].controller + ".controller",
                  rows[0].place);
}

}

void packController(Work& work) {
    Source source = work.readOwn("controller");
    Form form(work, source, {"controller", "parameters", "layers"});
    ControllerWriter writer(work);
    if (auto* parameters = form.find("parameters"))
        for (auto& [name, place, given] : parameters->map)
            writer.parameters.add(parameterOf(work, name, given));
    for (const Source& given : form.list("layers")) {
        Form layer(work, given, {"start", "states", "transitions"});
        Data states = layer.find("states") ? statesOf(work, writer, *layer.find("states"), "") : Data::List();
        Data transitions = Data::List();
        for (const Source& transition : layer.list("transitions")) {
            transitions.add(transitionOf(work, transition));
            // Noted right after its transition is added, so that both have the same number in the
            // layer.
            writer.transitionPlaces.push_back(transition.place);
        }
        writer.addLayer(
            Data::Map{{"start", layer.text("start")}, {"states", states}, {"transitions", transitions}});
    }
    writer.finish(work.path, source.place);
}

// Rows of one controller need not stand together; they are gathered by name first.
void packStock(Work& work) {
    Csv table(work.readText(work.file), work.files.pathOf(work.file), work.problems);
    static const std::vector<std::string> head{"controller", "state",  "seconds", "enter",
                                               "next",       "events", "hooks",   "clip"};
    // Names and order must match exactly, because the cells are taken by number below. Csv gives a
    // row as many cells as the head has, so c[7] exists.
    if (table.head != head) return work.error(work.place(1), "the head line is " + Text::join(head, ","));
    std::vector<std::string> order;
    std::map<std::string, std::vector<Row>> controllers;
    for (auto& [place, c] : table.rows) {
        auto& rows = controllers[c[0]];
        // The map sorts by name, so the order of first appearance is kept separately. The list is
        // empty just when this row is the first of its controller.
        if (rows.empty()) order.push_back(c[0]);
        rows.push_back({place, c[0], c[1], c[2], c[3], c[4], c[5], c[6], c[7]});
    }
    for (const std::string& name : order) packRows(work, controllers[name]);
}

}
