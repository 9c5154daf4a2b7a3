/*
 * Gives the act "wipe" after a countdown. The countdown and its seconds are static and run on the
 * immortal runner, so every instance of the button shows and stops the same one.
 */
#include "tools/debug/player/DebugToolDeleteProgress.h"

#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "engine/device/Device.h"
#include "net/UserInteractionServerApi.h"
#include "social/consent/Deletion.h"
#include "tools/debug/ToolHand.h"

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
}

void DebugToolDeleteProgress::onFrame() {
    if (buttonText) buttonText->text = countdown_.isRunning() ? Text::toText(left_) : idleText;
}

void DebugToolDeleteProgress::onButtonClick() {
    // Asked before the connection is, so a press can stop the countdown offline too.
    if (countdown_.isRunning()) return countdown_.stop();
    // Without a server API there is nothing to reach, and the countdown starts offline as well.
    bool hasServer = serverApi<UserInteractionServerApi>() != nullptr;
    if (hasServer && !Device::online()) return Deletion::sayNoInternet();
    countdown_ = StepletRunner::immortalInstance()->runSteplet(countDown());
}

Steplet DebugToolDeleteProgress::countDown() {
    // Counts 5, 4, 3, 2, 1, 0 and waits a second at each, 0 included, so six seconds pass before
    // the act.
    for (left_ = seconds; left_ >= 0; left_--) co_yield RealSeconds{1};
    ToolHand::doActs("wipe");
}

}
