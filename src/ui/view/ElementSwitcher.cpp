/*
 * Shows one of two nodes, depending on whether a named resource stands above zero. The amount is
 * read anew whenever SwitchElements is called.
 */
#include "ui/view/ElementSwitcher.h"

#include "core/registry/ComponentProvider.h"
#include "data/resources/BaseResourcesController.h"

namespace game {

DESCRIBE(ElementSwitcher) {
    d.base<Scriptlet>();
    d.field("mainProduct", &ElementSwitcher::mainProduct);
    d.field("alterProduct", &ElementSwitcher::alterProduct);
    d.field("mainResourseName", &ElementSwitcher::mainResourseName);
}

bool ElementSwitcher::MainResourseEnough() const {
    auto resources = D::I<BaseResourcesController>();
    auto resource = resources ? resources->GetResourceUserData(mainResourseName) : nullptr;
    // A missing controller or resource counts as not enough, so alterProduct is shown then.
    return resource && resource->Value() > 0;
}

void ElementSwitcher::SwitchElements() {
    mainProduct->setActive(MainResourseEnough());
    alterProduct->setActive(!MainResourseEnough());
}

}
