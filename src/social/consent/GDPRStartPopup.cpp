#include "social/consent/GDPRStartPopup.h"

#include "core/i18n/Localization.h"
#include "core/i18n/LocalizationHelper.h"
#include "core/i18n/UILocalize.h"
#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IPlayerConsent.h"
#include "core/registry/ComponentProvider.h"
#include "social/consent/DocumentPopup.h"

namespace game {

DESCRIBE(GDPRStartPopup) {
    using P = GDPRStartPopup;
    d.base<VexelUIPopup>();
    d.field("acceptButtonActive", &P::acceptButtonActive);
    d.field("acceptButtonUnActive", &P::acceptButtonUnActive);
    d.field("titleLabel", &P::titleLabel);
    d.field("titleLabel2", &P::titleLabel2);
    d.field("mainLabel", &P::mainLabel);
    d.field("playButtonActiveLabel", &P::playButtonActiveLabel);
    d.field("playButtonUnActiveLabel", &P::playButtonUnActiveLabel);
    d.field("touButtonLabel", &P::touButtonLabel);
    d.field("ppButtonLabel", &P::ppButtonLabel);
    d.field("checkBox", &P::checkBox);
    d.call("TermsOfUseClick", &P::termsOfUseClick);
    d.call("PrivacyPolice", &P::privacyPolice);
    d.call("AcceptButtonClick", &P::acceptButtonClick);
}

void GDPRStartPopup::onCreate() {
    VexelUIPopup::onCreate();
    if (checkBox) checkBox->onChange.add({this, &GDPRStartPopup::showButton});
    showButton();
}

void GDPRStartPopup::write(const JSONNode& texts, const std::vector<Ref<Label>>& labels) {
    std::string code = LocalizationHelper::getISO(Localization::language());
    std::string text = texts.isObject() ? texts[code.empty() ? "en" : code].value() : "";
    if (text.empty()) return;
    for (auto& label : labels) {
        if (!label) continue;
        if (auto own = label->node()->get<UILocalize>()) own->setEnabled(false);
        label->text = text;
    }
}

void GDPRStartPopup::init(const std::string& answer) {
    if (answer.empty()) return;
    if (!JSON::isWhole(answer))
        return DebugConsole::log("the words of the consent are no JSON document", LogType::Warning);
    JSONNode words = JSONNode::parse(answer);
    write(words["titleText"], {titleLabel, titleLabel2});
    write(words["mainText"], {mainLabel});
    write(words["buttonPlayText"], {playButtonActiveLabel, playButtonUnActiveLabel});
    write(words["buttonTOUText"], {touButtonLabel});
    write(words["buttonPPText"], {ppButtonLabel});
    hasCheckBox_ = checkBox && words["showCheckBox"].value() == "true";
    showButton();
}

void GDPRStartPopup::showButton() {
    bool isActive = !hasCheckBox_ || checkBox->isOn();
    if (checkBox) checkBox->node()->setActive(hasCheckBox_);
    if (acceptButtonActive) acceptButtonActive->setActive(isActive);
    if (acceptButtonUnActive) acceptButtonUnActive->setActive(!isActive);
}

void GDPRStartPopup::termsOfUseClick() { DocumentPopup::open("terms"); }
void GDPRStartPopup::privacyPolice() { DocumentPopup::open("privacy"); }

void GDPRStartPopup::acceptButtonClick() {
    if (hasCheckBox_ && !checkBox->isOn()) return;
    D::i<IPlayerConsent>()->give();
    closePopup();
}

bool GDPRStartPopup::isReadyToClose(bool, bool) {
    auto consent = D::i<IPlayerConsent>();
    return !consent || !consent->isDue();
}

}
