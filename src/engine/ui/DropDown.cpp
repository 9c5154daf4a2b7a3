/*
 * Shows the chosen option and unfolds a list with one copied button for each option. A press on a
 * copy folds the list and passes its index to setValue(). The copies live in items_ only while the
 * list is unfolded.
 */
#include "engine/ui/DropDown.h"

#include "engine/ui/Button.h"

namespace engine {

DESCRIBE(DropDown) {
    d.base<Selectable>();
    d.field("label", &DropDown::label);
    d.field("list", &DropDown::list);
    d.field("item", &DropDown::item);
    d.field("options", &DropDown::options);
    d.field("caption", &DropDown::caption_);
    d.call("Fold", &DropDown::fold);
}

void DropDown::onCreate() {
    if (list) list->setActive(false);
    if (item) item->setActive(false);
}

std::string DropDown::chosen() const {
    return value_ >= 0 && value_ < int(options.size()) ? options[size_t(value_)] : "";
}

void DropDown::refresh() {
    // A choice beyond the shortened options is dropped, without raising onChange.
    if (value_ >= int(options.size())) value_ = -1;
    caption_ = chosen();
}

void DropDown::setValue(int value) {
    bool isNew = std::exchange(value_, value) != value;
    // Set before the event, so listeners read the new caption, and also for an unchanged value,
    // whose text may differ by now.
    caption_ = chosen();
    if (isNew) onChange.raise(value_);
}

bool DropDown::isUnfolded() const { return list && list->isActive(); }

void DropDown::use() { isUnfolded() ? fold() : unfold(); }

void DropDown::unfold() {
    if (!list || !item) return;
    for (size_t i = 0; i < options.size(); i++) {
        auto copy = instantiate(item, item->parent());
        // The copy is still inactive like its template, so the search must include inactive nodes.
        if (auto text = copy->inChildren<Label>(Inactive::Include)) text->text = options[i];
        if (auto button = copy->get<Button>())
            button->onClick.add(Action<>([self = Ref<DropDown>(this), i] {
                if (!self) return;
                self->fold();
                self->setValue(int(i));
            }));
        copy->setActive(true);
        items_.push_back(copy);
    }
    list->setActive(true);
}

void DropDown::fold() {
    if (list) list->setActive(false);
    // The list is emptied first, so folding again finds nothing to destroy.
    for (auto& one : std::exchange(items_, {})) destroy(one);
}

void DropDown::onFrame() {
    Selectable::onFrame();
    if (label) label->text = caption_;
}

void DropDown::onDisable() {
    Selectable::onDisable();
    fold();
}

}
