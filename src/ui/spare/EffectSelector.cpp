/*
 * Limits how many effects show their rich form at once. An effect that is enabled asks the
 * registered controller for a place and holds the lock until it is disabled. The controller counts
 * the locks against a limit from a table by device memory, and a release lowers the count.
 */
#include "ui/spare/EffectSelector.h"

#include "core/registry/ComponentProvider.h"
#include "engine/device/Device.h"

namespace game {

DESCRIBE(EffectSelectorController::EffectCountByMemory) {
    d.field("memory", &EffectSelectorController::EffectCountByMemory::memory);
    d.field("effectCount", &EffectSelectorController::EffectCountByMemory::effectCount);
}
DESCRIBE(EffectSelectorController) {
    d.base<Scriptlet>();
    d.field("memoryTable", &EffectSelectorController::memoryTable);
}
DESCRIBE(EffectSelector) {
    d.base<Scriptlet>();
    d.field("hdEffect", &EffectSelector::hdEffect);
    d.field("mdEffect", &EffectSelector::mdEffect);
}

void EffectSelectorController::onCreate() {
    ComponentProvider::registerComponent<EffectSelectorController>(this);
}

int EffectSelectorController::maxHdCount() const {
    if (memoryTable.empty()) return std::numeric_limits<int>::max();
    const EffectCountByMemory* best = nullptr;
    // Rows may stand in any order: the highest one that the device reaches wins, and among equals
    // the last. With rows for 0, 2000 and 4000, a device with 3000 MB gets the row for 2000.
    for (auto& row : memoryTable)
        if (row.memory <= Device::memoryMb() && (!best || row.memory >= best->memory)) best = &row;
    // A device below all rows gets no rich effect, whereas an empty table sets no limit.
    return best ? best->effectCount : 0;
}

Lock EffectSelectorController::takePlace() {
    if (count_ >= maxHdCount()) return {};
    ++count_;
    return Lock({this, [this] { --count_; }});
}

void EffectSelector::onEnable() {
    auto controller = D::i<EffectSelectorController>();
    if (controller) place_ = controller->takePlace();
    // A controller without a free place has returned an empty lock, which leads to the light form.
    bool isRich = !controller || place_;
    show(isRich, !isRich);
}

void EffectSelector::onDisable() {
    place_.release();
    show(false, false);
}

void EffectSelector::show(bool hd, bool md) {
    if (hdEffect) hdEffect->setActive(hd);
    if (mdEffect) mdEffect->setActive(md);
}

}
