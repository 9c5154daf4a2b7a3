#include "ui/widgets/ResourceView.h"

#include "engine/base/Text.h"

namespace game {

DESCRIBE(ResourceView) {
    d.base<Scriptlet>();
    d.field("resourceName", &ResourceView::resourceName).tag("names", "resources");
    d.field("icon", &ResourceView::icon);
    d.field("countText", &ResourceView::countText);
    d.field("labelTemplate", &ResourceView::labelTemplate);
}

void ResourceView::setResourceCount(int count) {
    resourceCount_ = count;
    if (countText)
        countText->text = Text::format(labelTemplate.empty() ? "{0}" : labelTemplate, std::abs(count));
}

void ResourceView::hide() {
    if (auto animator = node()->get<Animator>()) animator->setBool("hide", true);
}

}
