/*
 * Keeps a row of tabs in which opening one closes the others, and sizes the panel to the open
 * page. addTab() copies the template, subscribes to the tab's event and narrows the row; a tab
 * that raises tabOpened lands in onTabOpened(), which closes the rest. Every late frame arrange()
 * lays out the groups, takes the height of the open page and hands it to fit().
 */
#include "tools/debug/DebugToolsView.h"

#include "core/log/DebugConsole.h"
#include "engine/ui/Layout.h"

namespace game {

DESCRIBE(DebugToolsView) {
    d.base<Scriptlet>();
    d.field("tabParent", &DebugToolsView::tabParent);
    d.field("toolTabTemplate", &DebugToolsView::toolTabTemplate);
    d.field("panel", &DebugToolsView::panel);
    d.field("frame", &DebugToolsView::frame);
    d.field("toolTabs", &DebugToolsView::toolTabs_);
}

void DebugToolsView::onCreate() {
    // The template itself stays hidden; setUp() turns each copy on again.
    if (toolTabTemplate) toolTabTemplate->node()->setActive(false);
    for (auto& tab : toolTabs_) tab->tabOpened.add({this, &DebugToolsView::onTabOpened});
}

Ref<ToolTab> DebugToolsView::addTab(const std::string& category) {
    auto known = std::ranges::find_if(toolTabs_, [&](auto& tab) { return tab->category() == category; });
    if (known != toolTabs_.end()) return *known;
    if (!toolTabTemplate) {
        DebugConsole::log("DebugToolsView instantiate of null");
        return {};
    }
    auto tab = instantiate(toolTabTemplate->node(), tabParent)->get<ToolTab>()->setUp(category);
    if (!tab) return {};
    tab->tabOpened.add({this, &DebugToolsView::onTabOpened});
    toolTabs_.push_back(tab);
    // A new tab starts closed. closeTab() raises no event, so the tab that is open stays open.
    tab->closeTab();
    shareWidth();
    return tab;
}

void DebugToolsView::shareWidth() {
    constexpr float pitch = 72, cross = 34; // at the end of the row
    auto row = tabParent->get<UiRect>();
    if (!row) return;
    // Divides by the number of tabs, so the new one must be in toolTabs_ already. A row of 394
    // with 5 tabs gives 360 / 5 = 72, less 2 is 70; with 10 tabs each gets 34.
    float width = std::min(pitch, (row->size().x - cross) / float(toolTabs_.size())) - 2;
    for (auto& tab : toolTabs_)
        if (auto place = tab->node()->get<UiRect>()) place->setSizeDelta({width, place->sizeDelta().y});
}

// From the inside out: all stands in its place in the first picture.
void DebugToolsView::arrange() {
    auto groups = node()->allInChildren<LayoutGroup>();
    for (size_t i = groups.size(); i-- > 0;) groups[i]->arrange();
    float page = 0;
    // Closed tabs answer 0, so the greatest height is that of the open page.
    for (auto& tab : toolTabs_) page = std::max(page, tab->height());
    if (panel) fit(page + frame);
}

// One that is higher than the screen is seen as a whole, only smaller.
void DebugToolsView::fit(float height) {
    constexpr float edges = 30;
    if (panel->sizeDelta().y != height) panel->setSizeDelta({panel->sizeDelta().x, height});
    auto outer = panel->node()->parent();
    auto screen = outer ? outer->get<UiRect>() : nullptr;
    // Only ever shrinks: a screen of 1000 and a panel of 1940 give 970 / 1940 = 0.5, while a panel
    // of 500 stays at 1.
    float scale = screen ? std::min(1.f, (screen->size().y - edges) / height) : 1;
    if (panel->node()->localScale().x != scale) panel->node()->setLocalScale({scale, scale, 1});
}

void DebugToolsView::onTabOpened(const Ref<ToolTab>& opened) {
    for (auto& tab : toolTabs_)
        if (tab != opened) tab->closeTab();
}

}
