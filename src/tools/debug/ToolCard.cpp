/*
 * Fills a card with a copy of a tool and counts the copy's direct children as rows, by which
 * ToolTab weighs its columns.
 */
#include "tools/debug/ToolCard.h"

namespace game {

DESCRIBE(ToolCard) {
    d.base<Scriptlet>();
    d.field("title", &ToolCard::title);
    d.field("place", &ToolCard::place);
}

void ToolCard::put(const Ref<SceneNode>& blueprint) {
    auto tool = instantiate(blueprint, place);
    tool->name = blueprint->name;
    if (title) title->text = tool->name;
    rows_ = int(tool->children().size());
}

}
