/*
 * Looks in the product's modifications for the one that grants unlimited use, and writes its
 * duration into all the labels. The labels' own texts are saved in onCreate(), because the first
 * product overwrites them and they may serve as templates for each later one.
 */
#include "goods/spare/DateViewProductControllerComponent.h"

#include "core/i18n/Localization.h"
#include "core/steplets/TimeSpanUtil.h"
#include "data/resources/ResourceUserData.h"

namespace game {

DESCRIBE(DateViewProductControllerComponent) {
    d.base<ProductControllerComponent>();
    d.field("_dateLabels", &DateViewProductControllerComponent::dateLabels);
    d.field("_useTemplate", &DateViewProductControllerComponent::useTemplate);
    d.field("_localize", &DateViewProductControllerComponent::localize);
}

void DateViewProductControllerComponent::onCreate() {
    // Entry i belongs to dateLabels[i], so the labels must not be added to or reordered
    // afterwards.
    for (auto& label : dateLabels)
        originalLabelTemplates_.push_back(localize ? Localization::get(label->text) : label->text);
}

static int unlimitedSeconds(const UDModifications& goods) {
    // Only the first such modification counts; durations aren't added up.
    auto unlimited =
        std::ranges::find(goods, ResourceUserData::infiniteUntilFieldName, &UDModification::field_name);
    if (unlimited == goods.end()) return 0;
    auto& change = (*unlimited)->change;
    // A set value goes before a delta: with no value and a delta of 7200 the result is 7200, and
    // with neither it is 0.
    return int(change.value.value_or(change.delta.value_or(0)));
}

void DateViewProductControllerComponent::onProductModelChanged(Sender sender, const Product& previous) {
    ProductControllerComponent::onProductModelChanged(sender, previous);
    int seconds = product() ? unlimitedSeconds(product()->modifications()) : 0;
    for (size_t i = 0; i < dateLabels.size(); ++i)
        dateLabels[i]->text =
            TimeSpanUtil::getDateLabel(seconds, true, useTemplate ? originalLabelTemplates_[i] : "");
}

}
