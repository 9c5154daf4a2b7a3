// Writes the amount on a label.
#pragma once

#include "engine/ui/Label.h"
#include "ui/widgets/ResourceView.h"

namespace game {

class VexelUIResourceView : public ResourceView {
public:
    Ref<Label> countText; // may be missing
    // Digits between two blanks, counted from the end: 3 makes 1 234 567 of a million. 0: none.
    int spaceFor = 0;

    static void describe(Describe<VexelUIResourceView>&);

protected:
    void updateLabelView(const std::string& text) override;
};

// What one of the resource is worth in others, or in points.
class FactorResourceView : public VexelUIResourceView {
public:
    float factor = 1;

    static void describe(Describe<FactorResourceView>&);

protected:
    float getResourceAmount() const override { return VexelUIResourceView::getResourceAmount() * factor; }
};

// As much as the player likes, for so many seconds: "1 h 30 min". The template has {0} for the number of a unit, {1} for its name.
class VexelUIInfiniteResourceView : public VexelUIResourceView {
public:
    std::string daysLocalizationKey = "days_icon", hoursLocalizationKey = "hours_icon",
                minutesLocalizationKey = "minutes_icon", secondsLocalizationKey = "seconds_icon";

    static void describe(Describe<VexelUIInfiniteResourceView>&);

protected:
    std::string getAmountStr(float amount) const override;
};

}
