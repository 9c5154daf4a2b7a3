/*
 * Takes the first Workshop that Subclasses makes, and gives null when it makes none.
 */
#include "main/Workshop.h"

#include "core/registry/Subclasses.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE(Workshop) {}

std::shared_ptr<Workshop> Workshop::find() {
    auto all = Subclasses<Workshop>::make();
    return all.empty() ? nullptr : all[0];
}

}
