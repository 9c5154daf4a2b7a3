#include "social/consent/DocumentPopup.h"

#include "core/i18n/Localization.h"
#include "core/i18n/LocalizationHelper.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "engine/device/Device.h"
#include "engine/ui/UiRect.h"
#include "social/consent/WebViewUrlTransformer.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(DocumentPopup) {
    d.base<VexelUIPopup>();
    d.field("title", &DocumentPopup::title);
    d.field("chapter", &DocumentPopup::chapter);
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
    auto chapters = LocalizationHelper::getVariations(document + "_");
    unwritten_.assign(chapters.begin(), chapters.end());
}

// One chapter a frame: long texts take their time.
void DocumentPopup::onFrame() {
    if (unwritten_.empty()) return;
    std::string text = std::move(unwritten_.front());
    unwritten_.pop_front();
    auto label = instantiate(chapter->node(), chapter->node()->parent())->get<Label>();
    size_t headline = std::min(text.find('\n'), text.size());
    label->text = "<b>" + text.substr(0, headline) + "</b>" + text.substr(headline);
    label->node()->setActive(true); // before it is measured
    auto place = label->node()->get<UiRect>();
    place->setSizeDelta({place->sizeDelta().x, label->textSize().y});
}

}
