/*
 * Fills a drop-down with the choices of an act's argument, and does acts after putting the
 * controls' values in place of {list} and {field}.
 */
#include "tools/debug/ActRow.h"

#include "engine/base/Text.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(ActRow) {
    d.base<Scriptlet>();
    d.field("list", &ActRow::list);
    d.field("field", &ActRow::field);
    d.field("listOf", &ActRow::listOf);
    d.call("DoActs", &ActRow::doActs);
}

void ActRow::onEnable() {
    if (!list || listOf.empty()) return;
    auto words = Text::split(listOf, " ");
    // Needs two words in listOf, the act and then the argument, parted by a space.
    for (auto& act : Act::all())
        for (auto& argument : act->arguments())
            if (act->name == words[0] && argument.name == words[1] && argument.choices)
                list->options = argument.choices();
    // A choice made earlier is kept when the row is enabled again.
    if (list->value() < 0 && !list->options.empty()) list->setValue(0);
}

void ActRow::doActs(const std::string& acts) {
    std::string text = acts;
    // Returns true when the place isn't in the text or its word isn't empty, so an empty field
    // stops only those acts that mention it.
    auto put = [&](const std::string& place, const std::string& word) {
        size_t at = text.find(place);
        if (at == text.npos) return true;
        text.replace(at, place.size(), ToolHand::quoted(word));
        return !word.empty();
    };
    bool isFilled = put("{list}", list ? list->chosen() : "");
    if (put("{field}", field ? field->text() : "") && isFilled) ToolHand::doActs(text);
}

}
