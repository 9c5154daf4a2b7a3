#include "ui/widgets/TrackingResourceView.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/TimeSpanUtil.h"
#include "data/resources/BaseResourcesController.h"

namespace game {

DESCRIBE(TrackingResourceView) {
    d.base<Scriptlet>();
    d.field("resourceName", &TrackingResourceView::resourceName);
    d.field("resourceValueLabel", &TrackingResourceView::resourceValueLabel);
    d.field("timeLabel", &TrackingResourceView::timeLabel);
    d.field("icon", &TrackingResourceView::icon);
    d.field("infiniteSprite", &TrackingResourceView::infiniteSprite);
}

void TrackingResourceView::onFrame() {
    auto resources = D::i<BaseResourcesController>();
    auto resource = resources ? resources->getResourceUserData(resourceName) : nullptr;
    if (!resource || isFrozen_) return;
    if (timeLabel) timeLabel->text = time(*resource);
    if (infiniteSprite) {
        infiniteSprite->setActive(resource->isInfinited());
        resourceValueLabel->node()->setActive(!resource->isInfinited());
    }
    if (int amount = resource->value() + resource->waitingChange - onTheWay_; amount != shown_)
        showAmount(amount);
}

void TrackingResourceView::showAmount(int amount) {
    bool isNew = shown_ < 0;
    bool isMore = amount > shown_;
    double seconds = isNew ? 0 : std::min(0.6, 0.05 * std::abs(amount - shown_));
    resourceValueLabel->animateCounter(isNew ? amount : shown_, amount, seconds);
    if (!isNew && isMore && icon) Tween::scale(icon, 1, 0.3).from(1.35f).ease(Ease::OutBack).realTime();
    shown_ = amount;
}

std::string TrackingResourceView::time(const ResourceUserData& resource) const {
    if (resource.isInfinited()) return TimeSpanUtil::getDateLabel(resource.infiniteExpireTime(), true);
    if (!resource.isRegenerationRequired()) return Localization::get("full");
    return TimeSpanUtil::getDateLabel(std::max(1, resource.timeToRestore()));
}

}
