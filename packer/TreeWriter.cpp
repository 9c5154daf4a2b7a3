/*
 * Turns a Tree into packed Data and resolves paths between nodes into numbers. The constructor
 * numbers the whole tree first, because a reference may point to a node that is written later.
 * write then goes down the tree, keeping in node_ and top_ where the present field stands; follow,
 * error and the overrides reference and receiver depend on these two. A component is referred to
 * by its node's number and its index among that node's parts.
 */
#include "packer/TreeWriter.h"

#include "core/util/StringTools.h"
#include "engine/base/Text.h"
#include "engine/scene/SceneNode.h"

namespace packer {

using engine::SceneNode;
using engine::Text;

// Numbers run from 0, a parent before its children and these in their order, which is also the
// order in which write visits them. The top of a scene takes no number.
void TreeWriter::count(Tree& node) {
    if (node.isNode) node.number = nodes_++;
    for (auto& child : node.children) count(*child);
}

void TreeWriter::error(const Place& place, const std::string& text) const {
    work.errorInTree(place, text, node_->path());
}

Data TreeWriter::write(const Tree& node, int layer) {
    // The node's own fields, by the names that authors give them.
    static const std::map<std::string, std::string> fields{{"tag", "tag"},
                                                           {"active", "active"},
                                                           {"position", "localPosition"},
                                                           {"rotation", "localEuler"},
                                                           {"scale", "localScale"}};
    // Writing a child moves node_ on and nothing sets it back, so settings and parts must be
    // written before the children.
    node_ = &node;
    Data result = Data::Map();
    result.add("node", node.name);
    for (auto& [key, given] : node.settings) {
        // The node's own layer replaces the inherited one for itself and for its children, which
        // get `layer` passed on below. Layer 0 is not written.
        if (key == "layer")
            layer = layerNamed(given);
        else
            result.add(key, value(given, Type::of<SceneNode>().field(fields.at(key))->type()));
    }
    if (layer) result.add("layer", layer);
    if (!node.parts.empty()) {
        Data& parts = result.add("parts", Data::Map());
        // The order is that of node.parts, since firstPart refers to parts by their index there. A
        // part of an unknown type is reported but still added, with an empty map.
        for (const Tree::Part& part : node.parts) parts.add(part.type, writePart(part));
    }
    if (!node.children.empty()) {
        Data& children = result.add("children", Data::List());
        for (auto& child : node.children) children.add(write(*child, layer));
    }
    return result;
}

// An unknown name is reported and gives 0, so writing can go on; so does a layer whose value isn't
// a number.
int TreeWriter::layerNamed(const Source& name) {
    const Source* number = project("layers").find(name.word);
    if (!number) error(name.place, "the project has no layer " + name.word);
    return number ? Text::parse<int>(number->word).value_or(0) : 0;
}

Data TreeWriter::writePart(const Tree::Part& part) {
    Data result = Data::Map();
    const Type* type = work.findType(part.type);
    // A part must be a kind of Scriptlet that can be made; the null test has to come first.
    if (!type || !type->isA(Type::of<engine::Scriptlet>()) || !type->canMake()) {
        std::vector<std::string> components;
        for (auto* known : Type::of<engine::Scriptlet>().subtypes()) components.push_back(known->name());
        error(part.place,
              "there is no component " + part.type + game::StringTools::didYouMean(part.type, components));
        return result;
    }
    for (auto& [name, place, given, top] : part.fields) {
        // Set anew for each field: a part from a template may hold fields of the template and of
        // the file that uses it, and / means a different top in each.
        top_ = top;
        auto* field = type->field(name);
        if (!field) {
            refuseField(*type, name, place);
            continue;
        }
        result.add(name, value(given, field->type()));
        checkCount(given, *field);
        if (auto& list = field->tag("names"); !list.empty()) checkNames(given, list);
    }
    return result;
}

// A relative path starts at the part, one step below its node. So ../Next is the child Next of the
// part's own node, and ../../Shop is a sibling of that node. A path with / starts at top_ instead.
const Tree* TreeWriter::follow(const Source& path, std::string_view steps) const {
    bool fromTop = steps.starts_with('/');
    const Tree* at = fromTop ? top_ : nullptr; // null: still at the part, below its node
    for (const std::string& step : Text::split(steps.substr(fromTop), "/")) {
        // From the part itself only .. leads on, to node_; a name there finds nothing.
        const Tree* next = step != ".." ? at ? at->child(step) : nullptr : at ? at->parent : node_;
        // The way up ends below the top of a scene, which is no node. A path with / may still
        // start from that top.
        if (!next || (!next->isNode && step == "..")) {
            error(path.place,
                  path.word + " leads nowhere" + (at ? ": " + at->path() + " has no " + step : ""));
            return nullptr;
        }
        at = next;
    }
    return at;
}

// A reference to the first component that fits; nothing when there is none.
Data TreeWriter::firstPart(const Tree& node, const std::function<bool(const Type&)>& fits) {
    // Parts of unknown type are passed over but counted, so the index stays that in node.parts.
    for (size_t i = 0; i < node.parts.size(); ++i) {
        const Type* type = work.findType(node.parts[i].type);
        if (type && fits(*type)) return Data::List{node.number, i};
    }
    return {};
}

Data TreeWriter::reference(const Source& path, const Type& wanted) {
    // Other words are no paths between nodes and go to the base class.
    if (!path.word.starts_with("..") && !path.word.starts_with('/'))
        return FieldWriter::reference(path, wanted);
    size_t colon = path.word.rfind(':');
    // ../Next:Button splits into the steps ../Next and the part Button. Without a colon rfind
    // gives npos, and substr then takes the whole path.
    const Tree* node = follow(path, std::string_view(path.word).substr(0, colon));
    if (!node) return {};
    std::string part = colon == std::string::npos ? "" : path.word.substr(colon + 1);
    // When no part is named and a node itself fits the wanted type, the reference is the node's
    // number alone; otherwise it is a pair of node and part.
    if (part.empty() && (Type::of<SceneNode>().isA(wanted) || &wanted == &Type::of<engine::Object>()))
        return Data::List{node->number};
    Data found = firstPart(*node, [&](const Type& type) {
        return (part.empty() || type.name() == part) &&
               (type.isA(wanted) || &wanted == &Type::of<engine::Object>());
    });
    if (!found) error(path.place, node->path() + " has no " + (part.empty() ? wanted.name() : part));
    return found;
}

// The nearest node above that has it, or else what this one has.
std::string TreeWriter::whereInstead(const Tree& node, const std::string& operation) const {
    std::vector<std::string> others;
    // Starts at the node itself: if the path named one part, another part of the same node may
    // have the operation. Only this node's operations are gathered for the suggestion.
    for (const Tree* at = &node; at; at = at->parent)
        for (const Tree::Part& part : at->parts) {
            const Type* type = work.findType(part.type);
            if (type && type->operation(operation)) return ", but " + at->path() + " has it";
            if (type && at == &node) std::ranges::copy(type->operationNames(), std::back_inserter(others));
        }
    return game::StringTools::didYouMean(operation, others);
}

// Takes paths like those of reference, but a part fits by having the operation, whatever its type.
// With no part named, the first one that has it is taken.
Data TreeWriter::receiver(const Source& path, const std::string& operation) {
    size_t colon = path.word.rfind(':');
    const Tree* node = follow(path, std::string_view(path.word).substr(0, colon));
    if (!node) return {};
    std::string part = colon == std::string::npos ? "" : path.word.substr(colon + 1);
    Data found = firstPart(*node, [&](const Type& type) {
        return (part.empty() || type.name() == part) && type.operation(operation);
    });
    if (!found)
        error(path.place, "nothing on " + node->path() + " has the operation " + operation +
                              whereInstead(*node, operation));
    return found;
}

}
