/*
 * Finds the word by which a level's text can name an element, and collects the definitions that
 * this takes. of() has describe() write the element as a built-in one plus the fields that differ,
 * and that text is the key: equal texts share a name. An element without differences goes by its
 * view, others by a name that the text has already or by one from newName(). Blocks that make
 * blocks lead from fieldsOf() back into of(), so their parts are named first.
 */
#include "models/ingame/LevelNames.h"

#include "engine/base/Text.h"
#include "models/elements/BlockIds.h"
#include "models/elements/BlockKinds.h"
#include "models/elements/InGameModelsCollection.h"
#include "models/ingame/LevelElements.h"

namespace game {

namespace {

using engine::FieldKind;

// An element without a field and one that has 0 or false there count as the same.
bool isNothing(const std::string& value) { return value.empty() || value == "0" || value == "false"; }

// What other lines say, or what follows from where the element stands.
bool isSaidElsewhere(const GridObjectModel& element, std::string_view field) {
    auto is = [&](std::initializer_list<std::string_view> fields) {
        return std::ranges::count(fields, field) > 0;
    };
    if (dynamic_cast<const TntBlockModel*>(&element)) return is({"stepCount"});
    if (dynamic_cast<const BearCellModel*>(&element)) return is({"width", "height"});
    if (dynamic_cast<const CompositionBlockModel*>(&element))
        return is({"triggerBlocksCol", "triggerBlocksRow", "triggerBlocks"});
    if (dynamic_cast<const BlockGeneratorCellModel*>(&element)) return is({"blockDescExampleList"});
    if (dynamic_cast<const SurpriseBlockModel*>(&element))
        return is({"countProbabilities", "spawningBlocks", "spawnProbabilities"});
    return false;
}

}

LevelNames::LevelNames(const InGameModel& level, const Own& own) {
    // All names and addresses are noted before the first element is described, since that may
    // already lead to another one or need a new name, which must not be one of these.
    for (auto& [name, element] : own) taken_.insert(name), own_.emplace(element.get(), name);
    for (auto& [name, element] : own) of(level, *element);
    // The addresses matter just for this pass; from here on elements are known by their meaning.
    own_.clear();
}

std::string LevelNames::ofBlock(const InGameModel& level, int id) {
    auto block = level.getBlockModelByID(id);
    if (!block) throw Error("there is no block " + std::to_string(id) + " in the level's bank");
    return of(level, *block);
}

std::string LevelNames::ofCell(const InGameModel& level, int id) {
    auto cell = InGameModel::byId(level.cellBank, id);
    if (!cell) throw Error("there is no cell " + std::to_string(id) + " in the level's bank");
    return of(level, *cell);
}

std::string LevelNames::of(const InGameModel& level, const GridObjectModel& element) {
    std::string meaning = describe(level, element);
    // The bare view won't do if the level gives that name to an element of its own.
    if (meaning == element.view && !taken_.contains(meaning)) return meaning;
    if (auto known = names_.find(meaning); known != names_.end()) return known->second;
    // Of two own elements with the same meaning, the first by name is used for both, as the line
    // above then finds it.
    if (auto own = own_.find(&element); own != own_.end()) return names_[meaning] = own->second;
    std::string name = newName(element);
    taken_.insert(name);
    names_[meaning] = name;
    // describe() has run by now, so the lines of blocks that this one makes stand before its own.
    added_.push_back(name + " = " + meaning);
    return name;
}

// "jellyBlockView, lifeCount=3": by the built-in element with its view, or else by its type.
std::string LevelNames::describe(const InGameModel& level, const GridObjectModel& element) {
    Fields fields = fieldsOf(level, element);
    for (const std::string& base : {element.view, element.type}) {
        auto model = base.empty() ? nullptr : LevelElements::make(base);
        // A view may belong to a built-in element of another type, whose fields would not fit.
        if (!model || model->type != element.type) continue;
        Fields before = fieldsOf(level, *model), all = fields;
        // This adds the keys that just the built-in element has; values already there stay. The
        // loop then also sees fields that the element lacks.
        all.insert(before.begin(), before.end());
        std::string text = base;
        bool isSaid = true;
        for (auto& [key, any] : all) {
            std::string value = fields[key];
            if (value == before[key] || (isNothing(value) && isNothing(before[key]))) continue;
            auto& known = engine::Type::of(*model).fields();
            auto field = std::ranges::find_if(known, [&](auto* one) { return one->tag(modelField) == key; });
            // A field that the built-in element's class doesn't have can't be set in the text, so
            // this base fails and the next is tried.
            isSaid &= field != known.end();
            // Nothing can be written for an empty value, so a number or a switch gets "0". Texts
            // and lists have no such word, and the base fails.
            if (value.empty() && isSaid) { // the element lacks the field, or has nothing in it
                isSaid = (*field)->type().kind != FieldKind::Text && (*field)->type().kind != FieldKind::List;
                value = "0";
            }
            // The value must come back unchanged when the line is read: commas and "=" divide the
            // fields, " #" begins a comment, and spaces at the ends are trimmed.
            isSaid &= value == Text::trim(value) && value.find_first_of(",=\n") == value.npos &&
                      value.find(" #") == value.npos;
            text += ", " + key + "=" + value;
        }
        if (isSaid) return text;
    }
    throw Error("there is no word for the element " + (element.view.empty() ? element.type : element.view));
}

LevelNames::Fields LevelNames::fieldsOf(const InGameModel& level, const GridObjectModel& element) {
    Fields fields;
    for (const engine::Field* field : engine::Type::of(element).fields()) {
        const std::string& key = field->tag(modelField);
        if (key.empty() || key == "type" || isSaidElsewhere(element, key)) continue;
        bool namesBlocks = !field->tag(blockIds).empty();
        auto say = [&](int id) {
            // Ids hold just within this level's bank, so a block is written by its name. A number
            // without a block there stays a number.
            if (!namesBlocks || !level.getBlockModelByID(id)) return std::to_string(id);
            // A block that makes itself, directly or through others, would go on without end. Five
            // steps down are allowed, and the sixth throws.
            if (depth_ > 4) throw Error("the element " + element.view + " makes itself");
            ++depth_;
            std::string name = ofBlock(level, id);
            --depth_;
            return name;
        };
        engine::Value value = field->get(element);
        std::vector<std::string> words;
        if (auto* numbers = value.peek<std::vector<int>>())
            for (int number : *numbers) words.push_back(say(number));
        else if (auto* shares = value.peek<std::vector<float>>())
            for (float share : *shares) words.push_back(Text::toText(share));
        else if (value.is<bool>())
            words = {value.as<bool>() ? "true" : "false"};
        else if (field->type().kind == FieldKind::Text)
            words = {value.as<std::string>()};
        else if (field->type().kind == FieldKind::Number)
            words = {Text::toText(value.as<double>())};
        else
            words = {say(int(value.as<int64_t>()))};
        // The parts of a list are joined by "|", because a comma would begin the next field.
        fields[key] = Text::join(words, "|");
    }
    return fields;
}

// "jelly3" for a jellyBlockView with three lives.
std::string LevelNames::newName(const GridObjectModel& element) const {
    std::string name = element.view.empty() ? element.type : element.view;
    for (std::string_view usual : {"bv_", "trv_", "ruxa_"})
        if (name.starts_with(usual)) name = name.substr(usual.size());
    // The order matters: "jellyBlockView" loses "View" first, then "Block" is at the end and goes
    // too, which leaves "jelly".
    for (std::string_view usual : {"View", "Block", "Cell"})
        if (name.ends_with(usual)) name = name.substr(0, name.size() - usual.size());
    // isalnum() needs the unsigned char, as a negative value is undefined there.
    std::erase_if(name, [](unsigned char c) { return !std::isalnum(c) && c != '_'; });
    if (name.empty()) name = "own";
    // A built-in element's name is not free either, or the text would have one word for two
    // things.
    auto isFree = [&](const std::string& one) { return !taken_.contains(one) && !LevelElements::make(one); };
    if (std::string withLives = name + std::to_string(element.lifeCount);
        element.lifeCount > 1 && isFree(withLives))
        return withLives;
    // If "jelly" is free, the loop doesn't run and the plain name is returned. Otherwise it tries
    // "jelly_2", "jelly_3" and so on, and ends with the first free one.
    for (int number = 2; !isFree(name); ++number)
        if (std::string numbered = name + "_" + std::to_string(number); isFree(numbered)) return numbered;
    return name;
}

}
