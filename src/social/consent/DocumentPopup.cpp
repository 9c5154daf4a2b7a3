#include "social/consent/DocumentPopup.h"

#include "core/i18n/Localization.h"
#include "core/i18n/LocalizationHelper.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "engine/device/Device.h"
#include "social/consent/WebViewUrlTransformer.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(DocumentPopup) {
    d.base<VexelUIPopup>();
    d.field("title", &DocumentPopup::title);
    d.field("text", &DocumentPopup::text);
    d.field("view", &DocumentPopup::view);
}

void DocumentPopup::open(const std::string& document) {
    auto build = CustomBuildSettings::instance();
    const std::string& address = document == terms ? build->termsOfUseUrl : build->privacyPolicyUrl;
    if (!address.empty()) return Device::openAddress(WebViewUrlTransformer::transformUrl(address));
    D::i<IPopupManager>()->openPopup(
        "SettingsPopup/document",
        {.opened = [document](const Ref<Popup>& popup) { popup->objectiveInit({document}); }});
}

void DocumentPopup::objectiveInit(const PopupArguments& arguments) {
    std::string document = arguments.empty() ? terms : arguments[0].as<std::string>();
    title->text = Localization::get("document_" + document);
    text->text.clear();
    for (std::string& chapter : LocalizationHelper::getVariations(document + "_")) {
        size_t headline = std::min(chapter.find('\n'), chapter.size());
        if (!text->text.empty()) text->text += "\n\n";
        text->text += "<b>" + chapter.substr(0, headline) + "</b>" + chapter.substr(headline);
    }
}

// The page is as long as what is written on it.
void DocumentPopup::onFrame() {
    auto page = text->node()->get<UiRect>();
    if (float height = text->textSize().y; std::abs(height - page->sizeDelta().y) > 1) {
        page->setSizeDelta({page->sizeDelta().x, height});
        view->setPosition({0, 1});
    }
}

}
