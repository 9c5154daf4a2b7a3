/*
 * Runs one tab: its button, its colour and a page copied from contentTemplate. setUp() has to come
 * first, since it makes content_, which addTool() fills and openTab() and closeTab() show and
 * hide. openTab() leaves the other tabs alone and raises tabOpened, on which DebugToolsView closes
 * them.
 */
#include "tools/debug/ToolTab.h"

#include "core/log/DebugConsole.h"
#include "tools/debug/ToolCard.h"

namespace game {

DESCRIBE(ToolTab) {
    d.base<Scriptlet>();
    d.field("tabName", &ToolTab::tabName);
    d.field("tabButton", &ToolTab::tabButton);
    d.field("selfImage", &ToolTab::selfImage);
    d.field("contentTemplate", &ToolTab::contentTemplate);
    d.field("contentParent", &ToolTab::contentParent);
    d.field("toolWrapper", &ToolTab::toolWrapper);
    d.field("openedColor", &ToolTab::openedColor);
    d.field("closedColor", &ToolTab::closedColor);
}

static void complain() { DebugConsole::log("ToolTab instantiate of null"); }

void ToolTab::onStart() {
    if (tabButton) tabButton->onClick.add({this, &ToolTab::openTab});
}

Ref<ToolTab> ToolTab::setUp(const std::string& category) {
    // The template was switched off by DebugToolsView, so its copy has to be turned on.
    node()->setActive(true);
    if (!contentTemplate) {
        complain();
        return {};
    }
    content_ = instantiate(contentTemplate, contentParent);
    category_ = content_->name = node()->name = category;
    if (tabName) tabName->text = category;
    return this;
}

void ToolTab::openTab() {
    if (content_) content_->setActive(true);
    if (selfImage) selfImage->colour = openedColor;
    tabOpened.raise(this);
}

void ToolTab::closeTab() {
    if (content_) content_->setActive(false);
    if (selfImage) selfImage->colour = closedColor;
}

void ToolTab::addTool(const Ref<SceneNode>& blueprint) {
    if (!blueprint || !content_) return complain();
    auto card = instantiate(toolWrapper, shortestColumn());
    card->get<ToolCard>()->put(blueprint);
    card->setActive(true);
}

// The tallest column decides: columns of 300 and 420 give 420.
float ToolTab::height() const {
    float most = 0;
    if (content_ && content_->isActive())
        for (auto* column : content_->children()) most = std::max(most, column->get<UiRect>()->size().y);
    return most;
}

Ref<SceneNode> ToolTab::shortestColumn() const {
    auto heightOf = [](const Ref<SceneNode>& column) {
        int rows = 0; // a title counts as one
        // Rows are counted instead of measured, and inactive cards too, so it also works while the
        // page is closed. Cards with 3 rows and 1 row make 4 + 2 = 6.
        for (auto& card : column->allInChildren<ToolCard>(Inactive::Include)) rows += card->rows() + 1;
        return rows;
    };
    // Stands in until the first column replaces it; a page without columns takes the card itself.
    // On a tie the earlier column stays: 6 and 4 pick the second, 4 and 4 the first.
    Ref<SceneNode> shortest = content_;
    for (auto* column : content_->children())
        if (shortest == content_ || heightOf(column) < heightOf(shortest)) shortest = column;
    return shortest;
}

}
