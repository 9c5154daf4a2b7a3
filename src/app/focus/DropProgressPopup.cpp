/*
 * Sums up the contents of the products named in the arguments and shows them as one row of
 * rewards. The button tells the listeners first and closes the popup after that.
 */
#include "app/focus/DropProgressPopup.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"

namespace game {

DESCRIBE(DropProgressPopup) {
    d.base<VexelUIPopup>();
    d.field("rewards", &DropProgressPopup::rewards);
    d.call("AcceptButtonClick", &DropProgressPopup::acceptButtonClick);
}

// Of what several products hold there is one sum.
static void addTo(UDModifications& all, const UDModification& part) {
    // Entries match when entity and field are the same: 5 and 3 of one thing become a single entry
    // of 8.
    auto same = std::ranges::find_if(all, [&](auto& one) {
        return one->model_name_id == part.model_name_id && one->field_name == part.field_name;
    });
    if (same == all.end())
        all.push_back(std::make_shared<UDModification>(part));
    else
        (*same)->change.delta = (*same)->change.delta.value_or(0) + part.change.delta.value_or(0);
}

void DropProgressPopup::objectiveInit(const PopupArguments& arguments) {
    auto models = D::i<AbstractGEManager>()->getModelManager();
    UDModifications goods;
    // Names for which there is no product are passed over.
    for (auto& name : arguments)
        if (auto product = models->getModel<ProductModel>(name.as<std::string>()))
            for (auto& part : product->modifications()) addTo(goods, *part);
    rewards->show(goods);
}

void DropProgressPopup::acceptButtonClick() {
    onAccepted();
    onCloseButton();
}

}
