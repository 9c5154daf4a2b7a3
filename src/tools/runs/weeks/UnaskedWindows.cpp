/*
 * Tells windows that come by themselves from those a touch has led to. look() keeps the time of
 * the last touch, onOpened() sorts a window by it or by what the lobby's queue runs, and
 * onArrival() starts the list anew.
 */
#include "tools/runs/weeks/UnaskedWindows.h"

#include "core/registry/SceneComponentProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/scene/Time.h"
#include "lobby/scenarios/LobbyIdleScenario.h"
#include "lobby/scenarios/Visit.h"
#include "ui/popups/Popup.h"

namespace game {

void UnaskedWindows::look() {
    if (!Input::touches().empty() || Input::keyWentDown(Key::Back)) lastTouch_ = Time::real();
    auto queue = S::di<LobbyIdleScenario>();
    if (!queue || !queue->running()) isCounted_ = false;
}

void UnaskedWindows::onOpened(const Ref<Popup>& popup) {
    auto queue = S::di<LobbyIdleScenario>();
    if (!queue || DialogueManager::isConversationActive()) return;
    auto& item = queue->running(); // what is touched in its window may lead to others
    if (item ? std::exchange(isCounted_, true) : Time::real() - lastTouch_ <= answering) return;
    // An arrival after a won level counts as quiet at first; its first unasked window takes that
    // back.
    if (hasWon_ && names_.empty()) --quiet_;
    names_.push_back(popup->node()->name);
}

void UnaskedWindows::onArrival() {
    names_.clear();
    hasWon_ = Visit::instance()->beginning() == Visit::Beginning::Won;
    afterWon_ += hasWon_;
    quiet_ += hasWon_;
}

std::string UnaskedWindows::complaint() const {
    return names_.size() > most ? "too many windows came unasked: " + Text::join(names_, ", ") : "";
}

}
