/*
 * Turns authored Source trees into packed Data, steered by the engine's own description of each
 * class. fields() walks a map and hands each known entry to value(), which picks a form by the
 * field's kind and comes back to fields() for records and owned objects, so nesting is followed by
 * recursion. What doesn't fit is reported at its place and leaves empty Data behind. Names are
 * checked against sounds and the project, or noted in the shared Work. Subclasses can change how
 * references and the receivers of calls are resolved.
 */
#include "packer/FieldWriter.h"

#include "core/acts/Act.h"
#include "core/util/StringTools.h"
#include "engine/assets/Project.h"
#include "engine/base/Colour.h"
#include "engine/base/Easing.h"
#include "engine/base/Text.h"

namespace packer {

using engine::FieldKind;
using engine::Text;
using game::StringTools;
using Kind = Source::Kind;

// Quotes decide first: "true" or "12" in quotes stays a text.
Data plainValue(const Source& source) {
    if (!source) return {};
    if (!source.isQuoted) {
        if (source.word == "true" || source.word == "false") return source.word == "true";
        // Whole numbers are tried before fractions, because 12 would parse as a double too and a
        // Whole field takes nothing but an int64_t.
        if (auto whole = Text::parse<int64_t>(source.word)) return *whole;
        if (auto number = Text::parse<double>(source.word)) return *number;
    }
    return source.word;
}

// The empty Data lets a caller report and leave with a single return.
Data FieldWriter::refuse(const Source& source, const std::string& wanted) {
    error(source.place, "wanted " + wanted + ", got " +
                            (source.kind == Kind::Word ? '"' + source.word + '"' : source.kindName()));
    return {};
}

// An empty source passes and gives an empty map; owned() relies on this for a class written as its
// name alone.
Data FieldWriter::fields(const Source& source, const Type& type) {
    Data result = Data::Map();
    if (source && source.kind != Kind::Map) return refuse(source, "the fields of " + type.name());
    for (auto& [name, place, given] : source.map) {
        auto* field = type.field(name);
        if (!field) {
            refuseField(type, name, place);
            continue;
        }
        // A refused value is still added, as empty Data, and the loop goes on to the next field.
        result.add(name, value(given, field->type()));
        checkCount(given, *field);
        if (auto& list = field->tag("names"); !list.empty()) {
            // The tag "bundle" names a neighbouring field in the same map. If that field says
            // shop, the name title is noted as shop:title; without it the prefix is empty.
            auto* bundle = source.find(field->tag("bundle"));
            checkNames(given, list, bundle && !bundle->word.empty() ? bundle->word + ":" : "");
        }
    }
    return result;
}

void FieldWriter::refuseField(const Type& type, const std::string& name, const Place& place) const {
    std::vector<std::string> fields;
    for (auto* field : type.fields()) fields.push_back(field->name());
    error(place, type.name() + " has no field " + name + StringTools::didYouMean(name, fields));
}

// The tag is compared as text, so it has to be a plain number such as "3". A value that isn't a
// list counts as having 0 values.
void FieldWriter::checkCount(const Source& given, const engine::Field& field) {
    auto& count = field.tag("count");
    if (!count.empty() && Text::toText(int(given.list.size())) != count)
        error(given.place, "wanted " + count + " values");
}

// Lists are followed down to their single words. Sounds and the project's lists are judged at
// once; any other list is noted in work.names with its place and prefix, and nothing is reported
// for it here.
void FieldWriter::checkNames(const Source& given, const std::string& list, const std::string& prefix) {
    for (const Source& one : given.list) checkNames(one, list, prefix);
    if (given.word.empty()) return;
    if (list == "sounds") {
        if (!work.hasSound(given.word)) {
            std::vector<std::string> sounds; // "gull.sound.yaml"
            for (auto& file : work.list("resources/sounds/"))
                sounds.push_back(file.substr(0, file.find('.')));
            error(given.place,
                  "no sound is called " + given.word + StringTools::didYouMean(given.word, sounds));
        }
    } else if (Type::of<engine::Project>().field(list)) {
        // The project may write such a list as a map, where the keys are the names, or as a list
        // of words, so both are searched.
        const Source& known = project(list);
        if (!known.find(given.word) && !std::ranges::count(known.list, given.word, &Source::word))
            error(given.place, "the project's " + list + " have no " + given.word);
    } else {
        work.names.push_back({given.place, list, prefix + given.word});
    }
}

// The file is read once, at the first call. The result points into project_, or to a static empty
// Source if there is no such list, so callers can search it without a null check.
const Source& FieldWriter::project(const std::string& list) {
    static const Source none;
    if (!project_) project_ = work.readYaml("project.yaml");
    const Source* found = project_->find(list);
    return found ? *found : none;
}

// A field may be smaller than our numbers.
static bool holds(const engine::FieldType& type, int64_t whole) {
    // The number is put into a temporary field of the real type and read back. If 300 is narrowed
    // to an unsigned byte it comes back as 44, which differs, so it doesn't hold.
    std::unique_ptr<void, void (*)(void*)> place(type.make(), type.free);
    type.set(place.get(), whole);
    return type.get(place.get()).as<int64_t>() == whole;
}

Data FieldWriter::value(const Source& source, const engine::FieldType& type) {
    bool isWord = source.kind == Kind::Word;
    switch (type.kind) {
    case FieldKind::Bool:
        if (auto value = plainValue(source); value.is<bool>()) return value;
        return refuse(source, "true or false");
    case FieldKind::Whole:
        if (auto value = plainValue(source); value.is<int64_t>() && holds(type, value.whole())) return value;
        return refuse(source, "a whole number that fits");
    case FieldKind::Number:
        if (auto value = plainValue(source); value.isNumber()) return value;
        return refuse(source, "a number");
    case FieldKind::Text:
        // The raw word is kept instead of plainValue(), so an unquoted 12 or true remains a text
        // here.
        if (isWord || !source) return source.word;
        return refuse(source, "a text");
    case FieldKind::Enum:
        return enumValue(source, type.type());
    case FieldKind::Vec2:
        return numbers(source, 2, 2, "[x, y]");
    case FieldKind::Vec3:
        // Two numbers are enough; z may be left out.
        return numbers(source, 2, 3, "[x, y, z]");
    case FieldKind::Quat:
        return numbers(source, 3, 3, "three angles");
    case FieldKind::Rect:
        return numbers(source, 4, 4, "[x, y, width, height]");
    case FieldKind::Colour:
        // Parsing only checks the colour; what gets packed is the text as written.
        if (isWord && engine::Colour::parse(source.word)) return source.word;
        return refuse(source, "a colour as \"#rrggbb\" or \"#rrggbbaa\"");
    case FieldKind::Curve:
        return curve(source);
    case FieldKind::Reference:
        if (isWord) return reference(source, type.type());
        // No path at all is allowed and gives empty Data without a report.
        return source ? refuse(source, "a path") : Data();
    case FieldKind::Record:
        return fields(source, type.type());
    case FieldKind::Calls:
        return calls(source);
    case FieldKind::List:
    case FieldKind::Array: {
        if (source.kind != Kind::List) return refuse(source, "a list");
        Data list = Data::List();
        for (const Source& element : source.list) list.add(value(element, *type.element));
        // How many values an Array holds is asked of an instance, so one is made for the moment.
        // For a List the limit is its own length, which can't be exceeded.
        std::unique_ptr<void, void (*)(void*)> place(type.make(), type.free);
        size_t most = type.kind == FieldKind::Array ? type.count(place.get()) : list.list().size();
        if (list.list().size() > most)
            error(source.place, "at most " + std::to_string(most) + " values fit here");
        return list;
    }
    case FieldKind::Map: {
        if (source.kind != Kind::Map) return refuse(source, "a map");
        Data map = Data::Map();
        for (auto& [key, place, element] : source.map) map.add(key, value(element, *type.element));
        return map;
    }
    case FieldKind::Owned:
        return owned(source, type.type());
    case FieldKind::Any:
        if (isWord || !source) return plainValue(source);
        return refuse(source, "a single value");
    }
    return {};
}

// A class with its fields, or its name alone.
Data FieldWriter::owned(const Source& source, const Type& wanted) {
    bool isName = source.kind == Kind::Word;
    // Exactly one key is wanted, since that key is the class.
    if (!isName && (source.kind != Kind::Map || source.map.size() != 1))
        return refuse(source, "{class: {its fields}}");
    const std::string& name = isName ? source.word : source.map[0].key;
    const Type* type = work.findType(name);
    if (!type || !type->isA(wanted)) return refuse(source, "a " + wanted.name());
    Data result = Data::Map();
    // Both ways of writing give the same shape: a bare name becomes {name: {}}.
    result.add(name, fields(isName ? Source() : source.map[0].value, *type));
    return result;
}

// A source that isn't a list has no elements, so it fails the count at the end. One element that
// isn't a number refuses the whole list.
Data FieldWriter::numbers(const Source& source, size_t least, size_t most, const char* what) {
    Data result = Data::List();
    for (const Source& element : source.list) {
        Data number = plainValue(element);
        if (!number.isNumber()) return refuse(element, "a number");
        result.add(number);
    }
    return result.list().size() < least || result.list().size() > most ? refuse(source, what) : result;
}

// One of the names, or a list of them: together they make a set of flags.
Data FieldWriter::enumValue(const Source& source, const Type& type) {
    // A list is packed as a number and a single name as its text. Names with the values 1 and 4
    // give 5, and an empty list gives 0.
    if (source.kind == Kind::List) {
        int64_t flags = 0;
        for (const Source& one : source.list) {
            auto& names = type.valueNames();
            auto found = std::find(names.begin(), names.end(), one.word);
            if (found == names.end()) return refuse(one, "a " + type.name());
            // valueNames() and values() run in parallel, so the position of a name finds its
            // value.
            flags |= type.values()[size_t(found - names.begin())];
        }
        return flags;
    }
    auto& names = type.valueNames();
    if (std::find(names.begin(), names.end(), source.word) != names.end()) return source.word;
    return refuse(source, "one of " + Text::join(names, ", "));
}

// An easing's name stands for its curve: exact where it bends, which is at some 44th of the way.
static Data easingKeys(engine::Ease ease) {
    engine::Easing easing(ease);
    // A straight line needs just its two ends.
    int steps = ease == engine::Ease::Linear ? 1 : 44;
    // Half a step, so that the second sample of slope() lands on the neighbouring key and not
    // beyond it.
    float half = 0.5f / float(steps);
    auto slope = [&](float at, float step) { // from values on one side only
        // A one-sided difference over three points, exact for parabolas. For the square of time at
        // 1 with step -0.5: (4 * 0.25 - 3 * 1 - 0) / -1 = 2. Staying on one side keeps a bend at
        // the key from blurring the slopes before and after it.
        return (4 * easing(at + step) - 3 * easing(at) - easing(at + 2 * step)) / (2 * step);
    };
    Data keys = Data::List();
    for (int i = 0; i <= steps; ++i) {
        float time = float(i) / float(steps);
        // Each key is [time, value, in, out]; the first has no slope in and the last none out, so
        // they get 0.
        keys.add(
            Data::List{time, easing(time), i ? slope(time, -half) : 0, i < steps ? slope(time, half) : 0});
    }
    return keys;
}

Data FieldWriter::curve(const Source& source) {
    // Looked up once and dereferenced at once, so the type must be known by the first call.
    static const Type& eases = *Type::find("Ease");
    static const std::vector<std::string> outside{"Keep", "Repeat", "PingPong"};
    Data result = Data::Map();
    auto addKeys = [&](const Source& keys) {
        auto named = std::find(eases.valueNames().begin(), eases.valueNames().end(), keys.word);
        if (named != eases.valueNames().end()) {
            // The position of the name is cast to Ease, so the names must stand in the order of
            // the enum's values, counted from 0.
            result.add("keys", easingKeys(engine::Ease(named - eases.valueNames().begin())));
        } else if (keys.kind == Kind::List) {
            Data& list = result.add("keys", Data::List());
            for (const Source& key : keys.list)
                list.add(numbers(key, 2, 4, "[time, value] or [time, value, in, out]"));
        } else {
            refuse(keys, "an easing's name or a list of keys");
        }
    };
    // Anything but a map is taken as the keys themselves; the loop below then has nothing to
    // visit.
    if (source.kind != Kind::Map) addKeys(source);
    for (auto& [name, place, given] : source.map) {
        auto found = std::find(outside.begin(), outside.end(), given.word);
        if (name == "keys")
            addKeys(given);
        else if (name != "before" && name != "after")
            error(place, "a curve has keys, before and after, but no " + name);
        else if (found == outside.end())
            refuse(given, "Keep, Repeat or PingPong");
        else
            result.add(name, found - outside.begin());
    }
    return result;
}

Data FieldWriter::calls(const Source& source) {
    if (source.kind != Kind::List) return refuse(source, "[path, Operation]");
    // A word in first place means one call, as in [door, Open]; otherwise each element is a call
    // of its own, as in [[door, Open], [lamp, Dim, 2]].
    bool isOne = !source.list.empty() && source.list[0].kind == Kind::Word;
    Data result = Data::List();
    for (const Source& call : isOne ? std::vector{source} : source.list) {
        // One call of the wrong length refuses the whole list.
        if (call.list.size() < 2 || call.list.size() > 3)
            return refuse(call, "[path, Operation] or [path, Operation, constant]");
        Data binding;
        // Virtual: in this class it refuses every path, so calls work only where a subclass finds
        // the target.
        binding.add("target", receiver(call.list[0], call.list[1].word));
        binding.add("operation", call.list[1].word);
        if (call.list.size() == 3) binding.add("argument", plainValue(call.list[2]));
        if (call.list.size() == 3 && call.list[1].word == "DoActs") checkActs(call.list[2]);
        result.add(binding);
    }
    return result;
}

// What somebody will choose or type stands for whatever fits there.
void FieldWriter::checkActs(const Source& acts) {
    std::string wrong;
    // A placeholder may need one value or a pair, so "1" is tried and then "1,1". One that reads
    // is enough.
    for (const char* filling : {"1", "1,1"}) try {
            std::string text = Text::replace(acts.word, "{list}", filling);
            game::Act::read(Text::replace(text, "{field}", filling));
            return;
        } catch (const engine::Error& error) {
            // Only the first failure is kept, and it is reported if the second filling fails as
            // well.
            if (wrong.empty()) wrong = error.what();
        }
    error(acts.place, wrong);
}

Data FieldWriter::reference(const Source& path, const Type& wanted) { return work.link(path, wanted); }

Data FieldWriter::receiver(const Source& path, const std::string&) {
    return refuse(path, "no operation: only blueprints and scenes can call one");
}

}
