/*
 * Keeps one item of a group selected. An item that changes raises OnValueChanged; the controller
 * listens, deselects the item selected before and then raises onDataChanged with the new one. It
 * makes no difference whether the item was selected directly or by its index.
 */
#include "ui/widgets/SelectableData.h"

namespace game {

DESCRIBE(SelectableData) {
    d.base<Scriptlet>();
    d.field("isSelectedObjects", &SelectableData::isSelectedObjects);
    d.field("targetImage", &SelectableData::targetImage);
    d.call("Select", &SelectableData::Select);
}

void SelectableData::Setup(Value payload, const Ref<Sprite>& sprite) {
    data = std::move(payload);
    if (targetImage && sprite) targetImage->sprite = sprite;
    // The flag is set first so that change() sees a difference; otherwise an item not yet selected
    // would neither switch its objects nor raise its event.
    isSelected_ = true;
    Deselect();
}

void SelectableData::change(bool isSelected) {
    if (isSelected == isSelected_) return;
    isSelected_ = isSelected;
    isSelectedObjects.SetStatus(isSelected);
    OnValueChanged.raise(this);
}

void SelectableDataController::Add(const Ref<SelectableData>& item) {
    if (!item || std::ranges::count(selectables_, item)) return;
    item->Deselect();
    selectables_.push_back(item);
    item->OnValueChanged.add({this, &SelectableDataController::onChange});
}

void SelectableDataController::Clear() {
    // The handler is removed before the item is deselected, so these changes don't reach onChange.
    for (auto& item : std::exchange(selectables_, {}))
        if (item) {
            item->OnValueChanged.remove({this, &SelectableDataController::onChange});
            item->Deselect();
        }
}

Ref<SelectableData> SelectableDataController::GetSelectable(int index) const {
    return index >= 0 && index < Size() ? selectables_[size_t(index)] : nullptr;
}

void SelectableDataController::Select(int index) {
    if (auto item = GetSelectable(index)) item->Select();
}

void SelectableDataController::onChange(const Ref<SelectableData>& item) {
    if (!item->IsSelected() || item == selected_) return;
    // selected_ already holds the new item when the old one is deselected; the nested onChange
    // that this raises leaves at the check above.
    if (auto before = std::exchange(selected_, item)) before->Deselect();
    onDataChanged.raise(item);
}

}
