/*
 * Puts a resource's amount on a label and writes spans of time in units. The two derived views add
 * their keys to those of VexelUIResourceView. For an infinite resource getAmountStr makes the
 * text; updateLabelView spaces the digits and does nothing without a label.
 */
#include "goods/views/VexelUIResourceView.h"

#include "core/i18n/Localization.h"
#include "core/steplets/TimeUtils.h"
#include "engine/base/Text.h"
#include "ui/view/AnimatableLabel.h"

namespace game {

DESCRIBE(VexelUIResourceView) {
    d.base<ResourceView>();
    d.field("_countText", &VexelUIResourceView::countText);
    d.field("spaceFor", &VexelUIResourceView::spaceFor);
}
DESCRIBE(FactorResourceView) {
    d.base<VexelUIResourceView>();
    d.field("factor", &FactorResourceView::factor);
}
DESCRIBE(VexelUIInfiniteResourceView) {
    d.base<VexelUIResourceView>();
    d.field("daysLocalizationKey", &VexelUIInfiniteResourceView::daysLocalizationKey);
    d.field("hoursLocalizationKey", &VexelUIInfiniteResourceView::hoursLocalizationKey);
    d.field("minutesLocalizationKey", &VexelUIInfiniteResourceView::minutesLocalizationKey);
    d.field("secondsLocalizationKey", &VexelUIInfiniteResourceView::secondsLocalizationKey);
}

void VexelUIResourceView::updateLabelView(const std::string& text) {
    if (countText) countText->text = AnimatableLabel::spaced(text, spaceFor);
}

// Takes the largest unit that fits and calls itself with the rest, until less than a minute
// remains, which is dropped: 5400 gives 1 hour and then 30 minutes, 90 gives 1 minute, 45 gives 45
// seconds.
std::string VexelUIInfiniteResourceView::getAmountStr(float amount) const {
    if (!useLabelTemplate) return VexelUIResourceView::getAmountStr(amount);
    const std::pair<int, const std::string*> units[] = {{TimeUtils::daySeconds, &daysLocalizationKey},
                                                        {TimeUtils::hourSeconds, &hoursLocalizationKey},
                                                        {TimeUtils::minuteSeconds, &minutesLocalizationKey},
                                                        {1, &secondsLocalizationKey}};
    // Rounds before a unit is chosen, so 59.6 counts as a full minute.
    long seconds = std::lrint(amount);
    // The last unit matches whatever is left, even 0, so unit can be dereferenced.
    auto unit =
        std::ranges::find_if(units, [=](auto& one) { return seconds >= one.first || one.first == 1; });
    std::string text = Text::format(shownTemplate(), seconds / unit->first,
                                    localizeLabelTemplate ? Localization::get(*unit->second) : std::string());
    long rest = seconds % unit->first;
    return rest < TimeUtils::minuteSeconds ? text : text + " " + getAmountStr(float(rest));
}

}
