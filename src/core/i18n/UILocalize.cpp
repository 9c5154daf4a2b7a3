#include "core/i18n/UILocalize.h"

#include "core/i18n/Localization.h"
#include "engine/ui/Label.h"

namespace game {

DESCRIBE(UILocalize) {
    d.base<Scriptlet>();
    d.field("key", &UILocalize::key).tag("names", "texts");
}

void UILocalize::onStart() {
    isStarted_ = true;
    Localization::onLocalize.add({this, &UILocalize::localize});
    localize();
}

// At once where it is known what to say: a start comes a frame later.
void UILocalize::onEnable() {
    if (isStarted_ || !key.empty()) localize();
}

void UILocalize::localize() {
    if (!isActive()) return; // it will follow when it is seen again
    auto label = node()->get<Label>();
    if (key.empty() && label) key = label->text;
    if (!key.empty()) onLocalize();
}

void UILocalize::onLocalize() { setValue(Localization::get(key)); }

void UILocalize::setValue(const std::string& text) {
    if (auto label = node()->get<Label>(); label && !text.empty()) label->text = text;
}

}
