// For how long a product makes something unlimited: "2 hours". Empty for all others.
#pragma once

#include "engine/ui/Label.h"
#include "goods/products/ProductControllerComponent.h"

namespace game {

class DateViewProductControllerComponent : public ProductControllerComponent {
public:
    std::vector<Ref<Label>> dateLabels;
    // The labels' own texts say how it is written: "{0}" is the amount, "{1}" the unit.
    bool useTemplate = false, localize = false;

    void onCreate() override;
    static void describe(Describe<DateViewProductControllerComponent>&);

protected:
    void onProductModelChanged(Sender sender, const Product& previous) override;

private:
    std::vector<std::string> originalLabelTemplates_;
};

}
