/*
 * Reads the balance of a named resource at the start and again each frame, and switches two nodes
 * so that one is on and the other off; no change event is needed.
 */
#include "ui/spare/ElementSwitcher.h"

#include "core/registry/ComponentProvider.h"
#include "data/resources/BaseResourcesController.h"

namespace game {

DESCRIBE(ElementSwitcher) {
    d.base<Scriptlet>();
    d.field("mainProduct", &ElementSwitcher::mainProduct);
    d.field("alterProduct", &ElementSwitcher::alterProduct);
    d.field("mainResourseName", &ElementSwitcher::mainResourseName).tag("names", "resources");
}

bool ElementSwitcher::mainResourseEnough() const {
    auto resources = D::i<BaseResourcesController>();
    auto resource = resources ? resources->getResourceUserData(mainResourseName) : nullptr;
    // No controller or no such resource counts as a balance of 0, which brings up alterProduct.
    return resource && resource->balance() > 0;
}

void ElementSwitcher::switchElements() {
    mainProduct->setActive(mainResourseEnough());
    alterProduct->setActive(!mainResourseEnough());
}

}
