#include "tools/debug/player/DebugToolDeleteProgress.h"

#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "engine/device/Device.h"
#include "net/UserInteractionServerApi.h"
#include "tools/debug/ToolHand.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(DebugToolDeleteProgress) {
    d.base<BaseDebugComponent>();
    d.field("deleteButton", &DebugToolDeleteProgress::deleteButton);
    d.field("buttonText", &DebugToolDeleteProgress::buttonText);
}

static constexpr const char* idleText = "Удалить прогресс";

void DebugToolDeleteProgress::init() {
    BaseDebugComponent::init();
    deleteButton->onClick.add({this, &DebugToolDeleteProgress::onButtonClick});
    show(idleText);
}

void DebugToolDeleteProgress::show(const std::string& text) {
    if (buttonText) buttonText->text = text;
}

void DebugToolDeleteProgress::onButtonClick() {
    bool hasServer = serverApi<UserInteractionServerApi>() != nullptr;
    if (hasServer && !Device::online()) return D::i<IPopupManager>()->openPopup(noInternetPopup);
    if (countdown_.isRunning()) {
        countdown_.stop();
        return show(idleText);
    }
    countdown_ = StepletRunner::immortalInstance()->runSteplet(countDown(this));
}

// Goes on when the panel is closed.
Steplet DebugToolDeleteProgress::countDown(Ref<DebugToolDeleteProgress> tool) {
    for (int left = seconds; left >= 0; left--) {
        if (tool) tool->show(Text::toText(left));
        co_yield RealSeconds{1};
    }
    if (tool) tool->show(idleText);
    ToolHand::doActs("wipe");
}

}
