/*
 * Turns the widgets that a tool refers to into words and back. fieldsOf() picks the references,
 * and the three public methods walk its list in the same order, so that words read from one tool
 * fit the same widgets of another of its class.
 */
#include "tools/debug/ToolWords.h"

#include "engine/base/Type.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"

namespace game {

// Where the tool refers to them.
static std::vector<const Field*> fieldsOf(const BaseDebugComponent& tool) {
    std::vector<const Field*> fields;
    for (auto* field : Type::of(tool).fields()) {
        if (field->type().kind != FieldKind::Reference) continue;
        auto* type = &field->type().type();
        // The declared type has to be exactly one of the three; a reference to a derived type is
        // passed over.
        if (type == &Type::of<InputField>() || type == &Type::of<DropDown>() || type == &Type::of<Toggle>())
            fields.push_back(field);
    }
    return fields;
}

static Object* widgetAt(const Field& field, BaseDebugComponent& tool) {
    return field.type().target(field.place(static_cast<Described*>(&tool)));
}

std::vector<std::string> ToolWords::of(BaseDebugComponent& tool) {
    std::vector<std::string> words;
    for (auto* field : fieldsOf(tool)) {
        auto* widget = widgetAt(*field, tool);
        // An empty reference fails all three casts and so adds no word.
        if (auto* input = dynamic_cast<InputField*>(widget)) words.push_back(input->text());
        if (auto* list = dynamic_cast<DropDown*>(widget)) words.push_back(list->chosen());
        if (auto* box = dynamic_cast<Toggle*>(widget)) words.push_back(box->isOn() ? "on" : "off");
    }
    return words;
}

static void choose(DropDown& list, const std::string& word) {
    auto place = std::ranges::find(list.options, word);
    // A word that the list doesn't offer is added at its end: with options a and b, the word c
    // becomes the third and is chosen as 2.
    if (place == list.options.end()) place = list.options.insert(place, word);
    list.setValue(int(place - list.options.begin()));
}

void ToolWords::put(BaseDebugComponent& tool, const std::vector<std::string>& words) {
    auto word = words.begin();
    for (auto* field : fieldsOf(tool)) {
        // With fewer words than widgets, the remaining widgets keep what they hold.
        if (word == words.end()) return;
        auto* widget = widgetAt(*field, tool);
        // A missing widget uses up no word, just as it gives none in of(); otherwise all later
        // words would shift by one.
        if (!widget) continue;
        if (auto* input = dynamic_cast<InputField*>(widget)) input->setText(*word);
        if (auto* list = dynamic_cast<DropDown*>(widget)) choose(*list, *word);
        // Any word other than "on" switches the box off.
        if (auto* box = dynamic_cast<Toggle*>(widget)) box->setOn(*word == "on");
        ++word;
    }
}

// Gives each empty reference a widget of its declared type on a new node below the tool, named
// after the field. References that are set stay as they are.
void ToolWords::makeMissing(BaseDebugComponent& tool) {
    for (auto* field : fieldsOf(tool))
        if (!widgetAt(*field, tool))
            field->type().refer(field->place(static_cast<Described*>(&tool)),
                                SceneNode::create(field->name(), tool.node())->add(field->type().type()));
}

}
