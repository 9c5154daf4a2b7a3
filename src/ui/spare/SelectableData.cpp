/*
 * Keeps at most one item selected among those of a controller. An item that changes switches its
 * objects and raises onValueChanged; the controller hears it, deselects the item before and raises
 * onDataChanged. Selecting by index or on the item itself takes this same path.
 */
#include "ui/spare/SelectableData.h"

namespace game {

DESCRIBE(SelectableData) {
    d.base<Scriptlet>();
    d.field("isSelectedObjects", &SelectableData::isSelectedObjects);
    d.field("targetImage", &SelectableData::targetImage);
    d.call("Select", &SelectableData::select);
}

void SelectableData::setup(Value payload, const Ref<Sprite>& sprite) {
    data = std::move(payload);
    if (targetImage && sprite) targetImage->sprite = sprite;
    // change() ignores a state that is already there, so the flag is first set to true: deselect()
    // then always switches the objects and tells listeners.
    isSelected_ = true;
    deselect();
}

void SelectableData::change(bool isSelected) {
    if (isSelected == isSelected_) return;
    isSelected_ = isSelected;
    isSelectedObjects.setStatus(isSelected);
    onValueChanged.raise(this);
}

void SelectableDataController::add(const Ref<SelectableData>& item) {
    if (!item || std::ranges::count(selectables_, item)) return;
    // Deselected before the controller listens, so that joining raises nothing in onChange.
    item->deselect();
    selectables_.push_back(item);
    item->onValueChanged.add({this, &SelectableDataController::onChange});
}

void SelectableDataController::clear() {
    // The list is emptied before the loop, so whoever hears a deselect() already finds no items
    // here.
    for (auto& item : std::exchange(selectables_, {}))
        if (item) {
            item->onValueChanged.remove({this, &SelectableDataController::onChange});
            item->deselect();
        }
}

Ref<SelectableData> SelectableDataController::getSelectable(int index) const {
    return index >= 0 && index < size() ? selectables_[size_t(index)] : nullptr;
}

void SelectableDataController::select(int index) {
    if (auto item = getSelectable(index)) item->select();
}

void SelectableDataController::onChange(const Ref<SelectableData>& item) {
    // Deselections end here, which also stops the nested call that before->deselect() causes
    // below. An item deselected on its own stays selected_.
    if (!item->isSelected() || item == selected_) return;
    if (auto before = std::exchange(selected_, item)) before->deselect();
    onDataChanged.raise(item);
}

}
