/*
 * Lists the resource timers as lines of text, one below the other, read anew from the controller
 * at each onGui() call. Without a controller it draws nothing.
 */
#include "data/resources/ResourceTimerWidget.h"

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
    auto controller = D::I<BaseResourcesController>();
    if (!controller) return;
    float y = top;
    for (auto& timer : controller->ResourceTimers()) {
        auto& resource = *timer->ResourceUserData();
        Gui::label({left, y, width, height},
                   Text::format("{0}: value:{1} timesToUp_byTimer:{2}(byField:{3}) period:{4} delta:{5}",
                                resource.Resource()->Name(), resource.Value(), timer->TimeToRestore(),
                                resource.TimeToRestore(), resource.RestorePeriod(),
                                resource.RestoreDeltaValue()));
        // With top 10 and height 20 the lines begin at 10, 30 and 50.
        y += height;
    }
}

}
