#include "app/focus/DropProgressPopup.h"

namespace game {

DESCRIBE(DropProgressPopup) {
    d.base<VexelUIPopup>();
    d.field("products", &DropProgressPopup::products).tag("names", "products");
    d.field("rewards", &DropProgressPopup::rewards);
    d.call("AcceptButtonClick", &DropProgressPopup::acceptButtonClick);
}

void DropProgressPopup::objectiveInit(const PopupArguments& arguments) {
    for (size_t i = 0; i < rewards.size() && i < products.size(); i++)
        rewards[i]->setActive(products[i] == arguments.at(0).as<std::string>());
}

void DropProgressPopup::acceptButtonClick() {
    onAccepted();
    onCloseButton();
}

}
