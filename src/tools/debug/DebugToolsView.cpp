#include "tools/debug/DebugToolsView.h"

#include "core/log/DebugConsole.h"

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
    tab->closeTab();
    return tab;
}

void DebugToolsView::onLateFrame() {
    float page = 0;
    for (auto& tab : toolTabs_) page = std::max(page, tab->height());
    if (panel && panel->sizeDelta().y != page + frame)
        panel->setSizeDelta({panel->sizeDelta().x, page + frame});
}

void DebugToolsView::onTabOpened(const Ref<ToolTab>& opened) {
    for (auto& tab : toolTabs_)
        if (tab != opened) tab->closeTab();
}

}
