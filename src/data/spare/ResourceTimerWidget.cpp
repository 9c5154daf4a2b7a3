/*
 * Draws one label for each resource timer of the controller, straight from the live values, so
 * nothing is kept between two calls.
 */
#include "data/spare/ResourceTimerWidget.h"

#include "core/registry/ComponentProvider.h"
#include "data/resources/BaseResourcesController.h"
#include "engine/ui/Gui.h"

namespace game {

DESCRIBE(ResourceTimerWidget) {
    using W = ResourceTimerWidget;
    d.base<Scriptlet>();
    d.field("left", &W::left);
    d.field("top", &W::top);
    d.field("width", &W::width);
    d.field("height", &W::height);
}

void ResourceTimerWidget::onGui() {
    auto controller = D::i<BaseResourcesController>();
    // Without a registered controller nothing is drawn.
    if (!controller) return;
    // A local copy moves down, so `top` stays put: with the defaults the lines start at 10, 34,
    // 58.
    float y = top;
    for (auto& timer : controller->resourceTimers()) {
        auto& resource = *timer->resourceUserData();
        Gui::label({left, y, width, height},
                   Text::format("{0}: value:{1} timesToUp_byTimer:{2}(byField:{3}) period:{4} delta:{5}",
                                resource.resource()->name(), resource.value(), timer->timeToRestore(),
                                resource.timeToRestore(), resource.restorePeriod(),
                                resource.restoreDeltaValue()));
        y += height;
    }
}

}
