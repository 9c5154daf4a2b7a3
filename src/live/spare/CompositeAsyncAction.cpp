#include "live/spare/CompositeAsyncAction.h"

namespace game {

DESCRIBE(CompositeAsyncAction) {
    d.base<AbstractAsyncAction>();
    d.field("items", &CompositeAsyncAction::items);
}

Steplet CompositeAsyncAction::execute() {
    for (size_t i = 0; i < items.size(); ++i)
        if (auto item = items[i]) co_yield item->execute();
}

}
