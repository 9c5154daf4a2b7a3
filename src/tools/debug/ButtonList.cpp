/*
 * Shows a list of names by copying a hidden template button for each, after the copies of the last
 * list are destroyed.
 */
#include "tools/debug/ButtonList.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

DESCRIBE(ButtonList) {
    d.base<Scriptlet>();
    d.field("item", &ButtonList::item);
}

void ButtonList::onCreate() {
    if (item) item->setActive(false);
}

void ButtonList::show(const std::vector<std::string>& names, Action<std::string> chosen,
                      const Caption& caption) {
    for (auto& old : std::exchange(items_, {})) destroyNow(old);
    if (!item) return;
    for (auto& name : names) {
        auto copy = instantiate(item, item->parent());
        if (auto text = copy->inChildren<Label>(Inactive::Include))
            text->text = caption ? caption(name) : name;
        // Both are captured by value, since the button outlives this call. A press passes on the
        // name, even where a caption is shown.
        if (auto button = copy->get<Button>())
            button->onClick.add(Action<>([chosen, name = name] { chosen(name); }));
        copy->setActive(true);
        items_.push_back(copy);
    }
}

}
