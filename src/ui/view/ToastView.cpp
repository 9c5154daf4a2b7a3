#include "ui/view/ToastView.h"

#include "core/ports/Toast.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"

namespace game {

DESCRIBE(ToastView) {
    d.base<Scriptlet>();
    d.field("box", &ToastView::box);
}

void ToastView::onFrame() {
    Toast::News news = Toast::TakeNews();
    std::erase_if(notices_, [&](const Notice& notice) {
        bool isOver = notice.end < Time::unscaled() || std::ranges::count(news.logsToKill, notice.id);
        if (isOver) destroy(notice.box);
        return isOver;
    });
    static const Colour colours[]{{1, 1, 1}, {1, 0.9f, 0.5f}, {1, 0.65f, 0.62f}}; // by level
    for (auto& log : news.newLogs) {
        auto copy = instantiate(box, node());
        auto label = copy->inChildren<Label>(Inactive::Include);
        label->text = log.Message;
        label->colour = colours[int(log.Level)];
        copy->toFirst();
        copy->setActive(true);
        notices_.push_back({log.ToastID, Time::unscaled() + log.Duration, copy});
    }
}

}
