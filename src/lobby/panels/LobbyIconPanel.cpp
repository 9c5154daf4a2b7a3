#include "lobby/panels/LobbyIconPanel.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(LobbyIconPanel) {
    d.base<AbstractLobbyIconPanel>();
    d.field("panelCapacity", &LobbyIconPanel::panelCapacity);
    d.field("scrollView", &LobbyIconPanel::scrollView);
    d.field("more", &LobbyIconPanel::more);
}

void LobbyIconPanel::onFrame() {
    auto view = scrollView->node()->get<UiRect>();
    if (!view) return;
    Rect seen = view->rect();
    constexpr float smallest = 0.85f;
    float room = seen.height / scrollView->content->size().y,
          scale = room > smallest ? std::min(room, 1.f) : 1;
    scrollView->content->node()->setLocalScale({scale, scale, 1});
    if (!scrollView->hasRoom()) scrollView->content->setAnchoredPosition({}); // or nobody could bring it back
    bool isMoreBelow = false;
    for (auto& icon : scrollView->content->node()->allInChildren<BaseLobbyIcon>()) {
        float half = 44 * scale; // of an icon with what stands below it
        float y = scrollView->node()->toLocal(icon->node()->position()).y;
        float cut = std::max(seen.min().y - (y - half), y + half - seen.max().y);
        auto group = icon->node()->get<CanvasGroup>();
        if (!group) group = icon->node()->add<CanvasGroup>();
        group->alpha = std::clamp(1 - cut / half, 0.f, 1.f);
        group->takesTouches = group->alpha > 0;
        isMoreBelow |= y < seen.min().y;
    }
    if (more) more->setActive(isMoreBelow);
}

}
