/*
 * Turns a resource count into label text: a new count runs the change hook, which formats the
 * absolute amount, through the template if one is used, and passes the string on to
 * updateLabelView.
 */
#include "ui/widgets/ResourceView.h"

#include "core/i18n/Localization.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(ResourceView) {
    d.base<AbstractResourceView>();
    d.field("resourceName", &ResourceView::resourceName).tag("names", "resources");
    d.field("icon", &ResourceView::icon);
    d.field("useLabelTemplate", &ResourceView::useLabelTemplate);
    d.field("localizeLabelTemplate", &ResourceView::localizeLabelTemplate);
    d.field("labelTemplate", &ResourceView::labelTemplate);
}

void ResourceView::setResourceCount(int count) {
    resourceCount_ = count;
    onResourceCountChanged();
}

std::string ResourceView::shownTemplate() const {
    return localizeLabelTemplate ? Localization::get(labelTemplate) : labelTemplate;
}

// lrint rounds to the nearest whole number and, in the default rounding mode, sends halves to the
// even neighbour: 2.5 gives "2", 3.5 gives "4".
std::string ResourceView::getAmountStr(float amount) const {
    std::string number = std::to_string(std::lrint(amount));
    return useLabelTemplate ? Text::format(shownTemplate(), number) : number;
}

void ResourceView::hide() {
    if (auto animator = node()->get<Animator>()) animator->setBool("hide", true);
}

}
