/*
 * Each frame takes the pending news, removes the notices that are over, adjusts the layout to a
 * conversation and then adds a copy of the box for each new log. An entry of notices_ ties a log
 * to its copy and its end time, so a notice leaves the list and the scene together.
 */
#include "ui/view/ToastView.h"

#include "core/ports/IDialogueController.h"
#include "core/registry/ComponentProvider.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"

namespace game {

DESCRIBE(ToastView) {
    d.base<Scriptlet>();
    d.field("box", &ToastView::box);
    d.field("talkHeight", &ToastView::talkHeight);
}

void ToastView::onFrame() {
    Toast::News news = Toast::takeNews();
    auto drop = [this](auto isOver) {
        std::erase_if(notices_, [&](const Notice& notice) {
            if (!isOver(notice)) return false;
            destroy(notice.box);
            return true;
        });
    };
    // Runs before the new logs are added, so a kill touches only notices from earlier frames.
    drop([&](const Notice& notice) {
        return notice.end < Time::unscaled() || std::ranges::count(news.logsToKill, notice.log.toastID);
    });
    auto talks = D::i<IDialogueController>();
    if (auto layout = node()->get<LayoutGroup>())
        layout->padding[1] = talks && talks->isConversationActive() ? talkHeight : 0;
    static const Colour colours[]{{1, 1, 1}, {1, 0.9f, 0.5f}, {1, 0.65f, 0.62f}}; // by level
    for (auto& log : news.newLogs) {
        // The new copy replaces the old one, so the notice moves up and its time starts anew.
        drop([&](const Notice& notice) { return notice.log.message == log.message; }); // says it once
        auto copy = instantiate(box, node());
        auto label = copy->inChildren<Label>(Inactive::Include);
        label->text = log.message;
        // The level is the index, so it must stay within 0 to 2.
        label->colour = colours[int(log.level)];
        copy->toFirst();
        copy->setActive(true);
        notices_.push_back({log, Time::unscaled() + log.duration, copy});
    }
}

}
